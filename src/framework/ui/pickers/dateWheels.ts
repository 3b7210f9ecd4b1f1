import { DateTimeUtil } from '../../dates/DateTimeUtil'
import { range } from '../wheel/PickerOption'

export interface DateLimits {
  /** Nothing after today can be chosen. */
  noFuture?: boolean
  /** How many years the year wheel goes back from the current one. */
  postYears?: number
}

/**
 * What one turn of a wheel changes. It is not yet a date: a busy script can get her turns of two wheels before it has
 * drawn the first, and the second must not undo it.
 */
export type DateTurn = (latest: Date | number) => Date

export type DatePart = 'year' | 'month' | 'day'
/** Months count from 1. */
export type DateParts = Record<DatePart, number>

const YEARS_AHEAD = 10

export const partsOf = (date: Date): DateParts => ({
  year: date.getFullYear(),
  month: date.getMonth() + 1,
  day: date.getDate(),
})

function lastMonth(year: number, limit?: DateParts): number {
  return year === limit?.year ? limit.month : 12
}

function lastDay(year: number, month: number, limit?: DateParts): number {
  return year === limit?.year && month === limit.month ? limit.day : DateTimeUtil.getMonthDays(year, month - 1)
}

/** The date with some parts changed, held within the calendar and the limits. Its time of day stays. */
export function changeDate(date: Date, change: Partial<DateParts>, { noFuture }: DateLimits, today: Date): Date {
  const limit = noFuture ? partsOf(today) : undefined
  const wanted = { ...partsOf(date), ...change }
  const year = Math.min(wanted.year, limit?.year ?? Infinity)
  const month = Math.min(wanted.month, lastMonth(year, limit))
  const day = Math.min(wanted.day, lastDay(year, month, limit))

  const changed = new Date(date)
  // All three at once: set one by one, a 31st would spill into the next month.
  changed.setFullYear(year, month - 1, day)
  return changed
}

/** What the wheels show for a date that an owner hands in. */
export const limitDate = (date: Date | number, limits: DateLimits, today: Date): Date =>
  changeDate(new Date(date), {}, limits, today)

/** The entries of the three wheels around a limited date. The years always include its year and `keptYear`. */
export function listDateParts(
  date: Date,
  { noFuture, postYears = 20 }: DateLimits,
  today: Date,
  keptYear = date.getFullYear(),
): Record<DatePart, number[]> {
  const limit = noFuture ? partsOf(today) : undefined
  const { year, month } = partsOf(date)
  const thisYear = today.getFullYear()
  return {
    year: range(
      Math.min(thisYear - postYears, year, keptYear),
      limit?.year ?? Math.max(thisYear + YEARS_AHEAD, year, keptYear),
    ),
    month: range(1, lastMonth(year, limit)),
    day: range(1, lastDay(year, month, limit)),
  }
}
