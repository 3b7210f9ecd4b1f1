/*
 * Runs phase commands on a started cycle and compares their answers with the records that are
 * stored afterwards. Days are offsets from today, so -7 is a week ago and 0 is today, and a stored
 * phase reads as a pair of first and last day, with null for an open end. Each test sets up its
 * own phases and periods, sends commands through the cycle, and then reads the phases or periods
 * again. Phases are addressed by the record keys that the setup hands out.
 */
import { describe, expect, test } from 'vitest'

import type { MemberHistory } from '@/shell/testing/History'

import { atHour, date, day, spans, startCycle, startPregnancy, storedPhases } from '../testing/startCycle'

type Phases = NonNullable<MemberHistory['phases']>
/**
 * First and last day both count, so an end 279 days after the start makes 280 days. That is the
 * planned end, which `isUnended` compares with.
 */
const pregnancy = (start: number, end = start + 279, extra = {}): Phases[number] => ({
  type: 'pregnancy',
  start,
  end,
  extra,
})
const noPeriod = (start: number, end?: number): Phases[number] => ({ type: 'noPeriod', start, end })

/**
 * `stored` is a function because it has to read the records after the commands have run. `key` is
 * the first phase, for tests that need only one.
 */
async function startWithPhases(phases: Phases, periods: MemberHistory['periods'] = []) {
  const started = await startCycle({ phases, periods })
  const keys = started.cycle.getRecords('phases').map(({ recordKey }) => recordKey)
  return { ...started, key: keys[0] ?? '', keys, stored: () => storedPhases(started.cycle) }
}

describe('starting a phase', () => {
  test('a pregnancy is planned for 280 days, and is started once', async () => {
    const { cycle, me, stored } = await startWithPhases([])
    // Both commands are sent at once, and the second has to see what the first has saved. It asks
    // for day -3 but is answered with the pregnancy from day -7.
    const [first, second] = await Promise.all([startPregnancy(cycle, atHour(-7, 15)), startPregnancy(cycle, day(-3))])
    const record = cycle.getActivePhaseRecord(me, 'pregnancy')
    // The key contains the time of the command, so this holds only while `Date.now()` still gives
    // that same time.
    expect(record).toMatchObject({
      recordKey: `pregnancy_${Date.now()}@0`,
      extra: { dueDate: day(273), startSource: 'explicit' },
    })
    expect(first).toEqual({ ok: true, code: 'started', data: { record, startDate: day(-7), dueDate: day(273) } })
    expect(second).toEqual({ ok: true, code: 'alreadyActive', data: { record, startDate: day(-7) } })
    expect(stored()).toEqual([[-7, 272]])
  })

  // The period covers days -10 to -6. A start on -8 leaves -10 to -9, one on -6 leaves all but the
  // last day, and one on -10 leaves nothing, so the period goes.
  test.each([
    { name: 'ends the period it falls into', start: -8, then: [[-10, -9]] },
    { name: 'takes the last day of a period', start: -6, then: [[-10, -7]] },
    { name: 'deletes the period whose first day it takes', start: -10, then: [] },
  ])('a pregnancy $name, and ends a no-period phase', async ({ start, then }) => {
    const { cycle, stored } = await startWithPhases([noPeriod(-50)], [-10])
    await startPregnancy(cycle, day(start))
    expect(spans(cycle.getPeriods())).toEqual(then)
    expect(stored()).toEqual([
      [-50, start - 1],
      [start, start + 279],
    ])
  })

  // Whatever comes first after day -60 begins on -20, so the new phase ends on -21 each time. In
  // the last case the period on -5 must not count, because the other phase begins earlier.
  test.each([
    { name: 'period', phases: [], periods: [-20] },
    { name: 'pregnancy', phases: [pregnancy(-20)], periods: [] },
    { name: 'no-period phase', phases: [noPeriod(-20, -15)], periods: [-5] },
  ])('a no-period phase ends before the next $name, and a double tap makes one', async ({ phases, periods }) => {
    const { cycle, stored } = await startWithPhases(phases, periods)
    await Promise.all([cycle.startNoPeriod(day(-60)), cycle.startNoPeriod(day(-60))])
    // The slice skips the phases of the setup. Exactly one may remain, although the second tap
    // finds a phase that is already over and so not active.
    expect(stored().slice(phases.length)).toEqual([[-60, -21]])
  })

  test('an earlier phase needs the later one that she was shown', async () => {
    const { cycle, me, key } = await startWithPhases([pregnancy(-100)])
    const add = (offset: number, nextKey?: string) => cycle.createHistoricalPhase(me, 'pregnancy', day(offset), nextKey)
    // The pregnancy runs from -100 to 179. Day -50 lies within it, and after day 200 there is no
    // later one to stand before.
    expect(await add(-50)).toMatchObject({ ok: false, code: 'alreadyActive' })
    expect(await add(200)).toEqual({ ok: false, code: 'recordNotFound' })
    expect(await add(-200, 'another')).toEqual({ ok: false, code: 'recordNotFound' })
    // The planned end would be -200 + 279 = 79, but the next pregnancy cuts it to -101. From -900
    // the planned end, -621, comes well before the next one and stands.
    expect(await add(-200, key)).toMatchObject({ code: 'started', data: { endDate: day(-101) } })
    expect(await add(-900)).toMatchObject({ code: 'started', data: { endDate: day(-621) } })
  })
})

describe('moving a start', () => {
  test('takes the clock time, the due date and the last period along', async () => {
    const { cycle, me, key } = await startWithPhases([
      pregnancy(-30, 249, { beginTime: atHour(-30, 7), lmpDate: day(-30) }),
    ])
    // The last period moves only because it was on the old first day. The due date is counted
    // anew: -40 + 280 = 240.
    expect((await cycle.updatePhaseStartDate(me, key, day(-40))).data?.record?.extra).toEqual({
      beginTime: atHour(-40, 7),
      lmpDate: day(-40),
      dueDate: day(240),
    })
  })

  // From -30 the planned end is 249, and from -40 it is 239. An end on 256 has 7 added days, which
  // gives 239 + 7 = 246.
  test.each([
    { name: 'a planned end', end: 249, extra: {}, then: 239 },
    { name: 'the week that she has added to it', end: 256, extra: {}, then: 246 },
    { name: 'but no end that she recorded', end: -5, extra: { deliveryType: 'birth' }, then: -5 },
  ])('takes along $name', async ({ end, extra, then }) => {
    const { cycle, me, key, stored } = await startWithPhases([pregnancy(-30, end, extra)])
    await cycle.updatePhaseStartDate(me, key, day(-40))
    expect(stored()).toEqual([[-40, then]])
  })

  // Day -80 is still the last day of the earlier phase, and -9 is after the end of the moved one.
  // From -51 the period on -50 would end the phase before its present first day. Day -48 falls
  // inside that period, which is allowed: the period is cut to end on -49.
  test.each([
    { to: -80, code: 'alreadyActive', then: [-20, -10] },
    { to: -9, code: 'endBeforeStart', then: [-20, -10] },
    { to: -51, code: 'alreadyActive', then: [-20, -10] },
    { to: -48, code: 'updated', then: [-48, -10] },
  ])('to day $to answers $code', async ({ to, code, then }) => {
    const { cycle, me, keys, stored } = await startWithPhases([noPeriod(-90, -80), noPeriod(-20, -10)], [-50])
    expect(await cycle.updatePhaseStartDate(me, keys[1]!, day(to))).toMatchObject({ code, ok: code === 'updated' })
    expect(stored()[1]).toEqual(then)
    expect(spans(cycle.getPeriods())).toEqual([[-50, to === -48 ? -49 : -46]])
  })

  // The phase that is moved is the one from -90, given without an end. With a later phase there,
  // its last day has to count as earlier than -5.
  test('a phase that another phone has ended cannot begin after that end', async () => {
    const { cycle, me, key } = await startWithPhases([noPeriod(-90), noPeriod(-20, -10)])
    expect(await cycle.updatePhaseStartDate(me, key, day(-5))).toMatchObject({ ok: false, code: 'endBeforeStart' })
  })
})

describe('ending a phase', () => {
  test('it ends on or after its first day', async () => {
    const { cycle, me, key } = await startWithPhases([pregnancy(-100)])
    expect(await cycle.updatePhaseEndDate(me, key, day(-101))).toMatchObject({ ok: false, code: 'endBeforeStart' })
    expect(await cycle.updatePhaseEndDate(me, key, day(-1))).toMatchObject({
      ok: true,
      data: { endDate: day(-1), record: { endDate: date(-1), extra: { deliveryType: 'birth' } } },
    })
    // The pregnancy ended yesterday, so none is active today.
    expect(cycle.getPregnancyStartDate()).toBeNull()
  })

  test('an end that is moved keeps its clock time, and stays before the next phase', async () => {
    const { cycle, me, keys } = await startWithPhases([noPeriod(-90, -80), noPeriod(-20)])
    // The next phase begins on this very day. Such an end is refused, not cut to the day before.
    expect(await cycle.updatePhaseEndDate(me, keys[0]!, day(-20))).toMatchObject({ ok: false, code: 'alreadyActive' })
    expect(await cycle.updatePhaseEndDate(me, keys[1]!, day(-5))).toMatchObject({ code: 'recovered' })
    await cycle.updatePhaseBoundaryTime(me, keys[1]!, 'end', atHour(-5, 20))
    // The second move finds a phase that has ended, hence the other code, and the hour set above
    // goes along to the new day.
    expect(await cycle.updatePhaseEndDate(me, keys[1]!, day(-3))).toMatchObject({
      code: 'updated',
      data: { record: { extra: { endTime: atHour(-3, 20), recoverType: 'natural' } } },
    })
  })

  test('an old no-period phase goes no further than the day before the next period', async () => {
    const { cycle, me, key, stored } = await startWithPhases([noPeriod(-100, -80)], [-50, -20])
    // Day -10 is cut to -51, the day before the first later period. Reopening then has no day to
    // gain and is refused. Once the end is back on -90, reopening runs up to -51 again and does
    // not leave the phase open.
    expect(await cycle.updatePhaseEndDate(me, key, day(-10))).toMatchObject({ ok: true, data: { endDate: day(-51) } })
    expect(await cycle.reopenPhase(me, key)).toMatchObject({ ok: false, code: 'alreadyActive' })
    await cycle.updatePhaseEndDate(me, key, day(-90))
    await cycle.reopenPhase(me, key)
    expect(stored()).toEqual([[-100, -51]])
  })

  // From -100 the planned end is 179, which the early end had not reached. From -279 it is day 0,
  // already reached, so 7 days are added to the last day.
  test.each([
    {
      name: 'a pregnancy gets its planned end',
      phase: pregnancy(-100, -5, { endTime: 1, deliveryType: 'birth' }),
      end: 179,
    },
    { name: 'one that had reached it gets a week more', phase: pregnancy(-279, 0), end: 7 },
    { name: 'a no-period phase is open again', phase: noPeriod(-100, -5), end: null },
  ])('reopened, $name', async ({ phase, end }) => {
    const { cycle, me, key, stored } = await startWithPhases([phase])
    // Nothing of the old end may stay behind, neither its time nor the delivery type.
    expect((await cycle.reopenPhase(me, key)).data?.record?.extra).toEqual({})
    expect(stored()).toEqual([[phase.start, end]])
  })

  test('an open phase has no end to time or undo, and one with a successor cannot be reopened', async () => {
    const { cycle, me, keys } = await startWithPhases([noPeriod(-90, -80), noPeriod(-20)])
    // Both answers are the same for different reasons: the first phase has a successor, and the
    // second is still open.
    for (const key of keys) expect(await cycle.reopenPhase(me, key)).toMatchObject({ ok: false, code: 'alreadyActive' })
    expect(await cycle.updatePhaseBoundaryTime(me, keys[1]!, 'end', day(0))).toMatchObject({ code: 'boundaryNotFound' })
  })
})

test('a member shared for reading only takes no command', async () => {
  const { app, cycle, me, key, stored } = await startWithPhases([noPeriod(-20)])
  const members = [{ recordKey: me, writable: false }]
  await app.MemberService.saveMember({ ...app.MemberService.getMe(), ownerId: 7, members })
  // Every command would otherwise find what it needs, so only the missing right to write can
  // refuse it. The answers carry no data.
  const answers = await Promise.all([
    startPregnancy(cycle, day(0), me),
    cycle.deletePhase(me, key),
    cycle.updatePhaseBoundaryTime(me, key, 'start', day(-20)),
  ])
  expect(answers).toEqual(Array(3).fill({ ok: false, code: 'notWritable' }))
  expect(stored()).toEqual([[-20, null]])
})

describe('counting days', () => {
  // Weeks are completed ones: 90 days are 12 weeks and 6 days, and 91 are 13 weeks. These rows sit
  // on the edges where the stage changes, at weeks 13 and 28.
  test.each([
    { days: 0, week: 0, dayOfWeek: 0, stage: 'early' },
    { days: 90, week: 12, dayOfWeek: 6, stage: 'early' },
    { days: 91, week: 13, dayOfWeek: 0, stage: 'middle' },
    { days: 196, week: 28, dayOfWeek: 0, stage: 'late' },
  ])('$days days into a pregnancy is week $week, $stage', async (info) => {
    const { cycle } = await startWithPhases([pregnancy(-info.days)])
    // No due date is stored in this setup. The active week reports that as null, while the week
    // for a date falls back to 280 days after the start.
    expect(cycle.getPregnancyWeekInfo()).toEqual({ ...info, dueDate: null })
    expect(cycle.getPregnancyWeekInfoForDate()).toEqual({ ...info, dueDate: day(280 - info.days) })
  })

  // Counting stops after 301 days, which are numbered 0 to 300. Day 300 is in week 42, and a start
  // on -301 would make today number 301. In the last row the planned end is -11, so the period on
  // -2 shows that the pregnancy is over.
  test.each([
    { name: 'on her due date', start: -280, week: 40 },
    { name: 'on the last day that is likely', start: -300, week: 42 },
    { name: 'no longer after that', start: -301, week: undefined },
    { name: 'not once she has given birth', start: -290, extra: { deliveryType: 'birth' }, week: undefined },
    { name: 'not once her periods are back', start: -290, periods: [-2], week: undefined },
  ])('a pregnancy whose planned end has passed is counted on: $name', async ({ start, week, extra, periods }) => {
    const { cycle } = await startWithPhases([pregnancy(start, start + 279, extra)], periods)
    expect([cycle.getPregnancyWeekInfo()?.week, cycle.getPregnancyWeekInfoForDate()?.week]).toEqual([week, week])
  })

  test('the calendar marks a pregnancy that is over', async () => {
    const { cycle, me } = await startWithPhases([pregnancy(-20, -12)])
    const marks = cycle.getPhaseDays(me, 'pregnancy', day(-30), day(0))
    // Only days inside the phase get a marker: -20 to -12 are nine. A week number appears just on
    // the first day of each week, so -13 has one and -12 has none.
    expect(Object.keys(marks)).toHaveLength(9)
    expect([marks[date(-20)], marks[date(-13)], marks[date(-12)]]).toMatchObject([
      { boundary: 'start', pregnancyDay: '1', pregnancyWeekDay: '1', pregnancyWeek: '0' },
      { boundary: null, pregnancyDay: '8', pregnancyWeekDay: '1', pregnancyWeek: '1' },
      { boundary: 'end', pregnancyDay: '9', pregnancyWeekDay: '2', pregnancyWeek: null },
    ])
  })

  // Day -3 is number -3 + 1001 + 1 = 999, and the next day is already past the limit. The one-day
  // phase on -1 lies inside the long one and must not restart the count or set a boundary there.
  test('a long no-period phase stops counting at 999, also where another phone has entered a part of it', async () => {
    const { cycle, me } = await startWithPhases([noPeriod(-1001, 0), noPeriod(-1, -1)])
    expect(Object.values(cycle.getPhaseDays(me, 'noPeriod', day(-3), day(-1)))).toMatchObject([
      { noPeriodDay: '999', boundary: null },
      { noPeriodDay: '999+', boundary: null },
      { noPeriodDay: '999+', boundary: null },
    ])
    // The limit applies to the shown text only; the number for today is the full 0 + 1001 + 1 =
    // 1002.
    expect([cycle.getNoPeriodDays(), cycle.getNoPeriodDaysForDate()]).toEqual([0, 1002])
  })
})
