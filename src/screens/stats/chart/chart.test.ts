/*
 * Checks the chart geometry as plain numbers, without rendering anything. Small builders make
 * days, columns and readings, and most cases pass them through `getLayout` before asking for
 * offsets, places or pages. The expected values are exact pixels, so a change to the paddings,
 * column widths or gaps behind them shows up here.
 */
import { describe, expect, test } from 'vitest'

import type { ChartRecord } from '../ChartRecord'
import { bar } from '../shapes'
import { getLayout, scaleY } from './ChartLayout'
import { layOutCurves, sliceCurve } from './curves'
import { cutLine, spreadLabels } from './labels'
import { getPairedSeries, splitPressure } from './pairedSeries'
import { getContentWidth, getOpeningOffset, getPage, getPagesNear } from './scrolling'

const march = (day: number, hour = 0) => new Date(2026, 2, day, hour).getTime()
const column = (day: number, values: ChartRecord['values'] = []) => ({
  dateTime: march(day),
  dateStr: `3.${day}`,
  yearStr: '',
  values,
})
/**
 * Columns fall on even days only, so that today can lie on a column (the 22nd) or between two (the
 * 23rd). Large counts simply run on into the following months.
 */
const columns = (count: number) => Array.from({ length: count }, (_, index) => column(2 * index + 2))

const axis = { minValue: 0, maxValue: 100, stepValue: 20 }
const size = { chartWidth: 390, chartHeight: 265, today: march(1) }

test.each([
  { name: 'few columns are wide and stay at the left', count: 3, today: 20, dayWidth: 40, offset: 0 },
  { name: 'today on a column: the eight up to it', count: 14, today: 22, dayWidth: 34, offset: 112 },
  { name: 'today between two: up to the next', count: 14, today: 23, dayWidth: 34, offset: 146 },
  { name: 'today before all', count: 14, today: 1, dayWidth: 34, offset: 0 },
  { name: 'today after all: the last eight, none of them cut', count: 14, today: 31, dayWidth: 34, offset: 214 },
])('$name', ({ count, today, dayWidth, offset }) => {
  // Eight columns fit in view. Today on the 22nd has index 10, so the leftmost is 10 + 1 - 8 = 3,
  // at 3 * 34 + 10 = 112.
  const layout = getLayout(columns(count), axis, { ...size, today: march(today) })
  expect([layout.dayWidth, getOpeningOffset(layout)]).toEqual([dayWidth, offset])
  // The content must be wide enough for the list to be scrolled to its opening offset.
  expect(Math.max(0, getContentWidth(layout) - layout.listWidth)).toBeGreaterThanOrEqual(offset)
})

test('values are placed on the plot, upside down for sleep, and never beyond it', () => {
  const place = (inverted: boolean) =>
    [25, 500, NaN].map((value) => scaleY(getLayout([], axis, { ...size, inverted }), value))
  // The plot runs from 25 to 225, so 25 of 100 lies 50 from the end where the scale starts. 500 is
  // held at the far end, and NaN falls back to the start.
  expect(place(false)).toEqual([175, 25, 225])
  expect(place(true)).toEqual([75, 225, 25])
})

test.each([
  { name: 'nothing for no height', height: 0, path: '' },
  { name: 'the cap of the circle', height: 2, path: 'M4 98h12a10 10 0 0 1 -12 0z' },
  { name: 'a square top', height: 19, path: 'M0 81h20v9a10 10 0 0 1 -20 0z' },
])('a short bar keeps its true height: $name', ({ height, path }) => {
  // The rounded end has a radius of 10. At height 2 the chord is 8 below the centre, half of it is
  // √(100 - 64) = 6, and the path therefore starts at x = 4 and is 12 wide.
  expect(bar(0, 100, 20, height)).toBe(path)
})

test('labels of close mark lines move apart evenly, and others stay', () => {
  // 50 and 52 become a stack around their mean of 51, at 41 and 61. The results come back in the
  // order of the input, not sorted.
  expect(spreadLabels([200, 52, 50], 20)).toEqual([200, 61, 41])
})

describe('a curve', () => {
  const reading = (value: number) => ({ time: march(1, 12), value, valueStr: `${value}` })
  const layOut = (values: number[][]) =>
    layOutCurves([{ color: 'pink', columns: values.map((day) => day.map(reading)) }], getLayout([], axis, size))[0]!

  test('passes through a column without points, however far its neighbours are', () => {
    // Columns 3 and 4 are empty, with three points before them; two points on either side are
    // still taken for the line.
    const { own, around } = sliceCurve(layOut([[1], [2], [3], [], [], [], [], [], [4], [5], [6]]), 3, 4)
    expect(own).toEqual([])
    expect(around.map(({ valueStr }) => valueStr)).toEqual(['2', '3', '4', '5'])
  })

  test('has no two labels on top of each other', () => {
    const { points } = layOut([[50, 50, 50]])
    // All three readings share one spot: the first label goes above, the second below, and the
    // third finds both places taken.
    expect(points.map(({ y, label }) => label && Math.sign(label.y - y))).toEqual([-1, 1, undefined])
  })
})

test('a day with only half a blood pressure reading gets no column', () => {
  const records = [
    column(1, [{ time: march(1, 8), value: 1, systolic: 130 }]),
    column(2, [{ time: march(2, 8), value: 1, systolic: 120, diastolic: 80 }]),
  ]
  const { days, series } = getPairedSeries(records, splitPressure, String)
  expect(days).toMatchObject([{ dateStr: '3.2', yearStr: '2026' }])
  // Only the listed fields are compared, but the array lengths must match, which proves that the
  // half reading left no empty column behind.
  expect(series).toMatchObject([{ columns: [[{ value: 120 }]] }, { columns: [[{ value: 80 }]] }])
})

test.each([
  { name: 'pulled beyond the start', offset: -80, columns: [0, 9], edges: [0, 350] },
  { name: 'in the middle', offset: 1000, columns: [25, 39], edges: [860, 1370] },
  { name: 'at the end', offset: 3070, columns: [90, 97], edges: [3070, 3370] },
])('the pages that are built cover the window $name', ({ offset, columns: indexes, edges }) => {
  // The last case ends at 3370 although the columns stop at 98 * 34 + 10 = 3342; the blank lets
  // column 90 stand leftmost.
  const layout = getLayout(columns(98), axis, size)
  const near = getPagesNear(layout, offset)
  const [first, last] = [getPage(layout, near.first), getPage(layout, near.last)]
  expect([first.first, last.last]).toEqual(indexes)
  expect([first.left, last.left + last.width]).toEqual(edges)
})

test('a mark line gives way to the figures in its path, and to no others', () => {
  const figure = (left: number, top = 45) => ({ left, right: left + 20, top, bottom: top + 10 })
  // Each figure gets a margin of 3. The one from -10 to 10 moves the start to 13, those at 60 and
  // 70 merge into one gap from 57 to 93, the one at height 20 is not in the way, and the one at
  // 120 lies past the end.
  expect(cutLine(50, 0, 100, [figure(60), figure(-10), figure(30, 20), figure(70), figure(120)])).toEqual([
    [13, 57],
    [93, 100],
  ])
})
