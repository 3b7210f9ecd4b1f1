import {
  AlarmMethod,
  CalendarAccessLevel,
  createCalendar,
  ExpoCalendar,
  ExpoCalendarEvent,
  Frequency,
  getCalendarPermissions,
  getCalendars,
  type PermissionResponse,
  requestCalendarPermissions,
  SourceType,
} from 'expo-calendar'

import type { CalendarEventDetail, CalendarPermission, SystemCalendar } from './types'

const MINUTE_MS = 60_000

export const systemCalendar: SystemCalendar = {
  checkPermission: async () => toPermission(await getCalendarPermissions()),
  requestPermission: async () => toPermission(await requestCalendarPermissions()),

  async saveCalendar(detail) {
    const source = { ...detail.source, type: SourceType.LOCAL }
    const calendar = await createCalendar({ ...detail, source, accessLevel: CalendarAccessLevel.ROOT })
    return calendar.id
  },

  async findCalendarIds(name) {
    const calendars = await getCalendars()
    // The account is compared too: a calendar of her own may happen to bear the same name.
    return calendars.filter((calendar) => calendar.name === name && calendar.source?.name === name).map(({ id }) => id)
  },

  async removeCalendar(calendarId) {
    const calendar = await ExpoCalendar.get(calendarId)
    await calendar.delete()
  },

  async saveEvent(detail) {
    const existing = detail.eventId === undefined ? undefined : await findEvent(detail.eventId)
    // The module stores a duration for an endless event and never clears it; Android refuses an end beside it.
    const gainsAnEnd = existing && isEndless(existing) && !isEndless(detail)
    if (existing && !gainsAnEnd) {
      await existing.update(toExpoEvent(detail))
      return existing.id
    }
    await existing?.delete()
    const calendar = await ExpoCalendar.get(detail.calendarId)
    const created = await calendar.createEvent(toExpoEvent(detail))
    return created.id
  },

  async removeEvents(eventIds) {
    for (const eventId of eventIds) {
      const event = await findEvent(eventId)
      await event?.delete()
    }
  },
}

function toPermission({ granted, status, canAskAgain }: PermissionResponse): CalendarPermission {
  if (granted) return 'authorized'
  if (!canAskAgain) return 'restricted'
  return status === 'denied' ? 'denied' : 'undetermined'
}

function isEndless({ recurrenceRule }: ExpoCalendarEvent | CalendarEventDetail): boolean {
  return !!recurrenceRule && !recurrenceRule.endDate
}

async function findEvent(eventId: string): Promise<ExpoCalendarEvent | undefined> {
  try {
    return await ExpoCalendarEvent.get(eventId)
  } catch (error) {
    // The native side answers null for an unknown id, and the module trips over that. Real failures carry a code.
    if (error instanceof TypeError) return undefined
    throw error
  }
}

function toExpoEvent({
  title,
  description,
  location,
  startDate,
  endDate,
  alarms,
  recurrenceRule,
}: CalendarEventDetail) {
  return {
    title,
    notes: description,
    location,
    startDate,
    // The module takes no duration: the end of the first repetition stands for it.
    endDate: recurrenceRule ? addDuration(startDate, recurrenceRule.duration) : endDate,
    alarms: alarms.map(({ date }) => ({ relativeOffset: date, method: AlarmMethod.ALERT })),
    // Null takes the rule off an event that used to repeat; a field left out would keep it.
    recurrenceRule: recurrenceRule
      ? { frequency: Frequency.DAILY, interval: recurrenceRule.interval, endDate: recurrenceRule.endDate }
      : null,
  }
}

function addDuration(startDate: string, duration: `PT${number}M`): string {
  const minutes = Number(duration.slice('PT'.length, -'M'.length))
  return new Date(Date.parse(startDate) + minutes * MINUTE_MS).toISOString()
}
