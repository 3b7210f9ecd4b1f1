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
const DAY_MS = 24 * 60 * MINUTE_MS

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
    // The module never removes an event's duration, and Android refuses an event with both a duration and an end.
    if (existing && hasDuration(existing) === Boolean(detail.recurrenceRule)) {
      await existing.update(toChange(detail))
      return existing.id
    }
    const created = await createEvent(detail)
    await existing?.delete().catch((error: unknown) => takeBack(created, error))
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

async function findEvent(eventId: string): Promise<ExpoCalendarEvent | undefined> {
  try {
    return await ExpoCalendarEvent.get(eventId)
  } catch (error) {
    // For an unknown id the native side returns null, and the module throws a TypeError. Real failures have a code.
    if (error instanceof TypeError) return undefined
    throw error
  }
}

/** An event with a duration has no end. The module then reports its start as its end. */
const hasDuration = ({ startDate, endDate }: ExpoCalendarEvent) => String(startDate) === String(endDate)

/**
 * Android reminds of every day of a repeating event only if the event has a duration. With an end instead, it takes the
 * first day for the last. The module sets a duration only for an event that repeats for ever. So a repeating event is
 * created that way, and gets its limit afterwards.
 */
async function createEvent(detail: CalendarEventDetail): Promise<ExpoCalendarEvent> {
  const { recurrenceRule: rule, startDate } = detail
  const calendar = await ExpoCalendar.get(detail.calendarId)
  const created = await calendar.createEvent({
    ...toContent(detail),
    endDate: rule ? addDuration(startDate, rule.duration) : detail.endDate,
    recurrenceRule: rule && toExpoRule(startDate, { ...rule, endDate: undefined }),
  })
  if (rule?.endDate) {
    await created
      .update({ recurrenceRule: toExpoRule(startDate, rule) })
      .catch((error: unknown) => takeBack(created, error))
  }
  return created
}

async function takeBack(created: ExpoCalendarEvent, error: unknown): Promise<never> {
  await created.delete().catch(() => {})
  throw error
}

function toChange(detail: CalendarEventDetail) {
  const { recurrenceRule: rule, startDate, endDate } = detail
  if (!rule) return { ...toContent(detail), endDate, recurrenceRule: null }
  // An event that repeats for ever needs an end: the module computes its duration from it. Others keep their duration.
  const end = rule.endDate ? {} : { endDate: addDuration(startDate, rule.duration) }
  return { ...toContent(detail), ...end, recurrenceRule: toExpoRule(startDate, rule) }
}

const toContent = ({ title, description, location, startDate, alarms }: CalendarEventDetail) => ({
  title,
  notes: description,
  location,
  startDate,
  // A repeating event follows the summer time of its own zone. Without this, an update would keep a zone she has left.
  timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone,
  alarms: alarms.map(({ date }) => ({ relativeOffset: date, method: AlarmMethod.ALERT })),
})

type Rule = NonNullable<CalendarEventDetail['recurrenceRule']>

/** Limited by a count: the module would write a last day in the digits of her language, which Android cannot read. */
function toExpoRule(startDate: string, { interval = 1, endDate }: Rule) {
  // Half a day is added, because a change to or from summer time shifts the last repetition by an hour.
  const days = endDate && (Date.parse(endDate) - Date.parse(startDate)) / DAY_MS + 0.5
  return { frequency: Frequency.DAILY, interval, ...(days && { occurrence: Math.floor(days / interval) + 1 }) }
}

function addDuration(startDate: string, duration: `PT${number}M`): string {
  const minutes = Number(duration.slice('PT'.length, -'M'.length))
  return new Date(Date.parse(startDate) + minutes * MINUTE_MS).toISOString()
}
