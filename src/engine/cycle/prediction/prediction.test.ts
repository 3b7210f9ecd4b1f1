/*
 * Tests predictions from recorded history to the calendar: the cycle length under each method, the
 * series of predicted starts, and the chances shown as markers. Each case describes a small
 * history in days relative to today, which is day 0, and hands it to `startCycle`. Results are
 * turned back into such offsets, so the expected values don't depend on the real date.
 */
import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import type { History } from '@/shell/testing/History'

import { date, day, offsetOf, ovulation, startCycle } from '../testing/startCycle'

/** The first days of periods with cycles of these lengths between them. The last period begins on day `last`. */
const withCycles = (lengths: number[], last = -10) =>
  lengths.reduceRight((begins, length) => [begins[0]! - length, ...begins], [last])
/**
 * Four equal cycles are just enough for the model to drop the configured length and use its narrow
 * kernel alone.
 */
const steady = (last: number): History => ({
  periods: withCycles([28, 28, 28, 28], last),
  setting: { predictionMethod: 'ai', periodMarker: 'periodProb' },
})

// An average of 27.5 rounds up to 28, and 43 is the mean of 30 and 56, not of 30 and 200. With one
// sample, "ai" still counts the configured length four times: (33 + 4 * 28) / 5 = 29.
test.each([
  { method: 'configured', cycles: [31, 31], days: 28 },
  { method: 'mostFrequent', cycles: [28, 30, 28, 30], days: 30 },
  { method: 'mostFrequent', cycles: [28, 28, 30], days: 28 },
  { method: 'mostFrequent', cycles: [8], days: 14 },
  { method: 'average', cycles: [27, 28], days: 28 },
  { method: 'average', cycles: [200, 30], days: 43 },
  { method: 'average', cycles: [], days: 28 },
  { method: 'ai', cycles: [33], days: 29 },
] as const)('$method makes $days days of the cycles $cycles', async ({ method, cycles, days }) => {
  // The copy is needed because `as const` makes the tuples readonly, which `withCycles` does not
  // accept.
  const { cycle } = await startCycle({ periods: withCycles([...cycles]), setting: { predictionMethod: method } })
  expect(cycle.getPeriodDays()).toBe(days)
})

test('the model leaves out a cycle that a phase interrupted, which the mean still counts', async () => {
  const { cycle, me } = await startCycle({
    periods: withCycles([28, 50]),
    phases: [{ type: 'noPeriod', start: -50, end: -11 }],
  })
  // The periods begin on days -88, -60 and -10, and the phase lies within the second cycle. That
  // leaves the model 28 as its one sample, while the mean is (28 + 50) / 2 = 39.
  expect(cycle.getPredictionStats(me, 'ai')).toMatchObject({ days: 28, sampleCount: 1, mean: 39, mode: 50 })
})

// The open phases on days 18 and 19 mark a boundary: one that begins on the expected start blocks
// the whole series, one that begins a day later only stops it at the next start, 46. In the last
// row the forecast lands on 26, inside the phase, so it is made anew from day 30 and gives 31.
test.each<History & { name: string; starts: number[]; count?: number; clamped?: boolean }>([
  { name: 'nothing recorded gives none', starts: [] },
  { name: 'they follow a cycle apart', periods: [-10], starts: [18, 46, 74] },
  { name: 'an overdue one is expected today', periods: [-30], starts: [0, 28, 56] },
  { name: 'unless the past is asked for', periods: [-30], clamped: false, starts: [-2, 26, 54] },
  { name: 'a count of 0 looks back one period', periods: [-40, -10], count: 0, clamped: false, starts: [-12] },
  { name: 'an ovulation sets the first', periods: [-10], events: [ovulation(-1)], starts: [13, 41, 69] },
  {
    name: 'also when switched off',
    events: [ovulation(-1)],
    setting: { closedEvents: [EventType.Ovulation] },
    starts: [13, 41, 69],
  },
  { name: 'one on the first day does not', periods: [-10], events: [ovulation(-10)], starts: [18, 46, 74] },
  { name: 'an open phase gives none', periods: [-10], phases: [{ type: 'noPeriod', start: 18 }], starts: [] },
  { name: 'a later one cuts the series', periods: [-10], phases: [{ type: 'noPeriod', start: 19 }], starts: [18] },
  {
    name: 'they return the day after a no-period phase',
    phases: [{ type: 'noPeriod', start: -9, end: 5 }],
    starts: [6, 34, 62],
  },
  {
    name: 'and a cycle after a pregnancy',
    periods: [-20],
    phases: [{ type: 'pregnancy', start: -9, end: 100 }],
    starts: [128, 156, 184],
  },
  {
    name: 'a phase within the series moves the rest',
    periods: [-10],
    phases: [{ type: 'noPeriod', start: 40, end: 50 }],
    starts: [18, 51, 79],
  },
  {
    name: 'an ovulation within a phase is passed over',
    periods: [-30],
    events: [ovulation(-3)],
    phases: [{ type: 'noPeriod', start: -5, end: -2 }],
    starts: [0, 28, 56],
  },
  { name: 'the forecast takes a long delay for an unrecorded start', ...steady(-30), starts: [26, 54, 82] },
  {
    name: 'and is made again from the end of a phase it lands in',
    ...steady(-30),
    phases: [{ type: 'noPeriod', start: 20, end: 30 }],
    starts: [31, 59, 87],
  },
])('predicted starts: $name', async ({ starts, count = 3, clamped, ...history }) => {
  const { cycle, me } = await startCycle(history)
  const predicted = cycle.getPredictPeriods(count, me, clamped)
  expect(predicted.map(({ beginDate }) => offsetOf(beginDate))).toEqual(starts)
  // The end is inclusive, so each predicted period lasts five days. A partial match lets the
  // forecast rows carry their `startProbabilities` as well.
  expect(predicted).toMatchObject(starts.map((start) => ({ isPredict: true, endDate: date(start + 4) })))
})

test('the calendar shows the chances around the likeliest start, when she asks for them', async () => {
  const { app, cycle, me } = await startCycle(steady(-20))
  // Day 8 is 28 days after the last start. The following prediction, on day 36, is also in range
  // but has no marker, since only a start refined by the forecast carries chances.
  expect(cycle.getPeriodProbabilityMarkers(day(-40), day(40))).toEqual({
    [date(7)]: '10%',
    [date(8)]: '79%',
    [date(9)]: '10%',
  })
  // The range cuts off single markers: the likeliest day falls outside it, yet its later neighbour
  // is still shown.
  expect(cycle.getPeriodProbabilityMarkers(day(9), day(40))).toEqual({ [date(9)]: '10%' })
  await app.MemberService.updateMemberSetting(me, 'periodMarker', 'none')
  expect(cycle.getPeriodProbabilityMarkers(day(-40), day(40))).toEqual({})
})
