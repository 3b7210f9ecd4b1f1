/*
 * Checks the heat map's pure functions, with no component rendered: how a day's values become
 * blocks, how a width becomes columns, how records fall into cycle rows, and which days a tap
 * offers. The helpers below build days and cycles in March 2026, and each table row is one case
 * with its expected result. Blocks and layout are matched partially, while rows and day runs must
 * be equal in full.
 */
import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'

import type { ChartValue } from '../ChartRecord'
import { getDayBlocks } from './dayBlocks'
import { findDayAt, getDayRun, getHeatMapLayout, getHeatMapRows } from './heatMapLayout'

/**
 * Months count from 0, so 2 is March. Days below 1 roll back into February, which `cycle(-27, 28)`
 * relies on: it runs from February 1 to 28.
 */
const march = (day: number) => new Date(2026, 2, day).getTime()
const row = (...days: number[]) => days.map((day) => ({ day, dateTime: march(day), values: [] }))
/**
 * The end is the last millisecond before the next cycle's first day, so adjoining cycles don't
 * overlap.
 */
const cycle = (first: number, days: number) => ({
  beginTime: march(first),
  endTime: march(first + days) - 1,
  beginStr: '',
  endStr: '',
  days,
})
const values = (...codes: number[]) => codes.map((value) => ({ value }))
const OFF = { fill: '#EAEFF5' }

test.each<[string, EventType, ChartValue[], object[]]>([
  ['no pain is white with a border', EventType.Pain, values(0), [{ fill: '#FFFFFF', border: '#FFCCDD' }]],
  ['two shapes are both shown', EventType.LeucorrheaShape, values(1, 2), [{ shape: 'picture' }, { shape: 'picture' }]],
  [
    'of three, the first and a number',
    EventType.LeucorrheaShape,
    values(1, 2, 3),
    [{ shape: 'picture' }, { count: 2 }],
  ],
  ['one protected act', EventType.Sex, values(1), [{ fill: '#FF98BB', mark: 'tick' }]],
  ['several, one unprotected', EventType.Sex, [{ value: 2, noProtect: true }], [{ fill: '#FF6699', mark: 'cross' }]],
  [
    'an ovulation both predicted and recorded',
    EventType.Ovulation,
    [{ value: 1, isPredict: true, isRecord: true }],
    [{ fill: '#fff', border: '#FF6699', mark: 'dot' }],
  ],
  ['breakfast alone', EventType.Meals, values(1), [{ fill: '#41ACB0' }, OFF, OFF, OFF]],
  [
    'an abdomen symptom',
    EventType.Head,
    [{ value: 0, eventType: EventType.Abdomen }],
    [OFF, { fill: '#FF6699' }, OFF, OFF],
  ],
  ['medicines are counted', EventType.PainKiller, values(0, 0, 0), [{ shape: 'count', count: 3 }]],
  ['any amount of sport is one block', EventType.IndoorSport, values(1, 2, 3), [{ fill: '#FF6699' }]],
])('%s', (_name, type, dayValues, blocks) => {
  // A block may have more properties than are listed, but the number of blocks must agree.
  expect(getDayBlocks(type, dayValues)).toMatchObject(blocks)
})

// The first two cases meet the limits: (375 - 63 - 20) / 31 gives 9, raised to 10, and 1200 points
// give 36, cut to 20. With cycles the labels take 95, so (600 - 95 - 20) / 40 gives 12.
test.each([
  { width: 375, periods: undefined, columns: 31, dayWidth: 10 },
  { width: 1200, periods: undefined, columns: 31, dayWidth: 20 },
  { width: 600, periods: [cycle(1, 40), cycle(-27, 28)], columns: 40, dayWidth: 12 },
])('$width points hold $columns columns of $dayWidth', ({ width, periods, columns, dayWidth }) => {
  expect(getHeatMapLayout({ width, height: 400 }, EventType.Flow, periods)).toMatchObject({ columns, dayWidth })
})

test('days stand at their day of the cycle, and those outside every cycle nowhere', () => {
  const records = row(2, 3, 19, 20).map((day) => ({ ...day, dateStr: '', yearStr: '' }))
  // The 20th opens the newer cycle as day 1. The 3rd and 19th are days 1 and 17 of the older one,
  // and the 2nd precedes both.
  const rows = getHeatMapRows(records, [cycle(20, 28), cycle(3, 17)])
  expect(rows.map((days) => days.map(({ day }) => day))).toEqual([[1], [1, 17]])
})

// Columns are 10 wide, so day 3 has its centre at 25. A tap at 36 is 11 away, within the reach of
// 15, but one at 60 is 35 away.
test.each([
  { recorded: [1, 3, 5], x: 25, offered: [3] },
  { recorded: [1, 2, 3, 4, 5, 6], x: 25, offered: [1, 2, 3, 4, 5] },
  { recorded: [1, 3, 4, 5], x: 25, offered: [3, 4, 5] },
  { recorded: [3], x: 36, offered: [3] },
  { recorded: [3], x: 60, offered: undefined },
])('with $recorded recorded, a tap at $x offers $offered', ({ recorded, x, offered }) => {
  const days = row(...recorded)
  const tapped = findDayAt(days, x, 10)
  expect(tapped && getDayRun(days, tapped).map(({ day }) => day)).toEqual(offered)
})
