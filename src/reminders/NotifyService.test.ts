import { describe, expect, test, vi } from 'vitest'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { startTestApp } from '@/shell/testing/startTestApp'
import { TestPhone } from '@/shell/testing/TestPhone'

import type { QuickSetting } from './catalogue/Reminder'
import {
  alarmsOf,
  calendarOf,
  dayBefore,
  notificationsOf,
  setSystemPermission,
  startRemindedPhone,
} from './testing/remindedPhone'

const TOMORROW = 'Your period is expected to start tomorrow. Consider preparing period products.'
const day = DateTimeUtil.parseDateStr

describe('rules', () => {
  test('a member starts with one reminder that is off, and her own takes over the single one of old', async () => {
    const { notify, me, other } = await startRemindedPhone('android', {
      members: [{ name: 'Mia' }],
      settings: { notifySetting: { version: 2, predict: { on: true, preDays: 0, notifyTime: '7:30' } } },
    })
    const first = { key: 'predictPeriod', eventType: 'menstruation', offsetDays: 1 }
    expect(notify.getMemberReminders(me)).toMatchObject([{ ...first, on: true, offsetType: 'nth', times: ['7:30'] }])
    expect(notify.getMemberReminders(other)).toMatchObject([{ ...first, on: false, times: ['9:00'] }])

    await notify.deleteMemberReminder(me, 'predictPeriod')
    expect(notify.getMemberReminders(me)).toEqual([])
    expect(notify.getSetting('notifySetting').predict).toBeNull()
  })

  test('her single one of old outlives a reminder that she adds in another mode', async () => {
    const predict = { on: true, preDays: 2, notifyTime: '7:30' }
    const { app, notify, me } = await startRemindedPhone('android', {
      mode: 'health',
      settings: { notifySetting: { version: 2, predict } },
    })
    const date = { eventType: 'none', offsetType: 'date', reminderDate: '2026-04-01' } as const
    await notify.saveMemberReminder(me, 'a', { ...dayBefore, ...date })
    await app.MemberService.changeRecordMode(app.MemberService.getMe(), 'period')
    expect(notify.getMemberReminders(me)).toMatchObject([{ on: true, offsetDays: 2, times: ['7:30'] }, { key: 'a' }])
  })

  test('saves that overlap all count, and earlier versions find the period reminders in the legacy list', async () => {
    const { app, notify, me } = await startRemindedPhone('android')
    await Promise.all([
      notify.saveMemberReminder(me, 'first-day', { ...dayBefore, offsetType: 'nth', times: ['08:00', '20:00'] }),
      notify.saveMemberReminder(me, 'second-day', { ...dayBefore, offsetType: 'nth', offsetDays: 2 }),
      notify.saveMemberReminder(me, 'off', { ...dayBefore, on: false }),
      notify.saveMemberReminder(me, 'predictPeriod', { ...dayBefore, offsetDays: 3 }),
    ])

    const entry = (await app.restart()).NotifyService.getMemberNotifySetting(me)
    expect(entry.remindTypes?.map(({ key }) => key)).toEqual(['predictPeriod', 'first-day', 'second-day', 'off'])
    expect(entry.on).toBe(true)
    expect(entry.times).toEqual([
      { preDays: 3, time: '09:00' },
      { preDays: 0, time: '08:00' },
      { preDays: 0, time: '20:00' },
    ])
  })

  test.each([
    [{ eventType: 'dueDate' }, 'unsupported reminder configuration'],
    [{ offsetType: 'on' }, 'unsupported reminder configuration'],
    [{ eventType: 'none', offsetType: 'date', reminderDate: '2026-5-01' }, 'specific reminder date required'],
  ] as const)('%o is refused', async (change, message) => {
    const { notify, me } = await startRemindedPhone('android')
    await expect(notify.saveMemberReminder(me, 'a', { ...dayBefore, ...change })).rejects.toThrow(message)
    expect(notify.getSetting('notifySetting').members).toEqual({})
  })

  test('stored rules that lack fields are read with defaults, and cost her none of the others', async () => {
    const { app, notify, me } = await startRemindedPhone('ios')
    const remindTypes = [
      { key: 'bare', on: true, eventType: 'menstruation' },
      { key: 'no-event', on: true },
      { ...dayBefore, key: 'whole', times: ['20:00'] },
    ]
    // As another device may send them.
    await notify.saveSetting('notifySetting', { members: { [me]: { remindTypes } } } as never)
    await notify.resetAllNotifies()
    expect(alarmsOf(app).slice(0, 2)).toEqual([`2026-03-28 09:00 ${TOMORROW}`, `2026-03-28 20:00 ${TOMORROW}`])
  })

  test('a failed save changes neither the rules nor the alarms', async () => {
    const { app, notify, me } = await startRemindedPhone('android')
    app.phone.failStatements(/^(insert|update).* settings_v2/i)
    await expect(notify.saveMemberReminder(me, 'predictPeriod', dayBefore)).rejects.toThrow()
    expect(notify.getMemberReminders(me)).toMatchObject([{ on: false }])
    expect(alarmsOf(app)).toEqual([])
  })
})

test('presets: her copy takes the place of the built-in one, her own follow, and deleted ones stay away', async () => {
  const { notify } = await startRemindedPhone('android')
  const keysOf = (mode: 'period' | 'pregnancy' | 'health') => notify.getQuickSettings(mode).map(({ key }) => key)
  const dated: Omit<QuickSetting, 'key'> = { ...dayBefore, eventType: 'none', offsetType: 'date', name: ' Doctor ' }

  expect(await notify.saveQuickSetting({ ...dated, key: 'own' })).toMatchObject({ name: 'Doctor', content: '' })
  await notify.saveQuickSetting({ ...dayBefore, key: 'padChange', name: ' ', nameKey: 'notify.padChange' })
  await notify.saveQuickSetting({ ...dayBefore, key: 'fertilePeriod', eventType: 'dueDate' })
  await notify.deleteQuickSetting('lutealPhase')

  expect(keysOf('period')).toEqual(['predictPeriod', 'padChange', 'predictOvulation', 'follicularPhase', 'own'])
  expect(notify.getQuickSettings('period')[1]).toEqual({
    key: 'padChange',
    nameKey: 'notify.padChange',
    eventType: 'menstruation',
    offsetType: 'before',
    offsetDays: 1,
    content: '',
    times: ['09:00'],
  })
  expect(keysOf('pregnancy').slice(-3)).toEqual(['dueDate', 'own', 'fertilePeriod'])
  expect(keysOf('health')).toEqual(['own'])

  await notify.deleteQuickSetting('own')
  await notify.deleteQuickSetting('padChange')
  expect(keysOf('period')).toEqual(['predictPeriod', 'predictOvulation', 'follicularPhase'])
})

describe.each(['android', 'ios'] as const)('on %s', (os) => {
  test('she is reminded the day before each of the next six periods, which move with a new start', async () => {
    const { app, notify, me } = await startRemindedPhone(os)
    await notify.saveMemberReminder(me, 'predictPeriod', dayBefore)
    expect(alarmsOf(app)).toEqual(
      ['03-28', '04-25', '05-23', '06-20', '07-18', '08-15'].map((date) => `2026-${date} 09:00 ${TOMORROW}`),
    )

    await app.PeriodService.cancelPeriod(day('2026-03-01'), me)
    await app.PeriodService.startPeriod(day('2026-03-09'), false, me)
    await app.phone.settle()
    expect(alarmsOf(app)).toHaveLength(6)
    expect(alarmsOf(app)[0]).toBe(`2026-04-05 09:00 ${TOMORROW}`)
  })

  test('the texts name the member while there is more than one', async () => {
    const { app, notify, me, other } = await startRemindedPhone(os, {
      members: [{ name: 'Mia', periods: ['2026-02-20'] }],
    })
    await notify.saveMemberReminder(me, 'a', { ...dayBefore, content: 'Soon' })
    await notify.saveMemberReminder(other, 'a', { ...dayBefore, content: 'Soon' })
    expect(alarmsOf(app).slice(0, 2)).toEqual(['2026-03-19 09:00 Soon @Mia', '2026-03-28 09:00 Soon @Me'])

    await app.MemberService.deleteMember(app.MemberService.getMember(other)!)
    await app.phone.settle()
    expect(alarmsOf(app).slice(0, 2)).toEqual(['2026-03-28 09:00 Soon', '2026-04-25 09:00 Soon'])
  })

  test('in a pregnancy the period reminders rest, and are not lost', async () => {
    const { app, notify, me } = await startRemindedPhone(os, {
      mode: 'pregnancy',
      phases: [{ type: 'pregnancy', start: '2026-03-01', extra: { dueDate: day('2026-12-01') } }],
      settings: { notifySetting: {} },
    })
    await notify.saveMemberNotifySetting(me, { on: true, times: [{ preDays: 1, time: '9:00' }] })
    await notify.saveMemberReminder(me, 'due', { ...dayBefore, eventType: 'dueDate', offsetDays: 7 })

    expect(alarmsOf(app)).toEqual([
      '2026-11-24 09:00 Your due date is in 7 days. You can review what you have prepared.',
    ])
    expect(notify.getMemberReminders(me)).toMatchObject([{ key: 'due' }])
    expect(notify.getMemberNotifySetting(me).remindTypes).toMatchObject([{ key: 'predictPeriod', on: true }, {}])
  })

  test('turning everything off keeps the rules and leaves no alarm', async () => {
    const { app, notify, me } = await startRemindedPhone(os)
    await notify.saveMemberReminder(me, 'predictPeriod', dayBefore)
    await notify.clearAll()

    expect(alarmsOf(app)).toEqual([])
    expect(app.phone.rows('notify_records')).toEqual([])
    expect(notify.getMemberNotifySetting(me)).toMatchObject({ on: false, remindTypes: [{ on: false }] })
  })

  test('one that she switches on again, while a slow phone is still turning all off, rings', async () => {
    const { app, notify, me } = await startRemindedPhone(os)
    await notify.saveMemberReminder(me, 'a', dayBefore)
    const { systemCalendar, localNotifications } = app.phone
    const real = { ...systemCalendar }
    const { promise: slow, resolve: goOn } = Promise.withResolvers<void>()
    vi.spyOn(systemCalendar, 'findCalendarIds').mockImplementationOnce((name) =>
      slow.then(() => real.findCalendarIds(name)),
    )
    vi.spyOn(localNotifications, 'cancelAllPending').mockReturnValueOnce(slow)

    const saveAt = (time: string) => notify.saveMemberReminder(me, 'a', { ...dayBefore, times: [time] })
    const changes = []
    for (const change of [
      () => saveAt('10:00'),
      () => saveAt('11:00'),
      () => notify.clearAll(),
      () => saveAt('12:00'),
    ]) {
      changes.push(change())
      await app.phone.settle()
    }
    goOn()
    await Promise.all(changes)
    expect(alarmsOf(app)).toHaveLength(6)
  })

  test('a permission that is taken away loses no rule, and its return brings the alarms up to date', async () => {
    const { app, notify, me } = await startRemindedPhone(os)
    await notify.saveMemberReminder(me, 'predictPeriod', dayBefore)

    setSystemPermission(app, 'denied')
    await notify.saveMemberReminder(me, 'predictPeriod', { ...dayBefore, content: 'Changed' })
    expect(notify.hasNotifyPermit()).toBe(false)

    setSystemPermission(app, 'authorized')
    const restarted = await app.restart()
    expect(restarted.NotifyService.hasNotifyPermit()).toBe(true)
    expect(alarmsOf(app)).toHaveLength(6)
    expect(alarmsOf(app)[0]).toBe('2026-03-28 09:00 Changed')
  })

  test('a member who was deleted without the permission is not reminded of once it returns', async () => {
    const { app, notify, other } = await startRemindedPhone(os, { members: [{ name: 'Mia', periods: ['2026-02-20'] }] })
    await notify.saveMemberReminder(other, 'a', dayBefore)
    setSystemPermission(app, 'denied')
    const refused = await app.restart()
    await refused.MemberService.deleteMember(refused.MemberService.getMember(other))
    await app.phone.settle()

    setSystemPermission(app, 'authorized')
    await refused.restart()
    expect(alarmsOf(app)).toEqual([])
  })

  test('a rebuild in which the application is killed is made good at the next start', async () => {
    const { app, notify, me } = await startRemindedPhone(os)
    const { systemCalendar, localNotifications } = app.phone
    const real = { calendar: { ...systemCalendar }, notifications: { ...localNotifications } }
    const never = () => new Promise<never>(() => {})
    vi.spyOn(systemCalendar, 'saveEvent').mockImplementationOnce((event) => real.calendar.saveEvent(event).then(never))
    vi.spyOn(localNotifications, 'schedule').mockImplementationOnce((it) => real.notifications.schedule(it).then(never))
    void notify.saveMemberReminder(me, 'a', { ...dayBefore, times: ['08:00', '09:00'] })

    const restarted = await app.restart()
    expect(alarmsOf(app)).toHaveLength(12)
    await restarted.NotifyService.deleteMemberReminder(me, 'a')
    expect(alarmsOf(app)).toEqual([])
  })

  test('what was turned off without the permission does not come back with it', async () => {
    const { app, notify, me } = await startRemindedPhone(os)
    await notify.saveMemberReminder(me, 'predictPeriod', dayBefore)
    setSystemPermission(app, 'denied')
    const refused = await app.restart()
    await refused.NotifyService.clearAll()

    setSystemPermission(app, 'authorized')
    await refused.restart()
    expect(alarmsOf(app)).toEqual([])
  })

  test('what she was reminded of before she started over does not ring', async () => {
    const { app, notify, me } = await startRemindedPhone(os)
    await notify.saveMemberReminder(me, 'a', dayBefore)
    const phone = new TestPhone({ os })
    calendarOf({ phone }).write(calendarOf(app).read())
    notificationsOf({ phone }).write(notificationsOf(app).read())

    const anew = await startTestApp({ phone })
    await phone.settle()
    expect([alarmsOf(app).length, alarmsOf(anew)]).toEqual([6, []])
  })
})

test('on an iPhone, rules that she deletes without the permission do not ring once it is back', async () => {
  const { app, notify, me } = await startRemindedPhone('ios')
  for (const [key, time] of Object.entries({ a: '08:00', b: '09:00', c: '10:00' })) {
    await notify.saveMemberReminder(me, key, { ...dayBefore, times: [time], content: key })
  }
  setSystemPermission(app, 'denied')
  await notify.deleteMemberReminder(me, 'a')
  await notify.deleteMemberReminder(me, 'b')
  setSystemPermission(app, 'authorized')
  expect(alarmsOf(app)).toHaveLength(6)
  expect(alarmsOf(app)[0]).toBe('2026-03-28 10:00 c')
})

test.each(['android', 'ios'] as const)('%s: the reminders follow her into another language', async (os) => {
  const { app, notify, me } = await startRemindedPhone(os)
  await notify.saveMemberReminder(me, 'soon', dayBefore)
  const { length } = alarmsOf(app)

  await app.SettingService.setLanguage('zh')
  await app.phone.settle()
  expect(alarmsOf(app)[0]).toMatch(/^2026-03-28 09:00 距离经期开始还有1天/)
  expect(alarmsOf(app)).toHaveLength(length)
})
