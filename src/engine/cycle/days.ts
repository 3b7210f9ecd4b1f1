import { DAY_MS, DateTimeUtil, type Time } from '@/framework/dates/DateTimeUtil'

/**
 * A calendar day, as the number of days since 1 January 1970. The next day is always `+ 1`, whatever the clocks do. The
 * engine calculates in these days, and converts dates and times on the way in and out.
 */
export type Day = number & { readonly unit?: 'day' }

/** Both ends are included. */
export interface DaySpan {
  start: Day
  end: Day
}

/** The local day of a time. */
export function dayOf(time: Time): Day {
  const date = new Date(time)
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY_MS
}

// Each month that is drawn reads the same few hundred dates. They can be kept, as no time zone changes their number.
const daysByDate = new Map<string, Day>()

/** The day of a "YYYY-MM-DD" text. */
export function dayOfDate(date: string): Day {
  let day = daysByDate.get(date)
  if (day === undefined) daysByDate.set(date, (day = parseDay(date)))
  return day
}

const FULL_DATE = /^\d{4}-\d\d-\d\d$/

/** A full date is read as UTC. That is faster than local time, and a chart reads thousands of dates. */
function parseDay(date: string): Day {
  const time = FULL_DATE.test(date) ? Date.parse(date) : NaN
  return Number.isNaN(time) ? dayOf(DateTimeUtil.parseDateStr(date)) : time / DAY_MS
}

/** The first instant of a day: 00:00, or 01:00 where midnight is skipped. */
export function startOf(day: Day): Time {
  return new Date(1970, 0, 1 + day).getTime()
}

export function dateOf(day: Day): string {
  return DateTimeUtil.getFormatDate(new Date(1970, 0, 1 + day, 12))
}

/** The time on this day at which the clock shows the same as at `time`. */
export function atClockOf(day: Day, time: Time): Time {
  return DateTimeUtil.mergeTime(startOf(day), time)
}

export function daysOf({ start, end }: DaySpan): Day[] {
  return Array.from({ length: end - start + 1 }, (_, index) => start + index)
}

export function spanOf(from: Time, to: Time): DaySpan {
  return { start: dayOf(from), end: dayOf(to) }
}

export function monthOf(time: Time): DaySpan {
  return spanOf(DateTimeUtil.getMonthFirstTime(time), DateTimeUtil.getMonthLastTime(time))
}

export function isWithin(day: Day, { start, end }: DaySpan): boolean {
  return start <= day && day <= end
}

export function distinctAscending(days: readonly Day[]): Day[] {
  return [...new Set(days)].sort((a, b) => a - b)
}
