/*
 * Checks the date arithmetic and the box sizes of the month grid without rendering anything. The
 * dates are compared as strings for readability, and as timestamps where the clocks change.
 */
import { expect, onTestFinished, test, vi } from 'vitest'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

import { getCalendarHeight, getDayWidth, getMonthWeeks } from './monthGrid'

/**
 * Flattens the weeks, so the first and last entries are the corners of the grid.
 */
const datesOf = (month: string, weekStart: number, onlyMonthDay: boolean) =>
  getMonthWeeks(DateTimeUtil.parseDateStr(`${month}-01`), weekStart, onlyMonthDay)
    .flat()
    .map((day) => DateTimeUtil.getFormatDate(day))

// From Monday, February 2026 has six leading days; 6 + 28 fills five rows, which end on 1 March. A
// weekStart of 5 also counts from Monday.
test.each([
  { month: '2026-02', weekStart: 0, only: true, first: '2026-02-01', last: '2026-02-28' },
  { month: '2026-02', weekStart: 1, only: true, first: '2026-01-26', last: '2026-03-01' },
  { month: '2026-02', weekStart: 0, only: false, first: '2026-02-01', last: '2026-03-14' },
  { month: '2026-03', weekStart: 5, only: true, first: '2026-02-23', last: '2026-04-05' },
])('$month from weekday $weekStart runs from $first to $last', ({ month, weekStart, only, first, last }) => {
  const dates = datesOf(month, weekStart, only)
  expect([dates[0], dates.at(-1)]).toEqual([first, last])
})

test.each([
  ['America/Santiago', '2026-09'],
  ['America/Santiago', '2026-04'],
  ['Europe/Berlin', '2026-10'],
])('a change of the clocks in %s neither skips nor doubles a day of %s', (zone, month) => {
  // The zone is put back after each case, or it would leak into the next.
  vi.stubEnv('TZ', zone)
  onTestFinished(() => void vi.unstubAllEnvs())
  const days = getMonthWeeks(DateTimeUtil.parseDateStr(`${month}-01`), 1, false).flat()
  // The first check finds a skipped or doubled day, the second a time that is not the start of its
  // day, as adding 24 hours would give.
  expect(days.map((day) => DateTimeUtil.getCalendarDayDiff(days[0], day))).toEqual(days.map((_, index) => index))
  expect(days.map((day) => DateTimeUtil.getTodayTime(day))).toEqual(days)
})

test.each([
  { name: 'a usual phone', panel: 425, width: 390, markers: true, side: 32 },
  { name: 'a narrow one with markers', panel: 425, width: 360, markers: true, side: 29 },
  { name: 'the shortest one', panel: 250, width: 320, markers: false, side: 25 },
])('a day of a six-week month is $side wide on $name', ({ panel, width, markers, side }) => {
  // On the shortest one, 165 is left for six rows of 27.5. The legible 27 would win, but the row
  // minus 2 allows 25.5, rounded down to 25.
  expect(getDayWidth(getCalendarHeight(panel) / 6, width, markers)).toBe(side)
})
