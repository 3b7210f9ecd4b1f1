/** Turns the server's answer about a picture into the periods that she is offered. Nothing in the answer is trusted. */
import { dateOf, type Day, dayOfDate } from '@/engine/cycle/days'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { isNumber, isObject, isText } from '@/framework/util/shapes'
import { Utils } from '@/framework/util/Utils'

/** "YYYY-MM-DD"; both ends are included. */
export interface DateRange {
  beginDate: string
  endDate: string
}

export interface PeriodEdit extends DateRange {
  days: number
}

export interface RecognizedPeriod extends PeriodEdit {
  /** Stays the same through every edit. */
  id: string
  /** It overlaps a period of hers, or a candidate before it. */
  duplicate: boolean
}

interface Limits {
  today: Day
  /** Her longest period, in whole days. */
  maxDays: number
}

const BEGIN_FIELDS = ['beginDate', 'startDate', 'periodStartDate', 'startTime', 'start', 'begin_date']
const END_FIELDS = ['endDate', 'stopDate', 'periodEndDate', 'endTime', 'end', 'end_date']
const COUNT_FIELDS = ['durationDays', 'periodDays', 'days', 'duration']
const DATE_TEXT = /^(\d{4})[-/.年](\d{1,2})[-/.月](\d{1,2})日?$/
const FIRST_YEAR = 1900
const LAST_YEAR = 9999

/** Newest first. Items that cannot be read are dropped; of two that overlap, the server's later one is the duplicate. */
export function normalizeRecognizedPeriods(
  reply: unknown,
  existing: readonly DateRange[],
  limits: Limits,
): RecognizedPeriod[] {
  const candidates = findItems(reply).flatMap((item, position) => {
    const period = isObject(item) ? readPeriod(item, limits) : null
    return period ? { id: `${period.beginDate}-${period.endDate}-${position}`, ...period } : []
  })
  return newestFirst(markDuplicates(candidates, existing))
}

/** After an edit, of two periods that overlap, the lower one in the list is the duplicate. */
export function updateRecognizedPeriod<T extends RecognizedPeriod>(
  candidates: readonly T[],
  id: string,
  edit: PeriodEdit,
  existing: readonly DateRange[],
): T[] {
  const edited = candidates.map((candidate) => (candidate.id === id ? { ...candidate, ...edit } : candidate))
  return markDuplicates(newestFirst(edited), existing)
}

/** The date that a time in milliseconds or a written date names, if there is such a day. */
export function normalizeDate(value: unknown): string | null {
  const [year = NaN, month = NaN, day = NaN] = splitDate(value)
  const exists =
    year >= FIRST_YEAR && year <= LAST_YEAR && day >= 1 && day <= DateTimeUtil.getMonthDays(year, month - 1)
  return exists ? `${year}-${Utils.paddingZero(month)}-${Utils.paddingZero(day)}` : null
}

function splitDate(value: unknown): number[] {
  if (isText(value)) return DATE_TEXT.exec(value.trim())?.slice(1).map(Number) ?? []
  if (!isNumber(value)) return []
  const date = new Date(value)
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()]
}

function findItems(reply: unknown): unknown[] {
  const listIn = (holder: unknown) => isObject(holder) && (holder.periods || holder.records)
  const items = Array.isArray(reply) ? reply : listIn(reply) || (isObject(reply) && listIn(reply.data)) || []
  if (!Array.isArray(items)) throw new Error('get response error')
  return items
}

function readPeriod(item: Record<string, unknown>, { today, maxDays }: Limits): PeriodEdit | null {
  const begin = readDay(item, BEGIN_FIELDS)
  if (begin === null) return null
  const statedEnd = readDay(item, END_FIELDS) ?? begin + readCount(item) - 1
  const end = Math.min(statedEnd, today, begin + maxDays - 1)
  return begin <= end ? { beginDate: dateOf(begin), endDate: dateOf(end), days: end - begin + 1 } : null
}

function readDay(item: Record<string, unknown>, names: readonly string[]): Day | null {
  const date = names.map((name) => normalizeDate(item[name])).find(Boolean)
  return date ? dayOfDate(date) : null
}

/** Whole days; 0 when there is no usable count. */
function readCount(item: Record<string, unknown>): number {
  const count = COUNT_FIELDS.map((name) => item[name]).find(Boolean)
  return typeof count === 'object' ? 0 : Math.floor(Number(count)) || 0
}

function markDuplicates<T extends DateRange>(candidates: readonly T[], existing: readonly DateRange[]) {
  const taken = [...existing]
  return candidates.map((candidate) => {
    const duplicate = taken.some(
      (other) => candidate.beginDate <= other.endDate && other.beginDate <= candidate.endDate,
    )
    taken.push(candidate)
    return { ...candidate, duplicate }
  })
}

function newestFirst<T extends DateRange>(candidates: T[]): T[] {
  return candidates.sort((a, b) => Utils.compareStr(b.beginDate, a.beginDate))
}
