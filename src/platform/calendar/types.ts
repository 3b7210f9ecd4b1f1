/** "restricted": refused, and the system will not ask again. Only its settings can still grant the access. */
export type CalendarPermission = 'undetermined' | 'authorized' | 'denied' | 'restricted'

export interface CalendarDetail {
  title: string
  name: string
  color: string
  accessLevel: 'root'
  ownerAccount: string
  source: { name: string; isLocalAccount: boolean }
}

/** Times are ISO 8601 texts in UTC. */
export type CalendarEventDetail = {
  title: string
  description: string
  location: string
  startDate: string
  /** `date` counts minutes from the start. */
  alarms: { date: number }[]
  calendarId: string
  calendarName: string
  calendarType: 'LOCAL'
  /** The event to rewrite; without it a new one is made. */
  eventId?: string
} & (
  | { endDate: string; recurrenceRule?: undefined }
  | {
      endDate?: undefined
      recurrenceRule: { frequency: 'daily'; duration: `PT${number}M`; interval?: number; endDate?: string }
    }
)

/** The phone's calendar. Everything but the two permission calls rejects while the access is not granted. */
export interface SystemCalendar {
  checkPermission(): Promise<CalendarPermission>
  /** May show the system's dialog, and on some phones never answers. */
  requestPermission(): Promise<CalendarPermission>

  /** Answers the new calendar's id, which may be that of a calendar removed earlier. */
  saveCalendar(detail: CalendarDetail): Promise<string>
  findCalendarIds(name: string): Promise<string[]>
  /** Removes a calendar with its events. */
  removeCalendar(calendarId: string): Promise<void>

  /** Returns the event's id: a new one if she has deleted the event, or if it starts or stops repeating. */
  saveEvent(detail: CalendarEventDetail): Promise<string>
  /** Events that are gone already count as removed. */
  removeEvents(eventIds: readonly string[]): Promise<void>
}
