import { expect, test } from 'vitest'

import { dayOfDate, startOf } from '@/engine/cycle/days'

import type { RingDay } from './readRing'
import { calcPos, getRingSizes, getTurn } from './ringGeometry'
import { findNearestDot, getMonthLabels, getRuns, getVisibleDots, layOutRing, type RingDot } from './ringLayout'

const sizes = getRingSizes(360, 500, false)

interface Cycle {
  first?: string
  /** Places on the ring; today is off it unless given. */
  selected?: number
  today?: number
  mark?: (index: number) => Partial<RingDay>
  slots?: number
}

function layOut(length: number, { first = '2026-03-02', selected = 0, today = -1, mark, slots }: Cycle = {}) {
  const timeOf = (index: number) => startOf(dayOfDate(first) + index)
  const days = Array.from({ length }, (_, index): RingDay => ({
    time: timeOf(index),
    dayType: 'normal',
    selected: index === selected,
    ...mark?.(index),
  }))
  return layOutRing(days, {
    sizes: { ...sizes, slots: slots ?? sizes.slots },
    shownDay: timeOf(selected),
    today: timeOf(today),
  })
}

const fullOf = (dots: RingDot[]) => dots.flatMap(({ day }, index) => (day.showDetail ? [index] : []))

/** Five days of period, and ten fertile ones around an ovulation on place 21. */
function longCycle(index: number): Partial<RingDay> {
  if (index < 5) return { dayType: 'period', periodStart: index === 0 }
  return index >= 16 && index <= 25 ? { dayType: 'ovulation', predictOvulation: index === 21 } : {}
}

test.each([
  [360, 500, false, { outer: 270, inner: 198, centre: 142, radius: 117, slots: 30, detailCap: 31 }],
  [390, 425, true, { outer: 292.5, radius: 128.25, slots: 33, detailCap: 34 }],
  [360, 300, false, { outer: 225, centre: 97, radius: 94.5, slots: 24 }],
  [320, 248, false, { outer: 186, inner: 114, centre: 86, slots: 19 }],
])('the ring in %i by %i', (width, height, isLongScreen, expected) => {
  expect(getRingSizes(width, height, isLongScreen)).toMatchObject(expected)
})

test('a usual cycle stands evenly, clockwise from the top', () => {
  expect(layOut(30).map(({ degree, size }) => [degree, size])).toEqual(
    Array.from({ length: 30 }, (_, day) => [12 * day, 22]),
  )
  expect(calcPos(135, 117, 11, 0)).toEqual({ left: 124, top: 7 })
  expect(calcPos(135, 117, 11, 90)).toEqual({ left: 241, top: expect.closeTo(124) })
  expect(fullOf(layOut(31))).toHaveLength(31)
  expect(layOut(0)).toEqual([])
})

test('a long cycle keeps full dots for what stands out, and the rest share what is left of the turn', () => {
  const dots = layOut(35, { selected: 9, today: 12, mark: longCycle })
  expect(fullOf(dots)).toEqual([0, 4, 9, 12, 16, 21, 25, 30])
  // Eight steps of 12° leave 264° to 27 days.
  expect(dots[1]).toMatchObject({
    degree: expect.closeTo(10.889),
    size: expect.closeTo(19.967),
    day: { colored: true },
  })
  expect(dots[6]?.day.colored).toBe(false)
  expect(dots[34]?.degree).toBeCloseTo(360 - 10.889)
})

test.each([
  { slots: 6, kept: [0, 10, 12, 21], why: 'selection, today, the start, the ovulation' },
  { slots: 7, kept: [0, 10, 12, 21, 30], why: 'then the first of a month' },
  { slots: 8, kept: [0, 4, 10, 12, 21, 30], why: 'then the earlier of two equally near ends of runs' },
  { slots: 9, kept: [0, 4, 10, 12, 16, 21, 30], why: 'and the nearer before the farther' },
])('with $slots slots: $why', ({ slots, kept }) => {
  expect(fullOf(layOut(35, { selected: 10, today: 12, mark: longCycle, slots }))).toEqual(kept)
})

test.each([
  ['2026-03-05', 28, ['3/5', '4/1']],
  ['2026-03-25', 28, ['4/1']],
  ['2026-12-22', 45, ['12/22', '1/1', '2/1']],
  ['2026-02-01', 28, ['2/1']],
])('the months of a ring from %s', (first, length, labelled) => {
  const dates = getMonthLabels(layOut(length, { first })).map(({ time }) => new Date(time))
  expect(dates.map((date) => `${date.getMonth() + 1}/${date.getDate()}`)).toEqual(labelled)
})

test('a cycle of years draws no more than can be seen', () => {
  const dots = layOut(1500, { selected: 700 })
  expect(dots.reduce((turn, { step }) => turn + step, 0)).toBeCloseTo(360)
  const visible = getVisibleDots(dots, sizes.radius)
  expect(visible.length).toBeLessThan(100)
  expect(visible).toContain(dots[700])
  expect(getMonthLabels(dots).length).toBeLessThan(36)
})

test('days of one colour make a run, and the selection makes none', () => {
  const runs = getRuns(layOut(30, { selected: 9, mark: longCycle }), undefined)
  expect(runs).toMatchObject([
    { from: 0, to: 48 },
    { from: 192, to: 300 },
  ])
})

test('taps and the pointer take the short way over the top', () => {
  const dots = layOut(30)
  expect([-5, -7, 17].map((degree) => findNearestDot(dots, degree)?.degree)).toEqual([0, 348, 12])
  expect([getTurn(348, 12), getTurn(372, 348)]).toEqual([24, -24])
})
