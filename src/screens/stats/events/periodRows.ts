import type { PeriodRecord } from '@/domain/records'
import { type Day, dayOf, dayOfDate, type DaySpan, distinctAscending, startOf } from '@/engine/cycle/days'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

/** One cycle as a row of the heat map. */
export interface PeriodRow {
  beginTime: number
  /** The cycle's last millisecond. */
  endTime: number
  /** "07.05" for 5 July. */
  beginStr: string
  endStr: string
  days: number
}

interface CycleLengths {
  periodDays: number
  maxPeriodDays: number
}

const getRowDate = (day: Day) => DateTimeUtil.getFormatDate(startOf(day), false, true, true, '.')

/** The cycles that reach into the window, newest first. The running one has its usual length, or all days up to today. */
export function getPeriodRows(
  periods: readonly PeriodRecord[],
  { periodDays, maxPeriodDays }: CycleLengths,
  window: DaySpan,
  today: Day,
): PeriodRow[] {
  const begins = distinctAscending(periods.map(({ beginDate }) => dayOfDate(beginDate)))
  return begins
    .map((begin, index) => {
      const next = begins[index + 1]
      const days = Math.min((next ?? today + 1) - begin, maxPeriodDays)
      return { begin, days: next === undefined ? Math.max(days, periodDays) : days }
    })
    .filter(({ begin, days }) => begin + days > window.start && begin <= window.end)
    .reverse()
    .map(({ begin, days }) => ({
      beginTime: startOf(begin),
      endTime: startOf(begin + days) - 1,
      beginStr: getRowDate(begin),
      endStr: getRowDate(begin + days - 1),
      days,
    }))
}

/** The window with all days of its rows: its first cycle may have begun in December, and its last may end in January. */
export function widenToRows(window: DaySpan, rows: readonly PeriodRow[]): DaySpan {
  return {
    start: Math.min(window.start, ...rows.map(({ beginTime }) => dayOf(beginTime))),
    end: Math.max(window.end, ...rows.map(({ endTime }) => dayOf(endTime))),
  }
}
