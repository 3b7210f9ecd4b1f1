import { getEventInfo } from '@/domain/events/eventCatalogue'
import { EventType } from '@/domain/events/EventType'
import { getEventValueName, getLoggedValueName } from '@/domain/events/eventValueNames'
import type { EventValue } from '@/domain/records'
import type { Services } from '@/framework/catalogue'
import type { Translate } from '@/framework/i18n/table'
import type { TextKey } from '@/texts/AppI18n'

export interface DrawerEvent {
  eventType: EventType
  eventTime: number
  value: EventValue['value']
  valueName: string
}

/** One item for each value that the current member logged on the day, newest first; all her water is one item. */
export function getDrawerEvents({ EventService: events }: Services, t: Translate<TextKey>, day: number): DrawerEvent[] {
  return events
    .getEventsByDate(day, undefined, true, true)
    .flatMap(({ eventType, detail: { values = [] } }): DrawerEvent[] => {
      if (!getEventInfo(eventType) || !values.length) return []
      const unitKey = events.getEventUnitKey(eventType)
      if (eventType === EventType.DrinkWater) return [sumUpWater(t, values, unitKey)]
      return values.map((logged) => ({
        eventType,
        eventTime: logged.time,
        value: logged.value,
        valueName: getLoggedValueName(t, eventType, logged, unitKey),
      }))
    })
    .sort((a, b) => b.eventTime - a.eventTime)
}

function sumUpWater(t: Translate<TextKey>, values: readonly EventValue[], unitKey: string | undefined): DrawerEvent {
  const sum = values.reduce((total, { value }) => total + Number(value), 0)
  return {
    eventType: EventType.DrinkWater,
    eventTime: Math.max(...values.map(({ time }) => time)),
    value: sum,
    valueName: (t('home.totalLabel') + getEventValueName(t, EventType.DrinkWater, sum, unitKey)).replace(/\s/g, ''),
  }
}
