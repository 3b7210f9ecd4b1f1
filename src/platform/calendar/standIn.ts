import { jsonSlot } from '../key-value/jsonSlot'
import type { KeyValueStore } from '../key-value/types'
import type { CalendarDetail, CalendarEventDetail, CalendarPermission, SystemCalendar } from './types'

export const CALENDAR_STAND_IN_KEY = 'standIn.calendar'

export interface CalendarStandInContent {
  permission: CalendarPermission
  /** What the person will say to the system's dialog; null leaves it open for ever. */
  answer: CalendarPermission | null
  calendars: (CalendarDetail & { id: string })[]
  events: (CalendarEventDetail & { eventId: string })[]
  lastEventId: number
}

export const calendarStandInContent = (store: KeyValueStore) =>
  jsonSlot<CalendarStandInContent>(store, CALENDAR_STAND_IN_KEY, {
    permission: 'undetermined',
    answer: 'authorized',
    calendars: [],
    events: [],
    lastEventId: 0,
  })

/** A calendar for the browser and for tests, which keeps its content in the given store. */
export function createCalendarStandIn(store: KeyValueStore): SystemCalendar {
  const { read, write } = calendarStandInContent(store)

  function readPermitted(): CalendarStandInContent {
    const content = read()
    if (content.permission !== 'authorized') throw new Error('calendar permission missing')
    return content
  }

  return {
    checkPermission: async () => read().permission,

    async requestPermission() {
      const { permission, answer } = read()
      if (permission === 'authorized' || permission === 'restricted') return permission
      if (answer === null) return new Promise<never>(() => {})
      write({ permission: answer })
      return answer
    },

    async saveCalendar(detail) {
      const { calendars } = readPermitted()
      // As on Android, a new calendar may get the id of a removed one. The id of an event is never used again.
      const id = String(Math.max(0, ...calendars.map((calendar) => Number(calendar.id))) + 1)
      write({ calendars: [...calendars, { ...detail, id }] })
      return id
    },

    async findCalendarIds(name) {
      const { calendars } = readPermitted()
      return calendars.filter((calendar) => calendar.name === name).map(({ id }) => id)
    },

    async removeCalendar(calendarId) {
      const { calendars, events } = readPermitted()
      write({
        calendars: calendars.filter(({ id }) => id !== calendarId),
        events: events.filter((event) => event.calendarId !== calendarId),
      })
    },

    async saveEvent(detail) {
      const { calendars, events, lastEventId } = readPermitted()
      if (!calendars.some(({ id }) => id === detail.calendarId)) throw new Error('calendar not found')

      const existing = events.find(({ eventId }) => eventId === detail.eventId)
      // As on Android, an event that starts or stops repeating is created again.
      const isRewritten = existing && Boolean(existing.recurrenceRule) === Boolean(detail.recurrenceRule)
      const saved = { ...detail, eventId: isRewritten ? existing.eventId : String(lastEventId + 1) }
      const others = events.filter((event) => event !== existing)
      if (isRewritten) write({ events: events.map((event) => (event === existing ? saved : event)) })
      else write({ events: [...others, saved], lastEventId: lastEventId + 1 })
      return saved.eventId
    },

    async removeEvents(eventIds) {
      write({ events: readPermitted().events.filter(({ eventId }) => !eventIds.includes(eventId)) })
    },
  }
}
