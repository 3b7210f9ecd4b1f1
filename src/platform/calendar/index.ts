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
    // The module never takes a duration off an event, and Android refuses an end beside it.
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
    // The native side answers null for an unknown id, and the module trips over that. Real failures carry a code.
    if (error instanceof TypeError) return undefined
    throw error
  }
}

/** An event with a duration has no end, and is then said to end as it starts. */
const hasDuration = ({ startDate, endDate }: ExpoCalendarEvent) => String(startDate) === String(endDate)

/**
 * Android reminds of a repetition for as long as the event lasts, which it works out from a duration; with an end in its
 * place it takes the first day for the last. The module gives a duration only to what repeats for ever, so a repetition
 * begins as that and is limited afterwards.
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
  // What repeats for ever needs an end, from which the module works out the duration. Any other keeps the one it has.
  const end = rule.endDate ? {} : { endDate: addDuration(startDate, rule.duration) }
  return { ...toContent(detail), ...end, recurrenceRule: toExpoRule(startDate, rule) }
}

const toContent = ({ title, description, location, startDate, alarms }: CalendarEventDetail) => ({
  title,
  notes: description,
  location,
  startDate,
  // A repetition keeps to its own zone's summer time, and a change would leave it in the one she has left.
  timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone,
  alarms: alarms.map(({ date }) => ({ relativeOffset: date, method: AlarmMethod.ALERT })),
})

type Rule = NonNullable<CalendarEventDetail['recurrenceRule']>

/** With a count: the module would write a last day in the digits of the phone's language, which Android cannot read. */
function toExpoRule(startDate: string, { interval = 1, endDate }: Rule) {
  // A change to or from summer time leaves the last repetition less than half a day off.
  const days = endDate && (Date.parse(endDate) - Date.parse(startDate)) / DAY_MS + 0.5
  return { frequency: Frequency.DAILY, interval, ...(days && { occurrence: Math.floor(days / interval) + 1 }) }
}

function addDuration(startDate: string, duration: `PT${number}M`): string {
  const minutes = Number(duration.slice('PT'.length, -'M'.length))
  return new Date(Date.parse(startDate) + minutes * MINUTE_MS).toISOString()
}
