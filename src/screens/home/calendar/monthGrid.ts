import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

export const MONTH_HEADER_HEIGHT = 60
export const WEEKDAY_ROW_HEIGHT = 20

const WEEK = [0, 1, 2, 3, 4, 5, 6]
const MAX_ROWS = 6

/** The weekdays from left to right; 0 is Sunday. */
export function getWeekOrder(weekStart: number): number[] {
  return weekStart === 0 ? WEEK : WEEK.map((column) => (column + 1) % 7)
}

/** The starts of a month's days, week by week: six weeks, or with `onlyMonthDay` those that the month touches. */
export function getMonthWeeks(month: number, weekStart: number, onlyMonthDay: boolean): number[][] {
  const first = new Date(month)
  const leading = getWeekOrder(weekStart).indexOf(first.getDay())
  const touched = Math.ceil((leading + DateTimeUtil.getMonthDays(first.getFullYear(), first.getMonth())) / 7)
  return Array.from({ length: onlyMonthDay ? touched : MAX_ROWS }, (_, row) =>
    WEEK.map((column) => new Date(first.getFullYear(), first.getMonth(), 1 + 7 * row + column - leading).getTime()),
  )
}

export function getMonthsBetween(from: number, to: number): number {
  const [a, b] = [new Date(from), new Date(to)]
  return 12 * (b.getFullYear() - a.getFullYear()) + b.getMonth() - a.getMonth()
}

export function getCalendarHeight(panelHeight: number): number {
  const free = panelHeight - MONTH_HEADER_HEIGHT - 40
  return Math.min(free, Math.max(229, 0.9 * free), 265)
}

export function getSideMargin(windowWidth: number): number {
  return Math.min(30, Math.max(0, Math.floor(((47 - windowWidth / 14) * 7) / 6) - 5))
}

export function getDayWidth(rowHeight: number, windowWidth: number): number {
  return Math.min(32, (windowWidth - 2 * getSideMargin(windowWidth)) / 7, rowHeight - 10)
}
