import { expect, onTestFinished, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import type { MemberRecord } from '@/domain/records'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { History } from '@/shell/testing/History'
import type { TestApp } from '@/shell/testing/startTestApp'

import { EventByRecordMode, getNotifyOffsetTypes } from './catalogue/NotifyCatalog'
import { alarmsOf, dayBefore, startRemindedPhone } from './testing/remindedPhone'

const day = DateTimeUtil.parseDateStr

/** One rule for each relation to each event, so that whatever moves a reminder moves one of these. */
const everyRule = [...new Set(Object.values(EventByRecordMode).flat())].flatMap((eventType) =>
  getNotifyOffsetTypes(eventType).map((offsetType) => ({
    ...{ key: `${eventType}-${offsetType}`, on: true, times: ['09:00'], reminderDate: '2026-04-01' },
    ...{ eventType, offsetType, offsetDays: 2 },
  })),
)

const phaseOf = ({ PeriodService }: TestApp) => PeriodService.getPhaseRecords(null, 'pregnancy')[0]!.recordKey

const cycling: History = { periods: ['2026-02-01', ['2026-03-07', '2026-03-12']], members: [{ name: 'Mia' }] }
const pregnant: History = {
  mode: 'pregnancy',
  phases: [{ type: 'pregnancy', start: '2025-11-01', end: '2026-08-07', extra: { dueDate: day('2026-08-08') } }],
}

type Step = (app: TestApp, member: MemberRecord) => unknown

// oxfmt-ignore
const changes: [name: string, History, Step][] = [
  ['a period begins', { periods: ['2026-02-01'] }, (app) => app.PeriodService.startPeriod(day('2026-03-05'))],
  ['a period ends', cycling, (app) => app.PeriodService.stopPeriod(day('2026-03-09'))],
  ['an ovulation is logged', cycling, (app) => app.EventService.addEventValue(EventType.Ovulation, day('2026-03-09'), { time: day('2026-03-09'), value: 1 })],
  ['a setting changes', cycling, (app) => app.MemberService.updateMemberSetting(null, 'periodDays', 33)],
  ['a member is renamed', cycling, (app, { recordKey }) => app.MemberService.updateMember(recordKey, (stored) => ({ ...stored, name: 'Ann' }))],
  ['a member joins', pregnant, (app) => app.MemberService.saveMember(app.MemberService.newMember('local', 'Ann'))],
  ['a member goes', cycling, (app, member) => app.MemberService.deleteMember(member)],
  ['a time without periods begins', cycling, (app) => app.PeriodService.startNoPeriod()],
  ['a pregnancy is moved', pregnant, (app) => app.PeriodService.updatePhaseStartDate(null, phaseOf(app), day('2025-11-11'))],
  ['a pregnancy ends', pregnant, (app) => app.PeriodService.updatePhaseEndDate(null, phaseOf(app), day('2026-03-01'))],
  ['the mode changes', cycling, (app) => app.MemberService.changeRecordMode(app.MemberService.getMe(), 'health')],
]

test.for(changes)('the reminders follow when %s', async ([, history, change]) => {
  const { app, notify } = await startRemindedPhone('android', history)
  for (const { recordKey } of app.MemberService.getMembers()) {
    await notify.saveMemberNotifySetting(recordKey, { on: true, times: [], remindTypes: everyRule })
  }
  const before = alarmsOf(app)

  await change(app, app.MemberService.getMembers().at(-1)!)
  await app.phone.settle()
  const after = alarmsOf(app)
  expect(after).not.toEqual(before)
  await notify.resetAllNotifies()
  expect(after).toEqual(alarmsOf(app))
})

test('a burst of changes brings one rebuild, and a value that moves nothing brings none', async () => {
  const { app, notify, me } = await startRemindedPhone('ios')
  await notify.saveMemberReminder(me, 'a', dayBefore)
  const rebuild = vi.spyOn(app.phone.localNotifications, 'removeAllDelivered')
  const { MemberService: members, EventService: events } = app

  await Promise.all([31, 32, 33].map((days) => members.updateMemberSetting(me, 'periodDays', days)))
  await app.phone.settle()
  expect(rebuild).toHaveBeenCalledOnce()

  await events.addEventValue(EventType.Weight, Date.now(), { time: Date.now(), value: 55 })
  await app.phone.settle()
  expect(rebuild).toHaveBeenCalledOnce()
})

test('a change stands, though the reminders cannot follow it', async () => {
  const { app, notify, me } = await startRemindedPhone('android')
  await notify.saveMemberReminder(me, 'a', dayBefore)
  const logged = vi.spyOn(console, 'error').mockReturnValue()
  onTestFinished(() => logged.mockRestore())
  vi.spyOn(app.phone.systemCalendar, 'removeEvents').mockRejectedValue(new Error('no calendar'))

  expect(await app.PeriodService.startNoPeriod()).toMatchObject({ ok: true })
  await app.phone.settle()
  expect(logged).toHaveBeenCalledOnce()

  // Nor is that failure one of what she saves later.
  await notify.saveCalendarPermit(false)
  await notify.saveMemberReminder(me, 'b', dayBefore)
})
