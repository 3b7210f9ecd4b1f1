import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

export const MONTH_HEADER_HEIGHT = 60
/** Between the month and the weekdays, for the backup pill. Without the pill it stays free, or the days would jump. */
export const PILL_CLEARANCE = 24
export const WEEKDAY_ROW_HEIGHT = 20
export const PAGE_MARGIN_TOP = 5

const WEEK = [0, 1, 2, 3, 4, 5, 6]
const MAX_ROWS = 6
const COMFORTABLE_HEIGHT = 229
/** With more, the weeks would be too far apart to read as one month. */
const MAX_HEIGHT = 380
export const MAX_DAY_WIDTH = 32
/** Below this a box is too tight for its number and dot. */
const LEGIBLE_DAY_WIDTH = 27
const MARKER_WIDTH = 17
const LEAST_MARGIN = 8
const MARKER_SHIFT = 4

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
  const available = panelHeight - MONTH_HEADER_HEIGHT - WEEKDAY_ROW_HEIGHT - PAGE_MARGIN_TOP
  // On a short phone, the space below the last week goes first.
  return Math.min(available, Math.max(COMFORTABLE_HEIGHT, available - 15), MAX_HEIGHT)
}

/** On a narrow phone the margin gives way to the markers, which would otherwise run under the next day. */
function getSideMargin(windowWidth: number, hasMarkers: boolean): number {
  const usual = Math.min(30, Math.max(0, Math.floor(((47 - windowWidth / 14) * 7) / 6) - 5))
  const spare = Math.floor((windowWidth - 7 * (LEGIBLE_DAY_WIDTH + MARKER_WIDTH)) / 2)
  return hasMarkers ? Math.min(usual, Math.max(LEAST_MARGIN, spare)) : usual
}

/** With markers, the grid stands a little to the left, because those of the last column stick out on the right. */
export function getMargins(windowWidth: number, hasMarkers: boolean) {
  const margin = getSideMargin(windowWidth, hasMarkers)
  const shift = hasMarkers ? Math.min(MARKER_SHIFT, margin) : 0
  return { marginLeft: margin - shift, marginRight: margin + shift }
}

export function getColumnWidth(windowWidth: number, hasMarkers: boolean): number {
  return (windowWidth - 2 * getSideMargin(windowWidth, hasMarkers)) / 7
}

/** The side of a day's box. It leaves room between the rows and for a marker, but its own number must fit. */
export function getDayWidth(rowHeight: number, windowWidth: number, hasMarkers: boolean): number {
  const roomy = Math.min(rowHeight - 10, getColumnWidth(windowWidth, hasMarkers) - (hasMarkers ? MARKER_WIDTH : 0))
  return Math.floor(Math.min(MAX_DAY_WIDTH, Math.max(roomy, LEGIBLE_DAY_WIDTH), rowHeight - 2))
}
