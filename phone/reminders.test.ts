import { describe, expect, test } from 'vitest'

import { calendarStandInContent } from '@/platform/calendar/standIn'
import type { CalendarDetail, CalendarEventDetail } from '@/platform/calendar/types'
import { notificationsStandInContent } from '@/platform/notifications/standIn'

import { calendar } from './modules/calendar'
import { notifications } from './modules/notifications'
import { startPhone } from './NativePhone'

const SIDES = ['phone', 'stand-in'] as const

const CALENDAR: CalendarDetail = {
  title: 'Ours',
  name: 'ours',
  color: '#FF6699',
  accessLevel: 'root',
  ownerAccount: 'ours',
  source: { name: 'ours', isLocalAccount: true },
}
const START = '2026-03-20T01:00:00.000Z'

/**
 * An event of five minutes on every second day, with an alarm at its start. The endDate ends the
 * repetition, not the single event, so it belongs to the rule. Without an eventId the event is
 * new.
 */
const daily = (calendarId: string, title: string, eventId?: string, endDate?: string): CalendarEventDetail => ({
  ...{ title, description: 'Text', location: '', startDate: START, alarms: [{ date: 0 }], eventId },
  ...{ calendarId, calendarName: 'ours', calendarType: 'LOCAL' as const },
  recurrenceRule: { frequency: 'daily', duration: 'PT5M', interval: 2, endDate },
})

async function openCalendar(side: (typeof SIDES)[number]) {
  const phone = await startPhone({ os: 'android', root: 'none' })
  const { systemCalendar } = side === 'phone' ? phone.inside.facilities() : phone.kit
  // A function, so that each call reads the content as it is by then.
  const events = () =>
    (side === 'phone' ? phone.kept(calendar) : calendarStandInContent(phone.kit.keyValueStore).read()).events
  return { systemCalendar, events }
}

describe.for(SIDES)('%s', (side) => {
  test('the calendar is closed until she allows it; then events are written, rewritten and removed', async () => {
    const { systemCalendar, events } = await openCalendar(side)
    expect(await systemCalendar.checkPermission()).toBe('undetermined')
    await expect(systemCalendar.saveCalendar(CALENDAR)).rejects.toThrow('permission')
    expect(await systemCalendar.requestPermission()).toBe('authorized')

    const id = await systemCalendar.saveCalendar(CALENDAR)
    expect(await systemCalendar.findCalendarIds('ours')).toEqual([id])
    const first = await systemCalendar.saveEvent(daily(id, 'First'))
    // Rewriting keeps the id, so the id that a caller has stored stays valid.
    expect(await systemCalendar.saveEvent(daily(id, 'Rewritten', first))).toBe(first)
    // No event has the id 99, as when she has deleted it in her calendar. Saving must still
    // succeed.
    const second = await systemCalendar.saveEvent(daily(id, 'Deleted by her', '99'))
    await systemCalendar.saveEvent(daily(id, 'Ending', first, '2026-04-01T00:00:00.000Z'))
    // An id that no longer exists must not keep the others from being removed.
    await systemCalendar.removeEvents([second, '99'])
    // The list must match in length too: one event is left, with the title of its last rewrite.
    expect(events()).toMatchObject([{ title: 'Ending' }])

    await systemCalendar.removeCalendar(id)
    // The events go with their calendar.
    expect([await systemCalendar.findCalendarIds('ours'), events()]).toEqual([[], []])
  })

  test('notifications are allowed, scheduled and cancelled, and the delivered ones stay until removed', async () => {
    const phone = await startPhone({ os: 'ios', root: 'none' })
    const { localNotifications } = side === 'phone' ? phone.inside.facilities() : phone.kit
    const count = () =>
      (side === 'phone' ? phone.kept(notifications) : notificationsStandInContent(phone.kit.keyValueStore).read())
        .scheduled.length
    expect(await localNotifications.checkPermissions()).toEqual({ alert: false, badge: false, sound: false })
    expect(await localNotifications.requestPermissions()).toEqual({ alert: true, badge: true, sound: true })

    const notification = {
      alertTitle: 'Title',
      alertBody: 'Body',
      isSilent: false,
      applicationIconBadgeNumber: 1,
    }
    // The id is the delay as text, which is how the calls below name a notification.
    const schedule = (ms: number) =>
      localNotifications.schedule({ ...notification, userInfo: { id: `${ms}` }, fireDate: Date.now() + ms })
    // A time that is not in the future is refused.
    await expect(schedule(0)).rejects.toThrow('time')
    // Both of 60000 share an id, so the second replaces the first and three remain. Cancelling
    // 70000 leaves two. After 1.5 seconds the one of 1000 has been delivered, yet it still counts,
    // while only 60000 is pending.
    for (const ms of [1000, 60_000, 60_000, 70_000]) await schedule(ms)
    await localNotifications.cancel('70000')
    await phone.settle(1500)
    expect(count()).toBe(2)
    expect(await localNotifications.listPending()).toEqual(['60000'])
    await localNotifications.cancelAllPending()
    expect(count()).toBe(1)
    await localNotifications.removeAllDelivered()
    expect(count()).toBe(0)
  })
})

// When Android takes an event to be over, it never repeats it again. It refuses a rule that is written in the phone's
// own digits.
test.each(['en-US', 'fa-IR'])(
  'in %s a repetition rings until its last day, however often it is rewritten',
  async (locale) => {
    const phone = await startPhone({ os: 'android', root: 'none', locale })
    const { systemCalendar } = phone.inside.facilities()
    await systemCalendar.requestPermission()
    const calendarId = await systemCalendar.saveCalendar(CALENDAR)
    // Without a rule, endDate is the end of the event itself, five minutes after its start.
    const single = { ...daily(calendarId, 'Once'), recurrenceRule: undefined, endDate: '2026-03-20T01:05:00.000Z' }

    let eventId: string | undefined
    // Hands the id of the previous save to the next, so that all cases rewrite one event. The
    // count shows that no second one is left behind.
    async function save(detail: CalendarEventDetail) {
      eventId = await systemCalendar.saveEvent({ ...detail, eventId })
      expect(phone.kept(calendar).events).toHaveLength(1)
      return phone.kept(calendar).events[0]
    }
    const ending = daily(calendarId, 'Ending', undefined, '2026-04-01T01:00:00.000Z')
    const endless = daily(calendarId, 'Endless')
    // The order goes through each change from one of the three kinds to another. Every second day
    // from 20 March falls on 1 April at 01:00, and that last event ends at 01:05. An endless
    // repetition has no last date.
    const cases = [
      [single, '2026-03-20T01:05:00.000Z'],
      [ending, '2026-04-01T01:05:00.000Z'],
      [endless, null],
      [ending, '2026-04-01T01:05:00.000Z'],
      [single, '2026-03-20T01:05:00.000Z'],
      [endless, null],
      [single, '2026-03-20T01:05:00.000Z'],
    ] as const
    // One after the other, since each save needs the id from the one before.
    for (const [detail, lastDate] of cases) expect(await save(detail)).toMatchObject({ title: detail.title, lastDate })
  },
)

test("an event reaches Android in the calendar module's own terms", async () => {
  const { systemCalendar, events } = await openCalendar('phone')
  await systemCalendar.requestPermission()
  await systemCalendar.saveEvent(daily(await systemCalendar.saveCalendar(CALENDAR), 'Pill'))
  // The description becomes notes, PT5M becomes 300000 milliseconds, and the alarm's date of 0
  // becomes an offset from the start.
  expect(events()).toMatchObject([
    {
      notes: 'Text',
      startDate: START,
      duration: 5 * 60_000,
      alarms: [{ relativeOffset: 0, method: 'alert' }],
      recurrenceRule: { frequency: 'daily', interval: 2 },
    },
  ])
})
