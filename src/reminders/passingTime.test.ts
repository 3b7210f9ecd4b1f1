import { describe, expect, onTestFinished, test, vi } from 'vitest'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { startTestApp, type TestApp } from '@/shell/testing/startTestApp'
import { createUnluckyPhone } from '@/shell/testing/unluckyPhone'

import type { Reminder } from './catalogue/Reminder'
import { alarmsOf, dayBefore, startRemindedPhone } from './testing/remindedPhone'

const day = DateTimeUtil.parseDateStr

/** The alarms that are still to come, without their texts. */
function comingAlarms(app: TestApp): string[] {
  const now = DateTimeUtil.getDateTimeStr(Date.now())
  return alarmsOf(app).flatMap((alarm) => (alarm >= now ? alarm.slice(0, '2026-03-10 09:00'.length) : []))
}

describe.each(['android', 'ios'] as const)('on %s', (os) => {
  test.for<[string, now: string, alarm: string, rule: Partial<Reminder>]>([
    [
      'on the predicted ovulation day',
      '2026-03-15T07:00',
      '2026-03-15 21:00',
      { eventType: 'predictOvulation', offsetType: 'on', times: ['21:00'] },
    ],
    [
      'after the predicted ovulation day',
      '2026-03-16T07:00',
      '2026-03-18 09:00',
      { eventType: 'predictOvulation', offsetType: 'after', offsetDays: 3 },
    ],
    [
      'after the phase that her period has ended',
      '2026-03-29T10:00',
      '2026-03-31 09:00',
      { eventType: 'luteal', offsetType: 'after', offsetDays: 3 },
    ],
  ])('a reminder %s outlives a rebuild', async ([, now, alarm, rule]) => {
    const { app, notify, me } = await startRemindedPhone(os)
    await notify.saveMemberReminder(me, 'a', { ...dayBefore, ...rule })
    vi.setSystemTime(new Date(now))
    if (now.startsWith('2026-03-29')) await app.PeriodService.startPeriod(Date.now())
    await notify.resetAllNotifies()
    expect(comingAlarms(app)[0]).toBe(alarm)
  })

  test('the days after the due date are reminded of until she says how the pregnancy ended', async () => {
    const { app, notify, me } = await startRemindedPhone(os)
    await app.MemberService.enterPregnancy(app.MemberService.getMe(), { startDate: day('2025-06-10') })
    const after = { ...dayBefore, offsetType: 'after', offsetDays: 3 } as const
    await notify.saveMemberReminder(me, 'late', { ...after, eventType: 'latePregnancy' })
    await notify.saveMemberReminder(me, 'due', { ...after, eventType: 'dueDate', times: ['10:00'] })

    vi.setSystemTime(new Date('2026-03-18T10:00'))
    const later = await app.restart()
    expect(comingAlarms(later)).toEqual(['2026-03-20 09:00', '2026-03-20 10:00'])

    const [pregnancy] = later.PeriodService.getPhaseRecords(me, 'pregnancy')
    await later.PeriodService.updatePhaseEndDate(me, pregnancy!.recordKey, day('2026-03-18'))
    await app.phone.settle()
    expect(comingAlarms(later)).toEqual([])
  })

  test('a rebuild that changes nothing asks nothing of the phone, also after a reminder has rung', async () => {
    const { app, notify, me } = await startRemindedPhone(os)
    await notify.saveMemberReminder(me, 'a', dayBefore)
    const { systemCalendar, localNotifications } = app.phone
    const calls: string[] = []
    for (const facility of [systemCalendar, localNotifications]) {
      for (const name of Object.keys(facility)) Reflect.set(facility, name, async () => void calls.push(name))
    }
    for (const now of ['2026-03-10T11:00', '2026-03-28T11:00']) {
      vi.setSystemTime(new Date(now))
      await notify.resetAllNotifies()
      app.phone.comeToForeground()
      await app.phone.settle()
    }
    expect(calls).toEqual([])
  })

  test('a clock that is set back by hours brings nothing a second time', async () => {
    const { app, notify, me } = await startRemindedPhone(os)
    await notify.saveMemberReminder(me, 'a', dayBefore)
    vi.setSystemTime(new Date('2026-03-28T11:00'))
    await notify.saveMemberReminder(me, 'b', { ...dayBefore, offsetDays: 2 })
    expect(comingAlarms(app)[0]).toBe('2026-04-24 09:00')

    vi.setSystemTime(new Date('2026-03-28T08:30'))
    const later = await app.restart()
    expect(comingAlarms(later)[0]).toBe('2026-04-24 09:00')
  })

  test('one that she adds after setting it back by hours rings all the same', async () => {
    const { app, notify, me } = await startRemindedPhone(os)
    vi.setSystemTime(new Date('2026-03-10T16:00'))
    await notify.saveMemberReminder(me, 'a', dayBefore)
    vi.setSystemTime(new Date('2026-03-10T10:05'))
    const later = await app.restart()
    const today = { eventType: 'none', offsetType: 'date', reminderDate: '2026-03-10', times: ['12:00'] } as const
    await later.NotifyService.saveMemberReminder(me, 'b', { ...dayBefore, ...today })
    expect(comingAlarms(await later.restart())[0]).toBe('2026-03-10 12:00')
  })

  test('ended at any step of a rebuild, the phone still reminds her as often as before', async () => {
    for (let step = 0, wasReached = true; wasReached; step++) {
      const { phone, luck, killed } = createUnluckyPhone(os)
      const { app, notify, me } = await startRemindedPhone(os, {}, phone)
      await notify.saveMemberReminder(me, 'a', { ...dayBefore, times: ['09:00', '21:00'] })
      Object.assign(luck, { mishap: 'a kill', stepsLeft: step })
      await Promise.race([app.PeriodService.startPeriod(day('2026-02-27')).then(() => phone.settle()), killed])
      await phone.settle()
      wasReached = luck.stepsLeft < 0
      expect(comingAlarms(app).length, `step ${step}`).toBeGreaterThanOrEqual(12)
      app.manager.destroy()
    }
  })

  test('when the phone has refused at the start, what she saves next brings all reminders', async () => {
    const { app, notify, me } = await startRemindedPhone(os)
    await notify.saveMemberReminder(me, 'a', dayBefore)
    vi.spyOn(app.phone.systemCalendar, 'findCalendarIds').mockRejectedValueOnce(new Error('busy'))
    vi.spyOn(app.phone.localNotifications, 'listPending').mockRejectedValueOnce(new Error('busy'))
    const logged = vi.spyOn(console, 'error').mockReturnValue()
    onTestFinished(() => logged.mockRestore())

    const later = await app.restart()
    await later.NotifyService.saveMemberReminder(me, 'b', { ...dayBefore, times: ['21:00'] })
    expect(comingAlarms(later)).toHaveLength(12)
  })

  test.each([
    { mishap: 'a failure', return: 'when she comes back' },
    { mishap: 'a failure', return: 'at the next start' },
    { mishap: 'a kill', return: 'at the next start' },
  ] as const)('$mishap at any step is made good $return', async ({ mishap, return: comesBack }) => {
    const logged = vi.spyOn(console, 'error').mockReturnValue()
    onTestFinished(() => logged.mockRestore())

    for (let step = 0, wasReached = true; wasReached; step++) {
      const { phone, luck, killed } = createUnluckyPhone(os)
      const { app, notify, me } = await startRemindedPhone(os, {}, phone)
      await notify.saveMemberReminder(me, 'a', { ...dayBefore, times: ['09:00', '21:00'] })
      await notify.saveMemberReminder(me, 'b', {
        ...dayBefore,
        eventType: 'none',
        offsetType: 'date',
        reminderDate: '2026-04-01',
      })

      Object.assign(luck, { mishap, stepsLeft: step })
      await Promise.race([app.PeriodService.startNoPeriod().catch(() => undefined), killed])
      await phone.settle()
      wasReached = luck.stepsLeft < 0
      luck.stepsLeft = Infinity
      if (comesBack === 'when she comes back') phone.comeToForeground()
      else app.manager.destroy()
      if (phone.database.isTransaction) phone.database.exec('rollback')
      const next = comesBack === 'when she comes back' ? app : await startTestApp({ phone })
      await phone.settle()

      const hasPhase = next.PeriodService.getNoPeriodStartDate() !== null
      expect(comingAlarms(next), `step ${step}`).toHaveLength(hasPhase ? 1 : 13)
      next.manager.destroy()
    }
  })
})

test('a flight moves no due date', async () => {
  vi.stubEnv('TZ', 'Asia/Shanghai')
  onTestFinished(() => void vi.unstubAllEnvs())
  const { app, notify, me } = await startRemindedPhone('ios')
  await app.MemberService.enterPregnancy(app.MemberService.getMe(), { startDate: day('2025-07-10') })
  await notify.saveMemberReminder(me, 'a', { ...dayBefore, eventType: 'dueDate', offsetType: 'on' })

  vi.stubEnv('TZ', 'Europe/London')
  expect(comingAlarms(await app.restart())).toEqual(['2026-04-16 09:00'])
})
