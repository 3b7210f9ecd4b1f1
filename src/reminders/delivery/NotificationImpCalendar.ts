import type { NotifyEvent } from '@/domain/NotifyRecord'
import { Configure } from '@/framework/config'
import { log } from '@/framework/util/log'
import type { CalendarEventDetail, CalendarPermission, SystemCalendar } from '@/platform/calendar/types'
import { t } from '@/texts/AppI18n'

const CALENDAR_NAME = Configure.APP_NAME
const CALENDAR_COLOR = '#46B4EA'
const EVENT_MINUTES = 5
const REQUEST_FALLBACK_MS = 3000

/** On Android reminders are events in a calendar of the application's own, and the system sounds their alarms. */
export class NotificationImpCalendar {
  readonly os = 'android'

  constructor(private readonly calendar: SystemCalendar) {}

  /** Shows the system's dialog unless the access is granted already. */
  async checkPermissions(): Promise<boolean> {
    return (await this.justCheckPermissions()) || this.justRequestPermissions()
  }

  justCheckPermissions(): Promise<boolean> {
    return answersWith('authorized', this.calendar.checkPermission(), 'justCheckPermissions error!')
  }

  isPermissionRestricted(): Promise<boolean> {
    return answersWith('restricted', this.calendar.checkPermission(), 'isPermissionRestricted error!')
  }

  /** Some phones never answer the request, so after a while the standing permission is taken for the answer. */
  private justRequestPermissions(): Promise<boolean> {
    return new Promise((resolve) => {
      const fallback = setTimeout(() => resolve(this.justCheckPermissions()), REQUEST_FALLBACK_MS)
      void answersWith('authorized', this.calendar.requestPermission(), 'justRequestPermissions error!').then(
        (granted) => {
          clearTimeout(fallback)
          resolve(granted)
        },
      )
    })
  }

  createCalendar(): Promise<string> {
    return this.calendar.saveCalendar({
      title: CALENDAR_NAME,
      name: CALENDAR_NAME,
      color: CALENDAR_COLOR,
      accessLevel: 'root',
      ownerAccount: CALENDAR_NAME,
      source: { name: CALENDAR_NAME, isLocalAccount: true },
    })
  }

  /** Going by the name also finds a calendar that an earlier installation left behind. */
  async removeCalendar(): Promise<void> {
    for (const id of await this.calendar.findCalendarIds(CALENDAR_NAME)) await this.calendar.removeCalendar(id)
  }

  async isOwnCalendar(calendarId: string): Promise<boolean> {
    return (await this.calendar.findCalendarIds(CALENDAR_NAME)).includes(calendarId)
  }

  saveEvent(calendarId: string, event: NotifyEvent): Promise<string> {
    return this.calendar.saveEvent(toEventDetail(calendarId, event))
  }

  /** Answers the event's id, which is a new one if she had deleted the event in her calendar. */
  updateEvent(calendarId: string, eventId: string, event: NotifyEvent): Promise<string> {
    return this.calendar.saveEvent({ ...toEventDetail(calendarId, event), eventId })
  }

  removeEvents(eventIds: readonly string[]): Promise<void> {
    return this.calendar.removeEvents(eventIds)
  }
}

async function answersWith(expected: CalendarPermission, answer: Promise<CalendarPermission>, failure: string) {
  try {
    return (await answer) === expected
  } catch (error) {
    log.error(failure, error)
    return false
  }
}

function toEventDetail(calendarId: string, event: NotifyEvent): CalendarEventDetail {
  const { alertTitle, alertBody, fireDate, repeatInterval, interval = 1, finishTime = 0 } = event
  const iso = (time: number) => new Date(time).toISOString()
  const detail = {
    title: alertBody,
    description: t('notify.calendarEventDesc', { appName: t('common.appName') }),
    location: alertTitle,
    startDate: iso(fireDate),
    alarms: [{ date: 0 }],
    calendarId,
    calendarName: CALENDAR_NAME,
    calendarType: 'LOCAL' as const,
  }
  if (repeatInterval !== 'day') return { ...detail, endDate: iso(fireDate + EVENT_MINUTES * 60_000) }
  return {
    ...detail,
    recurrenceRule: {
      frequency: 'daily',
      duration: `PT${EVENT_MINUTES}M`,
      ...(interval > 1 && { interval }),
      ...(finishTime > 0 && { endDate: iso(finishTime) }),
    },
  }
}
