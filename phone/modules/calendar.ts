import { Emitter, expoModule, type Fake } from '../native/Fake'
import { createPermission, unasked } from '../native/permission'

interface Entry {
  id: string
}

interface Rule {
  interval?: number
  occurrence?: number
  endDate?: string
}

/** A row of Android's table of events, with the texts of the module. */
interface Event extends Entry {
  calendarId: string
  startDate: string
  endDate: string | null
  /** In milliseconds. */
  duration?: number
  recurrenceRule?: Rule | null
  /** After this date Android forgets the event. `null` means never. */
  lastDate?: string | null
}

export const calendar = () => ({
  ...unasked(),
  calendars: [] as (Entry & object)[],
  events: [] as Event[],
  lastId: 0,
})

const DAY_MS = 24 * 60 * 60_000
const ISO_IN_UTC = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/
const laterBy = (ms: number, date: string) => new Date(Date.parse(date) + ms).toISOString()

export default (({ os, settings, keep }) => {
  const kept = keep(calendar)
  const permission = createPermission(os, kept)

  function permitted() {
    if (!permission.isGranted()) throw new Error('Missing calendar permission')
    return kept
  }

  /** Writes as the module does, and refuses what it or Android's calendar refuses. */
  function write(before: Partial<Event>, change: Partial<Event>): Event {
    const event = { ...before, ...change } as Event
    const { startDate, recurrenceRule: rule } = event
    for (const date of [change.startDate, change.endDate, rule?.endDate]) {
      if (date && !ISO_IN_UTC.test(date)) throw new Error(`Date '${date}' could not be parsed`)
    }
    if (change.recurrenceRule && !rule?.endDate && !rule?.occurrence) {
      event.duration = Date.parse(change.endDate!) - Date.parse(startDate)
      event.endDate = null
    }
    if (event.endDate && event.duration) throw new Error('Cannot have both DTEND and DURATION in an event')
    if (!event.endDate && !event.duration) throw new Error('DTEND and DURATION cannot both be null for an event.')
    // The module writes it in the phone's own digits.
    if (rule?.endDate && (1).toLocaleString(settings.locale) !== '1') throw new Error('Invalid recurrence rule')

    const days = rule?.occurrence && (rule.occurrence - 1) * (rule.interval ?? 1)
    const lastStart = rule?.endDate ?? (days === undefined ? undefined : laterBy(days * DAY_MS, startDate))
    event.lastDate = event.endDate ?? (lastStart ? laterBy(event.duration!, lastStart) : null)
    return event
  }

  class ExpoCalendarEvent extends Emitter {
    declare id: string

    async update(change: Partial<Event>) {
      const { events } = permitted()
      const index = events.findIndex(({ id }) => id === this.id)
      events[index] = write(events[index]!, change)
    }

    async delete() {
      kept.events = permitted().events.filter(({ id }) => id !== this.id)
    }
  }

  class ExpoCalendar extends Emitter {
    declare id: string

    async createEvent(details: Partial<Event>) {
      const event = write({ id: String(++kept.lastId), calendarId: this.id }, details)
      permitted().events.push(event)
      return read(event)
    }

    async delete() {
      kept.calendars = permitted().calendars.filter(({ id }) => id !== this.id)
      kept.events = kept.events.filter(({ calendarId }) => calendarId !== this.id)
    }
  }

  const read = (event: Event) => ({ ...structuredClone(event), endDate: event.endDate ?? event.startDate })
  const find = <T extends Entry>(list: T[], id: string) => list.find((entry) => entry.id === id)
  const module = expoModule({
    ExpoCalendar,
    ExpoCalendarEvent,
    ExpoCalendarAttendee: Emitter,
    ExpoCalendarReminder: Emitter,
    getCalendarPermissions: permission.read,
    requestCalendarPermissions: permission.request,
    async createCalendar(details: { source?: { name?: string } }) {
      if (!details.source?.name) throw new Error('the name must not be empty')
      const entry = { ...details, id: String(++kept.lastId) }
      permitted().calendars.push(entry)
      return { ...entry }
    },
    getCalendars: async () => structuredClone(permitted().calendars),
    getCalendarById: async (id: string) => structuredClone(find(permitted().calendars, id)) ?? null,
    async getEventById(id: string) {
      const event = find(permitted().events, id)
      return event ? read(event) : null
    },
  })
  return os === 'android'
    ? { CalendarNext: module, ExpoCalendar: expoModule() }
    : { CalendarNext: null, ExpoCalendar: null }
}) satisfies Fake
