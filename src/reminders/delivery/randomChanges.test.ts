import { setImmediate as nextTurn } from 'node:timers/promises'

import * as fc from 'fast-check'
import { expect, test } from 'vitest'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { TestApp } from '@/shell/testing/startTestApp'

import { EventByRecordMode, getNotifyOffsetTypes } from '../catalogue/NotifyCatalog'
import { expandReminders } from '../occurrences/expandReminders'
import { readCycleFacts } from '../occurrences/readCycleFacts'
import { alarmsOf, calendarOf, describeAlarm, startRemindedPhone } from '../testing/remindedPhone'

const member = fc.constantFrom('me', 'other')
const key = fc.constantFrom('predictPeriod', 'a', 'b')

const rule = fc.constantFrom(...(EventByRecordMode.period ?? [])).chain((eventType) =>
  fc.record({
    on: fc.constantFrom(true, true, true, false),
    eventType: fc.constant(eventType),
    offsetType: fc.constantFrom(...getNotifyOffsetTypes(eventType)),
    offsetDays: fc.integer({ min: 1, max: 10 }),
    reminderDate: fc.constantFrom('2026-03-09', '2026-04-01'),
    content: fc.constantFrom('', 'Same text'),
    times: fc.subarray(['08:00', '21:30'], { minLength: 1 }),
  }),
)

const change = fc.oneof(
  { weight: 5, arbitrary: fc.record({ kind: fc.constant('save'), member, key, rule }) },
  fc.record({ kind: fc.constant('delete'), member, key }),
  fc.record({ kind: fc.constant('start'), member, daysAgo: fc.nat(60) }),
  fc.record({ kind: fc.constant('cycle'), member, periodDays: fc.integer({ min: 21, max: 40 }) }),
  fc.record({ kind: fc.constant('consent'), member, permited: fc.boolean() }),
  fc.record({ kind: fc.constantFrom('clearAll', 'resetAll'), member }),
)
type Change = typeof change extends fc.Arbitrary<infer Value> ? Value : never

async function apply(app: TestApp, memberKey: string, step: Change): Promise<unknown> {
  const notify = app.NotifyService
  switch (step.kind) {
    case 'save':
      return notify.saveMemberReminder(memberKey, step.key, step.rule)
    case 'delete':
      return notify.deleteMemberReminder(memberKey, step.key)
    case 'start': {
      const day = DateTimeUtil.addDays(DateTimeUtil.getTodayTime(), -step.daysAgo)
      // A start on a day that a period covers already is refused, which is a change like any other here.
      return app.PeriodService.startPeriod(day, false, memberKey).catch(() => undefined)
    }
    case 'cycle':
      await app.MemberService.updateMemberSettings(memberKey, { periodDays: step.periodDays })
      return notify.resetMemberNotify(memberKey)
    case 'consent':
      return notify.saveCalendarPermit(step.permited)
    case 'clearAll':
      return notify.clearAll()
    case 'resetAll':
      return notify.resetAllNotifies()
  }
}

/** Straight from the rules and records, without folding, records of written events or a queue. */
function alarmsWanted({ NotifyService, MemberService, PeriodService }: TestApp) {
  return MemberService.getMembers().flatMap(({ recordKey: memberKey, name }) =>
    expandReminders(NotifyService.getMemberReminders(memberKey), {
      memberKey,
      memberName: name,
      showMemberName: true,
      recordMode: 'period',
      facts: readCycleFacts(PeriodService, memberKey),
      now: Date.now(),
      fold: false,
    }),
  )
}

async function waitTurns(count: number): Promise<void> {
  for (let turn = 0; turn < count; turn++) await nextTurn()
}

/** Makes every call of a facility take its time, so that changes arrive in the middle of a rebuild. */
function slowDown(facility: object, delays: readonly number[]): void {
  let calls = 0
  for (const [name, call] of Object.entries(facility)) {
    const slow = (...args: unknown[]) => waitTurns(delays[calls++ % delays.length] ?? 0).then(() => call(...args))
    Object.assign(facility, { [name]: slow })
  }
}

test.each(['android', 'ios'] as const)(
  'on %s, after any changes at any moments, the phone holds what the rules and records say',
  async (os) => {
    const steps = fc.array(fc.tuple(change, fc.nat(12)), { minLength: 3, maxLength: 12 })
    const pace = fc.array(fc.nat(2), { minLength: 1 })
    const property = fc.asyncProperty(steps, pace, async (changes, delays) => {
      const { app, notify, ...keys } = await startRemindedPhone(os, {
        members: [{ name: 'Mia', periods: ['2026-02-20'] }],
      })
      slowDown(app.phone.systemCalendar, delays)
      slowDown(app.phone.localNotifications, delays)

      const calls = []
      for (const [step, pause] of changes) {
        calls.push(apply(app, keys[step.member], step))
        await waitTurns(pause)
      }
      await Promise.all([...calls, notify.saveCalendarPermit(true)])
      // Rebuilds nothing, but has its turn after the rebuilds that nobody waits for.
      await notify.getCalendarId()

      const wanted = alarmsWanted(app).sort((a, b) => a.fireDate - b.fireDate)
      const held = os === 'ios' ? wanted.filter(({ fireDate }) => fireDate >= Date.now()).slice(0, 60) : wanted
      expect(alarmsOf(app)).toEqual(held.map(({ fireDate, alertBody }) => describeAlarm(fireDate, alertBody)).sort())
      expect(calendarOf(app).read().calendars).toHaveLength(os === 'ios' ? 0 : 1)
    })
    await fc.assert(property, { numRuns: 40 })
  },
)
