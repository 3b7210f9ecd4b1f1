/*
 * Drives the period commands through a started cycle and compares the resulting spans, or the
 * reason of a refusal. Days are offsets from today, and a span is a pair of its first and last
 * day. A period given as a single number begins on that day and lasts the usual five days, so -10
 * stands for -10 to -6. The clock is at nine unless a test moves it, and some tests restart the
 * app to see what was really stored.
 */
import { describe, expect, test, vi } from 'vitest'

import type { MemberHistory } from '@/shell/testing/History'

import { atHour, day, spans, startCycle } from '../testing/startCycle'

/**
 * `then` holds the spans expected after the command, oldest first.
 */
type Case = Pick<MemberHistory, 'periods' | 'phases'> & { name: string; then: number[][] }

describe('starting a period', () => {
  // A start at most five days ahead of a period moves that period's start: from -10 to -15 it
  // keeps the end -6, while -16 makes a new period. A forced start at -14 would usually end on
  // -10, but ends on -12 to leave -11 free. Forced at -11, the same rule would give -12, before
  // the start, so one day is kept. For a running period moved to -6, the usual end -1 is raised to
  // today.
  test.each<Case & Pick<MemberHistory, 'setting'> & { on: number; force?: boolean }>([
    { name: 'lasts her usual length', periods: [], on: -1, then: [[-1, 3]] },
    { name: 'moves a start five days ahead, and keeps a past end', periods: [-10], on: -15, then: [[-15, -6]] },
    { name: 'estimates the end anew when it is still to come', periods: [0], on: -2, then: [[-2, 2]] },
    {
      name: 'estimates the end before a phase to come',
      periods: [[0, 1]],
      phases: [{ type: 'noPeriod', start: 2 }],
      on: -2,
      then: [[-2, 1]],
    },
    { name: 'takes no day from a period that runs', periods: [-3], on: -6, then: [[-6, 0]] },
    {
      name: 'is a period of its own six days ahead',
      periods: [-10],
      on: -16,
      then: [
        [-16, -12],
        [-10, -6],
      ],
    },
    {
      name: 'leaves a free day when forced',
      periods: [-10],
      on: -14,
      force: true,
      then: [
        [-14, -12],
        [-10, -6],
      ],
    },
    {
      name: 'keeps one day at least',
      periods: [-10],
      on: -11,
      force: true,
      then: [
        [-11, -11],
        [-10, -6],
      ],
    },
    {
      name: 'does not reach the next period, however long hers are',
      periods: [-10],
      setting: { durationDays: 9 },
      on: -16,
      then: [
        [-16, -12],
        [-10, -2],
      ],
    },
    {
      name: 'ends before a phase, and moves no start across it',
      periods: [-10],
      phases: [{ type: 'noPeriod', start: -13, end: -11 }],
      on: -15,
      then: [
        [-15, -14],
        [-10, -6],
      ],
    },
  ])('$name', async ({ on, force, then, ...history }) => {
    const { app, cycle } = await startCycle(history)
    // The tap names 22 o'clock, but only its day counts: the time of day comes from the clock,
    // which is at nine.
    const saved = await cycle.startPeriod(atHour(on, 22), force)
    expect(saved.extra.beginTime).toBe(atHour(on, 9))
    // Read after a restart, so the spans come from the table and not from memory.
    expect(spans((await app.restart()).PeriodService.getPeriods())).toEqual(then)
  })

  test('a double tap starts one, and another day tapped at once gets its own', async () => {
    const { cycle } = await startCycle()
    // None of the three waits for the one before. The second is refused only because it sees the
    // period that the first has made.
    const taps = await Promise.allSettled([-30, -30, 0].map((offset) => cycle.startPeriod(day(offset))))
    expect(taps).toMatchObject([
      { status: 'fulfilled' },
      { reason: { message: 'in duration' } },
      { status: 'fulfilled' },
    ])
    expect(spans(cycle.getPeriods())).toEqual([
      [-30, -26],
      [0, 4],
    ])
  })

  test('is neither offered nor accepted for a day to come', async () => {
    const { cycle } = await startCycle()
    expect([0, 1].map((offset) => cycle.canStart(null, day(offset)))).toEqual([true, false])
    await expect(cycle.startPeriod(day(1))).rejects.toThrow('in the future')
  })

  test('periods created in one millisecond do not overwrite each other', async () => {
    const { app, cycle } = await startCycle()
    // The restart drops what the first app remembered, so the second start must find a free key
    // although the clock has not moved on.
    await cycle.startPeriod(day(-30))
    const { PeriodService } = await app.restart()
    await PeriodService.startPeriod(day(0))
    expect(app.phone.rows('periods_v2')).toHaveLength(2)
  })

  test('ends the phase it falls into, and deletes one that began that day', async () => {
    const { cycle, me } = await startCycle({
      phases: [
        { type: 'noPeriod', start: -50 },
        { type: 'pregnancy', start: 0, end: 279 },
      ],
    })
    await cycle.startPeriod(day(0))
    // The open phase ends the day before the period, at the clock's time of day.
    expect(cycle.getPhaseRecords(me, 'noPeriod')).toMatchObject([{ extra: { endTime: atHour(-1, 9) } }])
    // The pregnancy would have to end before its own first day, so it is deleted instead.
    expect(spans(cycle.getRecords('phases'))).toEqual([[-50, -1]])
  })
})

test.each([
  { name: 'a covered day', on: -28, maxDurationDays: 0, can: true },
  { name: 'the tenth day after its end', on: -16, maxDurationDays: 0, can: true },
  { name: 'the eleventh', on: -15, maxDurationDays: 0, can: false },
  { name: 'the last day of her longest period', on: -11, maxDurationDays: 20, can: true },
  { name: 'the day after that', on: -10, maxDurationDays: 20, can: false },
])('a period can end on $name: $can', async ({ on, maxDurationDays, can }) => {
  // The period covers -30 to -26. A longest period of 0 means not set, and then -16, ten days
  // after the end, is the last day allowed. With 20, the limit is the twentieth day counted from
  // -30, which is -11.
  const { cycle } = await startCycle({ periods: [-30], setting: { maxDurationDays } })
  // The button and the command must agree, so both are asked about the same day.
  expect(cycle.canStop(null, day(on))).toBe(can)
  const outcome = await cycle.stopPeriod(day(on)).then(
    ({ extra }) => extra.endTime,
    (error: Error) => error.message,
  )
  expect(outcome).toBe(can ? atHour(on, 9) : 'not in duration, nor in post duration')
  // A refused stop leaves the usual end, -26.
  expect(spans(cycle.getPeriods())).toEqual([[-30, can ? on : -26]])
})

test('the buttons of each day of a period', async () => {
  const { cycle } = await startCycle({ periods: [[-3, -1]] })
  const buttons = (offset: number) => {
    const time = day(offset)
    // `cur` is null on a day that no period covers, and the checks must cope with that.
    const { cur } = cycle.getContextPeriodsByDate(time)
    const names = ['canStart', 'canCancel', 'canStop', 'canCancelStop'] as const
    return names.filter((name) => cycle[name](cur, time)).join()
  }
  // On the last day, -1, the end can be undone but not set again. Today lies after the period, so
  // she can either begin a new one or extend the old one.
  expect([-4, -3, -2, -1, 0].map(buttons)).toEqual([
    'canStart',
    'canCancel,canStop',
    'canStop',
    'canCancelStop',
    'canStart,canStop',
  ])
})

test('a refused command says why and changes nothing', async () => {
  const { app, cycle } = await startCycle({ periods: [-10] })
  const before = app.phone.rows('periods_v2')
  // Anchored, because "not in duration" contains the same words and would match too.
  await expect(cycle.startPeriod(day(-8))).rejects.toThrow(/^in duration$/)
  await expect(cycle.cancelPeriod(day(0))).rejects.toThrow('not in duration')
  // Day -9 is covered by the period, which gets past the first check, but it is not its first day.
  await expect(cycle.cancelPeriod(day(-9))).rejects.toThrow('not start date')
  await expect(cycle.updatePeriodStartTime(day(-9), day(0))).rejects.toThrow('not start date')
  // The period ends on -6, so -9 has no end whose time could be set.
  await expect(cycle.updatePeriodStopTime(day(-9), day(0))).rejects.toThrow('not stop date')
  expect(app.phone.rows('periods_v2')).toEqual(before)
})

test('an undone start stays in the table for sync, and an undone end does not bring it back', async () => {
  const { app, cycle } = await startCycle({ periods: [-10] })
  const period = cycle.getPeriods()[0]!
  await cycle.cancelPeriod(day(-10))
  // Undoing an end looks the period up by its key, and a deleted one is no longer found.
  await expect(cycle.resetEndTime(period)).rejects.toThrow('not in duration')
  // Status 0 marks the row as deleted; the row itself stays.
  expect(app.phone.rows('periods_v2')).toMatchObject([{ status: 0, update_time: Date.now() }])
})

test('no period is laid over those that could not be read', async () => {
  vi.spyOn(console, 'error').mockImplementationOnce(() => {})
  const { app } = await startCycle({ periods: [-2] })
  // Only the first read fails, which is the one made by the restart below.
  app.phone.failStatements(/^select.* periods_v2/, { times: 1 })
  const { PeriodService } = await app.restart()
  // Taken for an empty list, the unread periods would allow a start today, although -2 to 2
  // already covers it.
  await expect(PeriodService.startPeriod(day(0))).rejects.toThrow('periods not loaded')
  expect(app.phone.rows('periods_v2')).toHaveLength(1)
})

test('commands given together each keep the change of the other', async () => {
  const { cycle } = await startCycle({ periods: [-10] })
  // The third command needs the second: -4 is the last day only once the stop has moved the end
  // there from -6. Each must therefore work on the result of the one before.
  await Promise.all([
    cycle.updatePeriodStartTime(day(-10), atHour(0, 6)),
    cycle.stopPeriod(day(-4)),
    cycle.updatePeriodStopTime(day(-4), atHour(0, 20)),
  ])
  // Both times were given on today's date; only their time of day is taken, and the day stays that
  // of the boundary.
  expect(cycle.getPeriods()[0]?.extra).toMatchObject({ beginTime: atHour(-10, 6), endTime: atHour(-4, 20) })
})

test.each<Case>([
  { name: 'gives the usual length back', periods: [[-10, -9]], then: [[-10, -6]] },
  {
    name: 'stays clear of the next period',
    periods: [[-10, -10], -6],
    then: [
      [-10, -8],
      [-6, -2],
    ],
  },
  { name: 'lets a long period run until tomorrow', periods: [[-6, 0]], then: [[-6, 1]] },
  {
    name: 'keeps a phase that begins tomorrow',
    periods: [[-6, 0]],
    phases: [{ type: 'noPeriod', start: 1 }],
    then: [[-6, 0]],
  },
])('undoing an end $name', async ({ then, ...history }) => {
  const { cycle } = await startCycle(history)
  // No former end is noted here, so the usual end is worked out. For -10 with a next period on -6,
  // it is cut from -6 to -8 to leave a free day. A period from -6 to today has passed its usual
  // end, -2, and runs on until tomorrow unless a phase begins then.
  await cycle.resetEndTime(cycle.getPeriods()[0]!)
  expect(spans(cycle.getPeriods())).toEqual(then)
})

test('an end and a start that were moved go back to where they were', async () => {
  const { cycle } = await startCycle({ periods: [[-7, -3]] })
  await cycle.stopPeriod(day(0))
  await cycle.resetEndTime(cycle.getPeriods()[0]!)
  expect(spans(cycle.getPeriods())).toEqual([[-7, -3]])

  await cycle.startPeriod(day(-9))
  // The first cancel only takes back the move from -7 to -9.
  await cycle.cancelPeriod(day(-9))
  expect(spans(cycle.getPeriods())).toEqual([[-7, -3]])
  // No earlier start is left to return to, so this cancel deletes the period.
  await cycle.cancelPeriod(day(-7))
  expect(cycle.getPeriods()).toEqual([])
})

test('a start that moves back leaves the days of the next period to it', async () => {
  const { cycle } = await startCycle()
  await cycle.startPeriod(day(0))
  // Moves the start of the running period from 0 to -3 and estimates its end anew, as 1 instead of
  // 4.
  await cycle.startPeriod(day(-3))
  // Day 3 must no longer be in the future, or the start there would be refused.
  vi.setSystemTime(day(3))
  await cycle.startPeriod(day(3))
  // The start returns to 0 and the former end would be 4, but the period begun on 3 keeps its
  // days, so the end becomes 2.
  await cycle.cancelPeriod(day(-3))
  expect(spans(cycle.getPeriods())).toEqual([
    [0, 2],
    [3, 7],
  ])
  await cycle.cancelPeriod(day(0))
  expect(spans(cycle.getPeriods())).toEqual([[3, 7]])
})

test('a boundary that was moved twice goes back in two steps', async () => {
  const { cycle } = await startCycle({ periods: [[-17, -13]] })
  // Each move wraps the note of the one before, so two moves of a boundary can be undone in turn,
  // latest first.
  for (const first of [-19, -21]) await cycle.startPeriod(day(first))
  for (const last of [-11, -9]) await cycle.stopPeriod(day(last))
  const undone = []
  for (const first of [-21, -19]) {
    // The period is read afresh in each round, since the commands save changed copies.
    await cycle.resetEndTime(cycle.getPeriods()[0]!)
    await cycle.cancelPeriod(day(first))
    undone.push(...spans(cycle.getPeriods()))
  }
  expect(undone).toEqual([
    [-19, -11],
    [-17, -13],
  ])
})

test('a period does not grow with every move of its end', async () => {
  const { cycle } = await startCycle({ periods: [[-17, -13]] })
  const sizes = []
  // Switching between two days makes each stop a real move of the end.
  for (let move = 0; move < 30; move++) {
    sizes.push(JSON.stringify(await cycle.stopPeriod(day(move % 2 ? -12 : -11))).length)
  }
  // Ten moves are kept. The eleventh stop, at index 10, already drops the oldest, so the size no
  // longer changes after it.
  expect(sizes[29]).toBe(sizes[10])
})

test('an end that she has changed since leaves no period that ends before it begins', async () => {
  const { cycle } = await startCycle({ periods: [[-26, -22]] })
  await cycle.startPeriod(day(-30))
  await cycle.stopPeriod(day(-28))
  await cycle.stopPeriod(day(-25))
  // The start returns to -26. The end stays at -25, because she has changed it since the start was
  // moved.
  await cycle.cancelPeriod(day(-30))
  // The noted former end, -28, now lies before the start, so the usual end -22 is used instead.
  await cycle.resetEndTime(cycle.getPeriods()[0]!)
  expect(spans(cycle.getPeriods())).toEqual([[-26, -22]])

  await cycle.startPeriod(day(-30))
  await cycle.stopPeriod(day(-28))
  // Here the period ends on -28, before the former start -26. Moving the start back would turn it
  // around, so the period is deleted.
  await cycle.cancelPeriod(day(-30))
  expect(cycle.getPeriods()).toEqual([])
})

test.each<Case & { durationDays: number }>([
  { name: 'lengthens the running period', periods: [[-2, 2]], durationDays: 7, then: [[-2, 4]] },
  { name: 'shortens it no further than today', periods: [[-2, 2]], durationDays: 1, then: [[-2, 0]] },
  { name: 'leaves one that ends today', periods: [[-2, 0]], durationDays: 7, then: [[-2, 0]] },
  {
    name: 'leaves a phase to come its days',
    periods: [[-2, 1]],
    phases: [{ type: 'noPeriod', start: 3 }],
    durationDays: 7,
    then: [[-2, 2]],
  },
])('a new period length $name', async ({ durationDays, then, ...history }) => {
  const { cycle } = await startCycle(history)
  // Seven days from -2 end on 4, or on 2 when a phase begins on 3. A length of one day would end
  // on -2, but a running period never ends before today.
  await cycle.changeDurationDays(durationDays)
  expect(spans(cycle.getPeriods())).toEqual(then)
})

test('the periods around a day are those of its member, with the predicted ones on request', async () => {
  const { cycle } = await startCycle({ periods: [-10, -40], members: [{ name: 'Mia', periods: [-20] }] })
  // Gives the first days of the period before, the one covering the day and the one after, with
  // null where there is none.
  const around = (offset: number, predicted = false) =>
    Object.values(cycle.getContextPeriodsByDate(day(offset), null, predicted)).map(
      (period) => period && spans([period])[0]?.[0],
    )
  expect(around(-50)).toEqual([null, null, -40])
  // Mia has a period on this day, yet the middle place stays empty because she is another member.
  expect(around(-20)).toEqual([-40, null, -10])
  expect(around(-6)).toEqual([-40, -10, null])
  expect(around(0)).toEqual([-10, null, null])
  // The predicted period begins 28 days after the last start, on 18, and appears only when asked
  // for.
  expect(around(0, true)).toEqual([-10, null, 18])
})
