import { Emitter, expoModule, type Fake } from '../native/Fake'

type Entry = { id: string } & Record<string, unknown>

export const calendar = () => ({
  status: 'undetermined',
  /** What she will say to the system's dialog. */
  answer: 'granted',
  calendars: [] as Entry[],
  events: [] as Entry[],
  lastId: 0,
})

export default (({ os, keep }) => {
  const kept = keep(calendar)
  const permission = () => ({ status: kept.status, granted: kept.status === 'granted', canAskAgain: true })

  function permitted() {
    if (kept.status !== 'granted') throw new Error('Missing calendar permission')
    return kept
  }

  function add(list: Entry[], details: object) {
    const entry = { ...details, id: String(++kept.lastId) }
    list.push(entry)
    return { ...entry }
  }

  class ExpoCalendarEvent extends Emitter {
    declare id: string

    async update(details: Entry, emptied: string[]) {
      const event = permitted().events.find(({ id }) => id === this.id)!
      Object.assign(event, Object.fromEntries(Object.entries(details).filter(([, value]) => value !== null)))
      for (const key of emptied) event[key] = null
    }

    async delete() {
      kept.events = permitted().events.filter(({ id }) => id !== this.id)
    }
  }

  class ExpoCalendar extends Emitter {
    declare id: string

    async createEvent(details: object) {
      return add(permitted().events, { ...details, calendarId: this.id })
    }

    async delete() {
      kept.calendars = permitted().calendars.filter(({ id }) => id !== this.id)
      kept.events = kept.events.filter(({ calendarId }) => calendarId !== this.id)
    }
  }

  const find = (list: Entry[], id: string) => structuredClone(list.find((entry) => entry.id === id)) ?? null
  const module = expoModule({
    ExpoCalendar,
    ExpoCalendarEvent,
    ExpoCalendarAttendee: Emitter,
    ExpoCalendarReminder: Emitter,
    getCalendarPermissions: async () => permission(),
    async requestCalendarPermissions() {
      if (kept.status !== 'granted') kept.status = kept.answer
      return permission()
    },
    createCalendar: async (details: object) => add(permitted().calendars, details),
    getCalendars: async () => structuredClone(permitted().calendars),
    getCalendarById: async (id: string) => find(permitted().calendars, id),
    getEventById: async (id: string) => find(permitted().events, id),
  })
  return os === 'android'
    ? { CalendarNext: module, ExpoCalendar: expoModule() }
    : { CalendarNext: null, ExpoCalendar: null }
}) satisfies Fake
