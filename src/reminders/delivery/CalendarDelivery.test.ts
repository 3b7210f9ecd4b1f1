import { describe, expect, test, vi } from 'vitest'

import { RecordStatus } from '@/framework/constants'
import type { TestApp } from '@/shell/testing/startTestApp'

import { alarmsOf, calendarOf, dayBefore, startRemindedPhone } from '../testing/remindedPhone'

const iso = (localTime: string) => new Date(localTime).toISOString()
const atTimes = (...times: string[]) => ({ ...dayBefore, times })

/** Notes the writes from now on. Those for which `fails` says so are refused. */
function watchWrites({ phone: { systemCalendar } }: TestApp, fails: (count: number) => boolean = () => false) {
  const writes: string[] = []
  const real = { ...systemCalendar }
  const note = (write: string) => {
    if (fails(writes.push(write))) throw new Error('provider died')
  }
  systemCalendar.saveEvent = async (detail) => {
    note(detail.eventId ? `rewrite ${detail.eventId}` : 'create')
    return real.saveEvent(detail)
  }
  systemCalendar.removeEvents = async (eventIds) => {
    note(`delete ${eventIds.join()}`)
    return real.removeEvents(eventIds)
  }
  return { writes, stop: () => void Object.assign(systemCalendar, real) }
}

test('a run of periods is one repeating event, a date a single one of five minutes', async () => {
  const { app, notify, me } = await startRemindedPhone('android')
  await notify.saveMemberReminder(me, 'a', { ...dayBefore, content: 'Soon' })
  await notify.saveMemberReminder(me, 'b', {
    ...dayBefore,
    eventType: 'none',
    offsetType: 'date',
    reminderDate: '2026-04-01',
  })

  const { calendars, events } = calendarOf(app).read()
  expect(calendars).toMatchObject([{ name: 'Tessamoor', color: '#46B4EA', source: { isLocalAccount: true } }])
  expect(events).toMatchObject([
    {
      title: 'Soon',
      startDate: iso('2026-03-28T09:00'),
      alarms: [{ date: 0 }],
      recurrenceRule: { frequency: 'daily', duration: 'PT5M', interval: 28, endDate: iso('2026-08-15T09:00') },
    },
    { startDate: iso('2026-04-01T09:00'), endDate: iso('2026-04-01T09:05'), alarms: [{ date: 0 }] },
  ])
  expect(events[0]).not.toHaveProperty('endDate')
  expect(app.phone.rows('notify_records')).toMatchObject([{ record_key: `perdict-period-${me}` }])
})

test.each([
  { times: ['08:00', '09:00'], writes: [] },
  { times: ['09:00', '08:00'], writes: [] },
  { times: ['07:00', '08:00'], writes: ['rewrite 2'] },
  { times: ['06:00', '07:00', '09:00'], writes: ['rewrite 1', 'create'] },
  { times: ['07:00'], writes: ['rewrite 1', 'delete 2'] },
  { times: [], writes: ['delete 1,2'] },
])('from 08:00 and 09:00 to $times takes $writes', async ({ times, writes }) => {
  const { app, notify, me } = await startRemindedPhone('android')
  await notify.saveMemberReminder(me, 'a', atTimes('08:00', '09:00'))
  const restarted = await app.restart()

  const watch = watchWrites(app)
  await restarted.NotifyService.saveMemberReminder(me, 'a', atTimes(...times))
  await restarted.NotifyService.resetAllNotifies()
  expect(watch.writes).toEqual(writes)
  expect(alarmsOf(app)).toHaveLength(6 * times.length)
  expect(app.phone.rows('notify_records')).toHaveLength(Math.min(times.length, 1))
})

test('calls that overlap make one calendar and one event', async () => {
  const { app, notify, me } = await startRemindedPhone('android')
  await notify.saveMemberReminder(me, 'a', dayBefore)
  await notify.saveSetting('calendarId', null)

  await Promise.all([notify.getCalendarId(), notify.resetMemberNotify(me), notify.resetAllNotifies()])
  expect(calendarOf(app).read()).toMatchObject({ calendars: [{}], events: [{}] })
})

describe('when the calendar fails in the middle of a rebuild', () => {
  async function failWhileGrowing(fails: (count: number) => boolean) {
    const { app, notify, me } = await startRemindedPhone('android')
    await notify.saveMemberReminder(me, 'a', atTimes('09:00'))
    const before = { alarms: alarmsOf(app), rows: app.phone.rows('notify_records') }

    const watch = watchWrites(app, fails)
    await expect(notify.saveMemberReminder(me, 'a', atTimes('06:00', '07:00', '08:00'))).rejects.toThrow('died')
    watch.stop()
    return { app, notify, me, before }
  }

  test('what it has written is taken back', async () => {
    const { app, before } = await failWhileGrowing((count) => count === 3)
    expect({ alarms: alarmsOf(app), rows: app.phone.rows('notify_records') }).toEqual(before)
  })

  test('and goes on failing, the next rebuild still finds all that was written', async () => {
    const { app, notify, me, before } = await failWhileGrowing((count) => count >= 3)
    await notify.saveMemberReminder(me, 'a', atTimes('09:00'))
    expect(alarmsOf(app)).toEqual(before.alarms)
  })
})

test("an event that the calendar refuses keeps nobody else's reminders from it", async () => {
  const { app, notify, me, other } = await startRemindedPhone('android', { members: [{ name: 'Mia' }] })
  const date = { ...dayBefore, eventType: 'none', offsetType: 'date', reminderDate: '2026-04-01' } as const
  const { systemCalendar } = app.phone
  const real = { ...systemCalendar }
  systemCalendar.saveEvent = async (detail) => {
    if (detail.title.includes('refused')) throw new Error('provider died')
    return real.saveEvent(detail)
  }
  const saves = [
    notify.saveMemberReminder(me, 'a', { ...date, content: 'refused' }),
    notify.saveMemberReminder(other, 'a', { ...date, content: 'Dentist' }),
  ]
  expect(await Promise.allSettled(saves)).toMatchObject([{ status: 'rejected' }, { status: 'rejected' }])
  expect(alarmsOf(app)).toEqual(['2026-04-01 09:00 Dentist @Mia'])
})

test('events whose record cannot be stored do not stay in the calendar', async () => {
  const { app, notify, me } = await startRemindedPhone('android')
  app.phone.failStatements(/^insert.* notify_records/i)
  await expect(notify.saveMemberReminder(me, 'a', dayBefore)).rejects.toThrow()
  expect(alarmsOf(app)).toEqual([])
})

test.each(['record', 'calendar'])(
  'switched off while the %s fails, a reminder can come on and go again',
  async (what) => {
    const { app, notify, me } = await startRemindedPhone('android')
    const switchTo = (on: boolean) => notify.saveMemberReminder(me, 'a', { ...dayBefore, on })
    await switchTo(true)
    const alarms = alarmsOf(app)

    const stop = what === 'record' ? app.phone.failStatements(/notify_records/) : watchWrites(app, () => true).stop
    await expect(switchTo(false)).rejects.toThrow()
    stop()

    await switchTo(true)
    expect(alarmsOf(app)).toEqual(alarms)
    await switchTo(false)
    expect(alarmsOf(app)).toEqual([])
  },
)

test('after a deletion that failed halfway, each event that is wanted again rings, and once', async () => {
  const { app, notify, me } = await startRemindedPhone('android')
  await notify.saveMemberReminder(me, 'a', atTimes('08:00', '09:00'))
  const alarms = alarmsOf(app)

  const real = { ...app.phone.systemCalendar }
  vi.spyOn(app.phone.systemCalendar, 'removeEvents').mockImplementationOnce(async (eventIds) => {
    await real.removeEvents(eventIds.slice(0, 1))
    throw new Error('provider died')
  })
  await expect(notify.saveMemberReminder(me, 'a', atTimes())).rejects.toThrow('died')

  await (await app.restart()).NotifyService.saveMemberReminder(me, 'a', atTimes('08:00', '09:00'))
  expect(alarmsOf(app)).toEqual(alarms)
})

test('an event that she deleted in her calendar does not block later changes', async () => {
  const { app, notify, me } = await startRemindedPhone('android')
  await notify.saveMemberReminder(me, 'a', atTimes('09:00'))
  calendarOf(app).write({ events: [] })
  await notify.saveMemberReminder(me, 'a', atTimes('08:00'))
  expect(alarmsOf(app)).toHaveLength(6)

  await notify.deleteMemberReminder(me, 'a')
  expect(alarmsOf(app)).toEqual([])
})

test('after she has deleted the calendar, the next change brings back the reminders of all members', async () => {
  const { app, notify, me, other } = await startRemindedPhone('android', { members: [{ name: 'Mia' }] })
  const date = { ...dayBefore, eventType: 'none', offsetType: 'date', reminderDate: '2026-04-01' } as const
  await notify.saveMemberReminder(me, 'a', { ...date, content: 'Pill' })
  calendarOf(app).write({ calendars: [], events: [] })

  await notify.saveMemberReminder(other, 'a', { ...date, content: 'Dentist' })
  expect(alarmsOf(app)).toEqual(['2026-04-01 09:00 Dentist @Mia', '2026-04-01 09:00 Pill @Me'])
})

test('a start without a stored calendar replaces the one left behind, though the new one gets its id', async () => {
  const { app, notify, me } = await startRemindedPhone('android')
  await notify.saveMemberReminder(me, 'a', dayBefore)
  const alarms = alarmsOf(app)
  await notify.saveSetting('calendarId', null)

  await app.restart()
  expect(calendarOf(app).read().calendars).toMatchObject([{ id: '1' }])
  expect(alarmsOf(app)).toEqual(alarms)
})

test('restored on a phone where its ids belong to a calendar of hers, it leaves that one alone', async () => {
  const { app, notify, me } = await startRemindedPhone('android')
  await notify.saveMemberReminder(me, 'a', { ...dayBefore, content: 'Soon' })
  const { calendars, events } = calendarOf(app).read()
  calendarOf(app).write({
    calendars: [{ ...calendars[0]!, name: 'Work' }],
    events: [{ ...events[0]!, title: 'Meeting' }],
  })

  await app.restart()
  expect(calendarOf(app).read().events).toMatchObject([
    { calendarId: '1', title: 'Meeting' },
    { calendarId: '2', title: 'Soon' },
  ])
})

test('the record of an earlier version is taken over, and its events in another calendar are deleted', async () => {
  const { app, notify, me } = await startRemindedPhone('android')
  await notify.saveMemberReminder(me, 'a', dayBefore)
  const [record] = notify.getRecords('notifyRecords')
  const { events } = calendarOf(app).read()
  calendarOf(app).write({ events: [...events, { ...events[0]!, eventId: '77', calendarId: '9' }] })
  await notify.saveRecord('notifyRecords', {
    ...record!,
    id: 0,
    status: RecordStatus.Normal,
    recordKey: 'notifyType-0',
    events: [{ ...record!.events[0]!, eventId: '77', calendarId: '9' }],
  })

  const watch = watchWrites(app)
  await notify.resetMemberNotify(me)
  expect(watch.writes).toEqual(['delete 77'])
  expect(app.phone.rows('notify_records')).toMatchObject([{ record_key: `perdict-period-${me}` }])
})

test('a permission request that is never answered ends after three seconds', async () => {
  const { app, notify } = await startRemindedPhone('android')
  calendarOf(app).write({ permission: 'undetermined', answer: null })
  vi.useFakeTimers()

  const answered = vi.fn()
  void notify.notificationManager.checkPermissions().then(answered)
  await vi.advanceTimersByTimeAsync(2999)
  expect(answered).not.toHaveBeenCalled()
  calendarOf(app).write({ permission: 'authorized' })
  await vi.advanceTimersByTimeAsync(1)
  expect(answered).toHaveBeenCalledWith(true)
})
