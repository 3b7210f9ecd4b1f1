import { setImmediate as nextTurn } from 'node:timers/promises'

import * as fc from 'fast-check'
import { expect, onTestFinished, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { DateTimeUtil, DAY_MS, HOUR_MS } from '@/framework/dates/DateTimeUtil'
import type { OperatingSystem } from '@/platform/device/types'
import type { TestApp } from '@/shell/testing/startTestApp'

import { expectedAlarms, LABELS, nameFor, type TestRule } from '../testing/expectedAlarms'
import { alarmsOf, startRemindedPhone } from '../testing/remindedPhone'

const MAX_PENDING = 60
const SPAN_RELATIONS = ['before', 'after', 'nth', 'lastNth', 'every']

const schedule = fc.oneof(
  fc.constant({ eventType: 'none', offsetType: 'date' }),
  fc.constantFrom(...Object.keys(LABELS)).chain((eventType) =>
    fc.record({
      eventType: fc.constant(eventType),
      offsetType: fc.constantFrom(
        ...(['predictOvulation', 'dueDate'].includes(eventType) ? ['before', 'after', 'on'] : SPAN_RELATIONS),
      ),
    }),
  ),
)
const rule = fc
  .record({
    on: fc.constantFrom(true, true, true, false),
    offsetDays: fc.integer({ min: 1, max: 10 }),
    reminderDate: fc.constantFrom('2026-03-09', '2026-03-12', '2026-05-01'),
    name: fc.constantFrom('', 'Hers', 'en' as const, 'zh' as const),
    content: fc.constantFrom('', 'Same text', '#A#, #B#, #C#'),
    times: fc.subarray(['02:30', '08:00', '21:30'], { minLength: 1 }),
  })
  .chain((fields) => schedule.map((chosen): TestRule => toRule({ ...fields, ...chosen, key: '' })))

/** The name of a language stands for the name that the application would give the rule in it. */
function toRule(rule: TestRule): TestRule {
  const name = rule.name === 'en' || rule.name === 'zh' ? nameFor(rule, rule.name) : rule.name
  const hasKnownText = rule.eventType === 'menstruation' && rule.offsetType === 'before'
  return { ...rule, name, content: rule.content || (hasKnownText ? '' : 'Text') }
}

const daysAgo = fc.nat(40)
const change = fc.oneof(
  { weight: 8, arbitrary: fc.record({ kind: fc.constant('save'), key: fc.constantFrom('a', 'b', 'c'), rule }) },
  { weight: 3, arbitrary: fc.record({ kind: fc.constant('start'), daysAgo }) },
  { weight: 2, arbitrary: fc.record({ kind: fc.constant('ovulation'), daysAgo }) },
  fc.record({ kind: fc.constant('cycle'), periodDays: fc.integer({ min: 21, max: 40 }) }),
  fc.record({ kind: fc.constant('method'), method: fc.constantFrom('ai', 'average', 'mostFrequent', 'configured') }),
  fc.record({ kind: fc.constant('mode'), mode: fc.constantFrom('period', 'period', 'health') }),
  fc.record({ kind: fc.constant('pregnancy'), daysAgo: fc.constantFrom(5, 88, 194, 275, 281) }),
  fc.record({ kind: fc.constant('language'), language: fc.constantFrom('en', 'zh', 'zh-TW') }),
  fc.record({ kind: fc.constant('rename'), name: fc.constantFrom('Ann', 'Bea') }),
  {
    weight: 3,
    arbitrary: fc.record({ kind: fc.constant('pulled'), what: fc.constantFrom('member', 'period', 'rules') }),
  },
  fc.record({ kind: fc.constantFrom('delete', 'cancel', 'noPeriod', 'birth', 'weight', 'ignore', 'clearAll') }),
)
type Change = typeof change extends fc.Arbitrary<infer Value> ? Value : never

async function apply(app: TestApp, memberKey: string, step: Change): Promise<unknown> {
  const { NotifyService: notify, PeriodService: cycle, MemberService: members, EventService: events } = app
  const member = members.getMember(memberKey)
  const dayOf = (count: number) => Date.now() - count * DAY_MS
  const log = (type: EventType, day: number) => events.addEventValue(type, day, { time: day, value: 1 }, memberKey)
  switch (step.kind) {
    case 'save':
      return notify.saveMemberReminder(memberKey, step.key, step.rule as never)
    case 'delete':
      return notify.deleteMemberReminder(memberKey, 'a')
    case 'start':
      return cycle.startPeriod(dayOf(step.daysAgo), true, memberKey)
    case 'cancel':
      return cycle.cancelPeriod(Date.parse(`${cycle.getPeriods(memberKey).at(-1)?.beginDate}T12:00`), memberKey)
    case 'ovulation':
      return log(EventType.Ovulation, dayOf(step.daysAgo))
    case 'weight':
      return log(EventType.Weight, Date.now())
    case 'cycle':
      return members.updateMemberSetting(memberKey, 'periodDays', step.periodDays)
    case 'method':
      return members.updateMemberSetting(memberKey, 'predictionMethod', step.method)
    case 'mode':
      return members.changeRecordMode(member, step.mode)
    case 'noPeriod':
      return cycle.startNoPeriod(Date.now(), memberKey)
    case 'pregnancy':
      return members.enterPregnancy(member, { startDate: dayOf(step.daysAgo) })
    case 'birth': {
      const pregnancy = cycle.getActivePhaseRecord(memberKey, 'pregnancy')
      return pregnancy && cycle.updatePhaseEndDate(memberKey, pregnancy.recordKey, Date.now())
    }
    case 'language':
      return app.SettingService.setLanguage(step.language)
    case 'rename':
      return members.updateMember(memberKey, (stored) => ({ ...stored, name: step.name }))
    case 'pulled':
      return members.command((merge) =>
        app.SyncService.putRestored(merge, [{ module: 'app', ...changeElsewhere(app, memberKey, step.what) }]),
      )
    case 'ignore':
      return notify.saveCalendarPermit(false).then(() => notify.saveCalendarPermit(true))
    case 'clearAll':
      return notify.clearAll()
  }
}

/** The member's name, last period or rules as another phone has changed them. */
function changeElsewhere(app: TestApp, memberKey: string, what: 'member' | 'period' | 'rules') {
  const updateTime = Date.now() + 1
  if (what === 'member') {
    return { recordType: 'member', record: { ...app.MemberService.getMember(memberKey)!, name: 'Cleo', updateTime } }
  }
  if (what === 'period') {
    const period = app.PeriodService.getPeriods(memberKey).at(-1)!
    const beginDate = DateTimeUtil.addDaysStr(period.beginDate, -2)
    return { recordType: 'period', record: { ...period, beginDate, updateTime } }
  }
  const stored = app.SettingService.getSettingRecord(app.SettingService.getUserId(), 'app', 'notifySetting')!
  const value = JSON.parse(JSON.stringify(stored.value).replaceAll('"offsetDays":1,', '"offsetDays":4,'))
  return { recordType: 'setting', record: { ...stored, value, updateTime } }
}

async function waitTurns(count: number): Promise<void> {
  for (let turn = 0; turn < count; turn++) await nextTurn()
}

/** Makes every call of the calendar and the notifications take its time, and those with these numbers fail. */
function hamper({ phone }: TestApp, delays: readonly number[], failures: readonly number[]) {
  const state = { calls: 0, running: 0, isFailing: true }
  for (const facility of [phone.systemCalendar, phone.localNotifications]) {
    for (const [name, call] of Object.entries(facility)) {
      Reflect.set(facility, name, async (...args: unknown[]) => {
        const number = state.calls++
        state.running++
        await waitTurns(delays[number % delays.length] ?? 0)
        state.running--
        if (state.isFailing && failures.includes(number)) throw new Error('busy')
        return call(...args)
      })
    }
  }
  async function quiet() {
    let seen
    do {
      seen = state.calls
      await phone.settle()
      await waitTurns(5)
    } while (state.running || seen !== state.calls)
  }
  return { state, quiet }
}

/** On iOS the first sixty. When several ring in the same minute as the sixtieth, any of these may be among them. */
function split(alarms: readonly string[], os: string) {
  const last = os === 'ios' && alarms.length >= MAX_PENDING ? alarms[MAX_PENDING - 1]!.slice(0, 16) : 'z'
  return {
    count: os === 'ios' ? Math.min(alarms.length, MAX_PENDING) : alarms.length,
    sure: alarms.filter((each) => each < last).sort(),
  }
}

function check(app: TestApp, os: string): void {
  const rules = Object.entries(app.NotifyService.getSetting('notifySetting').members ?? {}).map(
    ([memberKey, entry]) => [memberKey, (entry.remindTypes ?? []) as unknown as TestRule[]] as const,
  )
  const now = new Date(Date.now() - new Date().getTimezoneOffset() * 60_000)
    .toISOString()
    .slice(0, 16)
    .replace('T', ' ')
  const held = alarmsOf(app).filter((alarm) => alarm >= now)
  expect(split(held, os)).toEqual(split(expectedAlarms(app, new Map(rules)), os))
}

/** Its clocks change on 29 March, when half past two does not exist. */
const HOME_ZONE = 'Europe/Berlin'

const round = fc.record({
  changes: fc.array(fc.tuple(fc.constantFrom('me', 'other'), change, fc.nat(12)), { maxLength: 4 }),
  hoursAway: fc.oneof(fc.nat(72), fc.nat(40 * 24)),
  /** Only a start brings the application into another time zone. */
  restartsIn: fc.constantFrom(undefined, undefined, HOME_ZONE, HOME_ZONE, 'America/New_York', 'Asia/Shanghai'),
})
const scenario = fc.record({
  /** Rules of every mode. One that the member's mode does not offer rings only after a change to its mode. */
  rules: fc.array(rule, { minLength: 3, maxLength: 8 }),
  rounds: fc.array(round, { minLength: 1, maxLength: 6 }),
  delays: fc.array(fc.nat(2), { minLength: 1 }),
  failures: fc.oneof(fc.constant([]), fc.array(fc.nat(60), { maxLength: 3 })),
})
type Scenario = typeof scenario extends fc.Arbitrary<infer Value> ? Value : never

async function play(os: OperatingSystem, { rules, rounds, delays, failures }: Scenario): Promise<void> {
  vi.stubEnv('TZ', HOME_ZONE)
  const { app: first, ...keys } = await startRemindedPhone(os, {
    periods: ['2026-02-01', '2026-03-01'],
    members: [{ name: 'Mia', periods: ['2026-02-20'] }],
  })
  const { state, quiet } = hamper(first, delays, failures)
  const remindTypes = rules.map((each, place) => ({ ...each, key: `rule ${place}` })) as never
  for (const memberKey of [keys.me, keys.other]) {
    await first.NotifyService.saveMemberNotifySetting(memberKey, { on: true, times: [], remindTypes }).catch(() => {})
  }

  let app = first
  for (const { changes, hoursAway, restartsIn } of rounds) {
    const calls = []
    for (const [member, step, pause] of changes) {
      // A change that the records refuse is one like any other here.
      calls.push(apply(app, keys[member], step).catch(() => undefined))
      await waitTurns(pause)
    }
    await Promise.all(calls)
    await quiet()
    if (failures.length === 0) check(app, os)

    state.isFailing = false
    vi.setSystemTime(Date.now() + hoursAway * HOUR_MS)
    if (restartsIn) {
      vi.stubEnv('TZ', restartsIn)
      app = await app.restart()
    } else {
      app.phone.comeToForeground()
    }
    await quiet()
    check(app, os)
    state.isFailing = true
  }
  app.manager.destroy()
}

// REMINDER_RUNS=2000 npm run test:node -- randomChanges
const numRuns = Number(process.env.REMINDER_RUNS ?? 15)
// Only such a run tries new random values.
const seed = process.env.REMINDER_RUNS ? Date.now() : 1

test.each(['android', 'ios'] as const)(
  'on %s, after any changes at any moments, each reminder that her rules promise will ring, and no other',
  { timeout: numRuns * 10_000 },
  async (os) => {
    const logged = vi.spyOn(console, 'error').mockReturnValue()
    onTestFinished(() => {
      vi.unstubAllEnvs()
      logged.mockRestore()
    })
    await fc.assert(
      fc.asyncProperty(scenario, (chosen) => play(os, chosen)),
      { numRuns, seed },
    )
  },
)
