import { MINUTE_MS } from '@/framework/dates/DateTimeUtil'
import type { Translate } from '@/framework/i18n/table'
import type { TextKey } from '@/texts/AppI18n'

import type { EventValue } from '../records'
import { getEventInfo, getEventValueInfo } from './eventCatalogue'
import { EventType, SleepTimeType } from './EventType'
import { getEventUnit, getEventUnitName, transEventValue } from './eventUnits'

const NO_VALUE = '-'

type PressurePair = Pick<EventValue, 'systolic' | 'diastolic'>

/** The text of one value; `value` is in the stored unit and is shown in the unit of `unitKey`. */
export function getEventValueName(
  t: Translate<TextKey>,
  type: EventType,
  value: EventValue['value'] | PressurePair | undefined,
  unitKey?: string,
): string {
  if (type === EventType.None) return t('types.unknown')
  if (type === EventType.Diary) return t('types.diary')

  const withUnit = (amount: number | string) => `${amount} ${getEventUnitName(t, type, unitKey)}`
  if (value && typeof value === 'object') {
    return type === EventType.BloodPressure ? withUnit(`${value.systolic ?? 0}/${value.diastolic ?? 0}`) : NO_VALUE
  }
  if (getEventInfo(type)?.isCustomized) return String(value ?? '')

  const amount = Number(value)
  if (type === EventType.Sleep) return amount ? t('types.sleepTimeSpan', splitSleepHours(amount)) : NO_VALUE
  if (getEventUnit(type)) {
    // Having drunk nothing is a reading; weighing nothing is not.
    const isReading = type === EventType.DrinkWater ? amount >= 0 : !!amount
    return isReading ? withUnit(transEventValue(type, amount, unitKey)) : NO_VALUE
  }

  const info = getEventValueInfo(type, value)
  return info ? t(info.nameKey) : NO_VALUE
}

/** The two decimals of a stored duration are minutes: 7.3 is 7 h 30 min. */
export function splitSleepHours(value: number): { hours: number; minutes: number } {
  return { hours: Math.floor(value), minutes: Math.round(value * 100) % 100 }
}

export function getSleepValueName(t: Translate<TextKey>, { type, value, s = 0, e = 0 }: EventValue): string {
  if (type !== SleepTimeType.Span) return getEventValueName(t, EventType.Sleep, value)
  const minutes = Math.floor((e - s) / MINUTE_MS)
  return t('types.sleepTimeSpan', { hours: Math.floor(minutes / 60), minutes: minutes % 60 })
}

/** The text of a value as it is stored, whichever of its fields say it. */
export function getLoggedValueName(
  t: Translate<TextKey>,
  type: EventType,
  logged: EventValue,
  unitKey?: string,
): string {
  if (type === EventType.Sleep) return getSleepValueName(t, logged)
  return getEventValueName(t, type, type === EventType.BloodPressure ? logged : logged.value, unitKey)
}
