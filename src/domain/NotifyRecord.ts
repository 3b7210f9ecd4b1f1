import type { BaseRecord } from '@/framework/catalogue'
import type { LocalNotification } from '@/platform/notifications/types'

/** One occurrence of a reminder, or in the calendar a run of equally spaced ones. */
export interface NotifyEvent extends LocalNotification {
  repeatInterval?: 'day'
  /** Days between repetitions. */
  interval?: number
  /** The time of the last repetition. */
  finishTime?: number

  /** Set once the occurrence stands in the system calendar. */
  eventId?: string
  calendarId?: string
  /** A deletion failed, perhaps halfway: the event may stand in the calendar or not. */
  mayBeGone?: true

  /** Only earlier versions wrote these two. */
  weekDays?: number[]
  monthDays?: number[]
}

/** The calendar events written for one member. They belong to this phone and are never synchronised. */
export interface NotifyRecord extends BaseRecord {
  events: NotifyEvent[]
  extra: Record<string, unknown>
}

declare module '@/framework/catalogue' {
  interface RecordTypes {
    notifyRecords: NotifyRecord
  }
}
