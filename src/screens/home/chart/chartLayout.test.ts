/*
 * Pins down the geometry of the measurement chart: axis ranges, column widths, the mapping between
 * time and x, and which value the cursor picks. Days are built by hand and laid out by getLayout,
 * and the scale and pick functions are then asked about the result. Many cases share one layout of
 * three columns, whose values and clock times are chosen to give round coordinates, so changing
 * them shifts the expected numbers.
 */
import { expect, onTestFinished, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

import {
  getDotAhead,
  getLayout,
  getNearByDot,
  getTappedSpot,
  keepOnChart,
  scaleMarkY,
  scaleX,
  valueX,
} from './chartLayout'
import type { ChartDayEntry } from './readChartDays'

const { Weight, Temper, Height, Sleep } = EventType
/**
 * A date string with a time but no zone is read as local time, so the tests hold in whichever zone
 * they run.
 */
const at = (localTime: string) => new Date(`2026-${localTime}`).getTime()

/** Values by their clock time. */
function column(date: string, values: Record<string, number> = {}): ChartDayEntry {
  // The points keep the order in which they are written, and getLayout does not sort them, so
  // clock times must be listed ascending.
  const points = Object.entries(values).map(([clock, value]) => ({ time: at(`${date}T${clock}`), value }))
  return {
    dateTime: DateTimeUtil.parseDateStr(`2026-${date}`),
    dayType: 'normal',
    values: points.map((point) => ({ ...point, stored: point })),
  }
}

/** Columns of 30 in a plot 120 high. */
const layOut = (days: ChartDayEntry[], type: EventType = Weight) => getLayout(days, type, 162, 203)

// Two equal weights get the same wide axis as no weight, while sleep keeps 0 to 24 even with a
// value of 30.
test.each<[string, EventType, number[], number[]]>([
  ['no weight', Weight, [], [20, 100, 20]],
  ['no temperature', Temper, [], [35, 40, 1]],
  ['no height', Height, [], [0, 200, 50]],
  ['sleep, whatever it is', Sleep, [7.5, 30], [0, 24, 4]],
  ['one weight', Weight, [55.4], [54, 57, 0.5]],
  ['equal weights', Weight, [55, 55], [20, 100, 20]],
  ['two heights', Height, [120, 175], [110, 180, 10]],
  ['heights that differ by less than a centimetre', Height, [166.4, 166.8], [163, 170, 1]],
  ['a weight typed without its point', Weight, [55.2, 552], [0, 700, 100]],
])('the axis for %s', (_name, type, values, [minValue, maxValue, stepValue]) => {
  // Each value gets a day of its own from 10 March on. The one-digit index allows at most ten
  // days.
  const days = values.map((value, index) => column(`03-1${index}`, { '08:00': value }))
  expect(layOut(days, type).axis).toEqual({ minValue, maxValue, stepValue })
})

// A width of 375 leaves 295 for the scrolling part. Seven days share 295 - 23 - 22 = 250. Nine
// would get under 28 each, so the least width rules: 273 holds nine columns of at least 30, each
// 273 / 9 wide.
test.each([
  [7, 250 / 7, 250],
  [9, 273 / 9, 273],
])('%i days in a window of 375', (count, dayWidth, plotWidth) => {
  const days = Array.from({ length: count }, (_, index) => column(`03-1${index}`))
  expect(getLayout(days, Weight, 375, 300)).toMatchObject({
    dayWidth,
    plotWidth: expect.closeTo(plotWidth),
    plotHeight: 217,
  })
})

/**
 * Over these values the axis runs from 51 to 57, so one unit is 20 points high. An hour is 1.25
 * points wide.
 */
const layout = layOut([
  column('01-31', { '12:00': 52.3 }),
  column('02-28', { '04:00': 53, '11:12': 54 }),
  column('03-01', { '06:00:10': 55.8, '06:00:40': 55 }),
])

// 11:12 is minute 672 of 1440, which is 14 points into the second column: 30 + 14 = 44.
test('a dot stands at its clock time in its column', () => {
  expect(layout.dots.slice(0, 3)).toMatchObject([
    { x: 15, y: expect.closeTo(94) },
    { x: 35, y: 80 },
    { x: 44, y: 60 },
  ])
})

// An x left of the plot counts as 0, and 90, the right end, gives the midnight after the last day.
test.each([
  [-4, '01-31T00:00'],
  [29.99, '01-31T23:59'],
  [30, '02-28T00:00'],
  [44, '02-28T11:12'],
  [90, '03-02T00:00'],
])('x %d is %s', (x, time) => {
  expect(valueX(layout, x)).toBe(at(time))
})

// The dots of 28 February stand at x 35 and 44. 07:12 is x 39, so 4 against 5 points; 07:36 is
// 39.5, a tie; 16:00 and 16:48 lie 6 and 7 points past the second dot, and the reach is 6.
test.each([
  ['the nearer of two', '02-28T07:12', 53],
  ['the earlier of two equally near', '02-28T07:36', 53],
  ['one 6 points away', '02-28T16:00', 54],
  ['none 7 points away', '02-28T16:48', undefined],
  ['the very one of two in a minute', '03-01T06:00:40', 55],
  ['the first of them from the left', '03-01T05:00', 55.8],
  ['the last of them from the right', '03-01T07:00', 55],
])('the cursor picks %s', (_name, time, value) => {
  // The spot carries no value, so no dot matches it exactly; distance and the last dot passed
  // decide.
  expect(getNearByDot(layout, { time: at(time) })?.value).toBe(value)
})

test('taps and keys reach each value of one minute, however close they lie', () => {
  const close = layOut([column('03-01', { '06:00': 60, '06:00:00': 60.1, '06:00:01': 65 })])
  const [low, beside, high] = close.dots
  // The tap is nearest to the high dot, and the picked one is not in its huddle, so the tap does
  // not cycle.
  expect(getTappedSpot(close, { x: 8, y: high!.y + 5 }, low)).toBe(high)
  // Repeated taps on the low pair go round: nothing picked gives the first, the first gives the
  // second, the second wraps back.
  expect([undefined, low, beside].map((picked) => getTappedSpot(close, low!, picked))).toEqual([low, beside, low])
  // The first two dots share their time, so only the value lets a step leave the first. Past the
  // last dot there is none.
  expect(close.dots.map((dot) => getDotAhead(close, dot, 1))).toEqual([beside, high, undefined])
  expect(close.dots.map((dot) => getNearByDot(close, dot))).toEqual(close.dots)
})

test('a target outside the range stands just beyond the plot', () => {
  // The plot is 120 high, and both outer lines stand 7 points off it: 120 + 7 and -7.
  expect([20, 54, 90].map((target) => scaleMarkY(layout, target))).toEqual([127, 60, -7])
})

// 2 March has no column, but its midnight is the time of the plot's right end and is therefore
// kept.
test.each([
  ['stays on its column', '02-28T09:00', '02-28T09:00'],
  ['stays at the right end', '03-02T00:00', '03-02T00:00'],
  ['goes from a lost column to the next', '02-10T09:00', '02-28T09:00'],
  ['or to the last', '03-05T09:00', '03-01T09:00'],
])('the cursor %s', (_name, time, kept) => {
  expect(keepOnChart(layout, at(time))).toBe(at(kept))
})

test.each([
  ['Europe/Berlin', '03-29'],
  ['Europe/Berlin', '10-25'],
  ['America/Santiago', '09-06'],
])('noon is the middle of the column on which the clocks change in %s, %s', (zone, date) => {
  // The zone must be set before any date is made, which is why the column is built inside the
  // test.
  vi.stubEnv('TZ', zone)
  onTestFinished(() => void vi.unstubAllEnvs())
  const changing = layOut([column(date)])
  // In Berlin noon comes 11 or 13 hours after midnight on these days, so a scale by elapsed time
  // would miss the middle.
  expect(scaleX(changing, at(`${date}T12:00`))).toBe(changing.dayWidth / 2)
  expect(valueX(changing, changing.dayWidth / 2)).toBe(at(`${date}T12:00`))
})
