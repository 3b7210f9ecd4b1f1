import { DateTimeUtil, HOUR_MS } from '../dates/DateTimeUtil'

export const DAY_MINUTES = 1440
const SHORTEST_DAY_MS = 23 * HOUR_MS

/** "3.7" for 7 March. */
export function getDateStr(time: number): string {
  const date = new Date(time)
  return `${date.getMonth() + 1}.${date.getDate()}`
}

/** For a row of days: the year under the first and wherever it changes, `none` under the others. */
export function getYearLabels(times: readonly number[], none = ' '): string[] {
  const years = times.map((time) => new Date(time).getFullYear())
  return years.map((year, index) => (year === years[index - 1] ? none : `${year}`))
}

/** Where the clock time of `time` lies inside a day's column. */
export function scaleTimeOfDay(time: number, dayWidth: number): number {
  const date = new Date(time)
  return ((date.getHours() * 60 + date.getMinutes()) * dayWidth) / DAY_MINUTES
}

/** A value may have been entered on a later day; it is drawn on the day it belongs to, at its own clock time. */
export function getTimeOnDay(dayTime: number, time: number): number {
  // Spares nearly every value the date arithmetic.
  const isSurelyOnDay = dayTime <= time && time < dayTime + SHORTEST_DAY_MS
  return isSurelyOnDay || DateTimeUtil.getTodayTime(time) === dayTime ? time : DateTimeUtil.mergeTime(dayTime, time)
}

/** Hours with a fraction as hours and rounded minutes: 7.5 is 7 and 30, and 7.999 is 8 and 0. */
export function splitHours(value: number): { hours: number; minutes: number } {
  const minutes = Math.round(value * 60)
  return { hours: Math.floor(minutes / 60), minutes: minutes % 60 }
}
