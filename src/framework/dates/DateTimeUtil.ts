/**
 * Calendar arithmetic in the phone's time zone. A day is a "YYYY-MM-DD" text, an instant is milliseconds.
 *
 * When the clocks change, a day is not 24 hours long and one of its hours may not exist; in some zones that hour is
 * midnight. So days are never added as milliseconds, except from noon.
 */
export const DAY_MS = 86_400_000
export const HOUR_MS = 3_600_000
export const MINUTE_MS = 60_000

/**
 * An instant, in milliseconds. As a `day` it stands for its whole day. The unit is only there for the compiler: the cycle
 * engine counts in days, and its `Day` must not be taken for a time.
 */
export type Time = number & { readonly unit?: 'ms' }

type Instant = Time | Date
/** Missing, null and 0 stand for the present. */
type TimeOrNow = Instant | null | undefined
type DayOrTime = string | Instant | null | undefined

const MONTH_DAYS = [31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31]
const DATE_TEXT = /^\d{4}-\d{1,2}-\d{1,2}$/
/** How far before the next month its "last time" lies. */
const LAST_TIME_GAP_MS = 2000

const toDate = (time: TimeOrNow) => (time ? new Date(time) : new Date())
const twoDigits = (value: number) => (value < 10 ? `0${value}` : `${value}`)

function readNumber(text: string | undefined, min: number, max: number): number {
  const value = parseInt(text ?? '', 10)
  return Number.isNaN(value) ? min : Math.min(Math.max(value, min), max)
}

/** The given hour on the day of `anchor`; a neighbouring hour where the clocks skip it into another day. */
function atHour(anchor: Date, hour: number): Date {
  const date = new Date(anchor)
  date.setHours(hour)
  if (date.getDate() === anchor.getDate()) return date
  const neighbour = new Date(anchor)
  neighbour.setHours(hour === 0 ? 1 : hour === 23 ? 22 : hour)
  return neighbour
}

function atClockOf(anchor: Date, clock: Date): Time {
  return atHour(anchor, clock.getHours()).setMinutes(clock.getMinutes(), clock.getSeconds(), clock.getMilliseconds())
}

/** The start of the day: 00:00, or 01:00 where midnight is skipped. */
function getTodayTime(time?: TimeOrNow): Time {
  return atHour(toDate(time), 0).setMinutes(0, 0, 0)
}

function getNoonTime(time?: TimeOrNow): Time {
  return toDate(time).setHours(12, 0, 0, 0)
}

function getMonthFirstTime(time: Instant): Time {
  const date = new Date(time)
  return new Date(date.getFullYear(), date.getMonth(), 1).getTime()
}

function getYearFirstTime(time: Instant): Time {
  return new Date(new Date(time).getFullYear(), 0, 1).getTime()
}

function getMonthLastTime(time: Instant): Time {
  const date = new Date(time)
  return new Date(date.getFullYear(), date.getMonth() + 1, 1).getTime() - LAST_TIME_GAP_MS
}

/** The same clock time, so many calendar days later. */
function addDays(time?: TimeOrNow, days = 0): Time {
  const from = toDate(time)
  return atClockOf(new Date(getNoonTime(from) + days * DAY_MS), from)
}

/** The same clock time, so many months later; a day that the month lacks becomes its last. */
function addMonths(time: Instant, months: number): Time {
  const from = new Date(time)
  const monthNumber = from.getFullYear() * 12 + from.getMonth() + months
  const year = Math.floor(monthNumber / 12)
  const month = monthNumber - year * 12
  return atClockOf(new Date(year, month, Math.min(from.getDate(), getMonthDays(year, month)), 12), from)
}

function addYears(time: Instant, years: number): Time {
  return addMonths(time, 12 * years)
}

function addDaysStr(date: string, days: number): string {
  return getFormatDate(new Date(addDays(new Date(parseDateStr(date)), days)))
}

function isSameDay(a: TimeOrNow, b: TimeOrNow): boolean {
  return getTodayTime(a) === getTodayTime(b)
}

function isSameMonth(a: Instant, b: Instant): boolean {
  return getMonthFirstTime(a) === getMonthFirstTime(b)
}

function isSameYear(a: Instant, b: Instant): boolean {
  return getYearFirstTime(a) === getYearFirstTime(b)
}

/** The local date as a count of days since 1 January 1970; null when it cannot be read. */
function getDayNumber(value: DayOrTime): number | null {
  if (value === null || value === undefined || value === '') return null
  const date = new Date(typeof value === 'string' && DATE_TEXT.test(value) ? parseDateStr(value) : value)
  if (Number.isNaN(date.getTime())) return null
  return Math.floor(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY_MS)
}

/** Calendar days from one date to another, whatever the times of day; null when either cannot be read. */
function getCalendarDayDiff(from: DayOrTime, to: DayOrTime): number | null {
  const first = getDayNumber(from)
  const second = getDayNumber(to)
  return first === null || second === null ? null : second - first
}

/** The start of the day that a "YYYY-MM-DD" text names. Forgiving: parts out of range are held within it. */
function parseDateStr(text: string): Time {
  const [year, month, day] = text.split('-')
  return new Date(readNumber(year, 0, Infinity), readNumber(month, 1, 12) - 1, readNumber(day, 1, 31)).getTime()
}

function atClockText(date: Date, text: string): Time {
  const [hour, minute, second] = text.split(':')
  return date.setHours(readNumber(hour, 0, 23), readNumber(minute, 0, 59), readNumber(second, 0, 59), 0)
}

/** Reads "YYYY-MM-DD HH:MM:SS"; the clock part may be missing. */
function parseDateTimeStr(text: string): Time {
  const [date = '', clock] = text.split(' ')
  const dayStart = parseDateStr(date)
  return clock ? atClockText(new Date(dayStart), clock) : dayStart
}

/** Today at "HH:MM:SS"; the present for an empty text. */
function parseNowTimeStr(text?: string | null): Time {
  return text ? atClockText(new Date(), text) : Date.now()
}

/** The day of the first time at the clock time of the second. */
function mergeTime(dateTime: Instant, clockTime: Instant): Time {
  return atClockOf(new Date(getNoonTime(new Date(dateTime))), new Date(clockTime))
}

function getFormatDate(time?: TimeOrNow, withYear = true, withMonth = true, withDay = true, separator = '-'): string {
  const date = toDate(time)
  const between = separator || '-'
  let text = withYear ? `${date.getFullYear()}` : ''
  if (withMonth) text += (text && between) + twoDigits(date.getMonth() + 1)
  if (withDay) text += (text && between) + twoDigits(date.getDate())
  return text
}

function getFormatTime(time?: TimeOrNow, withHours = true, withMinutes = true, withSeconds = true): string {
  const date = toDate(time)
  const parts: string[] = []
  if (withHours) parts.push(twoDigits(date.getHours()))
  if (withMinutes) parts.push(twoDigits(date.getMinutes()))
  if (withSeconds) parts.push(twoDigits(date.getSeconds()))
  return parts.join(':')
}

function getDateTimeStr(time: Instant): string {
  const date = new Date(time)
  return `${getFormatDate(date)} ${getFormatTime(date)}`
}

function isLeapYear(year: number): boolean {
  return year % 4 === 0 && (year % 100 !== 0 || year % 400 === 0)
}

/** `month` runs from 0 to 11. */
function getMonthDays(year: number, month: number): number {
  return month === 1 && isLeapYear(year) ? 29 : (MONTH_DAYS[month] ?? 0)
}

export const DateTimeUtil = {
  DAY_MS,
  HOUR_MS,
  getTodayTime,
  getNoonTime,
  getMonthFirstTime,
  getYearFirstTime,
  getMonthLastTime,
  addDays,
  addMonths,
  addYears,
  addDaysStr,
  isSameDay,
  isSameMonth,
  isSameYear,
  getCalendarDayDiff,
  parseDateStr,
  parseDateTimeStr,
  parseNowTimeStr,
  mergeTime,
  getFormatDate,
  getFormatTime,
  getDateTimeStr,
  isLeapYear,
  getMonthDays,
}
