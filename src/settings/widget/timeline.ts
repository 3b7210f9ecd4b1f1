/** A member's days as the widget draws them: runs of days of one kind. */
import { DayType } from '@/domain/cycle/DayType'
import { DAYS_BEFORE_LATE_STAGE, DAYS_BEFORE_MIDDLE_STAGE, PREGNANCY_DAYS } from '@/domain/cycle/phases'
import { RecordMode } from '@/domain/members/RecordMode'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

const { addDaysStr, getCalendarDayDiff, getFormatDate } = DateTimeUtil

type CycleType = Exclude<DayType, typeof DayType.RecordOvulation | typeof DayType.PredictOvulation>

export interface WidgetPeriod {
  type: CycleType | 'pregnancyEarly' | 'pregnancyMiddle' | 'pregnancyLate' | 'noPeriod'
  start: string
  /** The last day, included. */
  end: string
  count: number
  /** Only on the first segment of a cycle: the days from its first day to the next period, negative when late. */
  startPreDays?: number
}

/** A time, or a date as "YYYY-MM-DD". */
type DayOrTime = string | number
type MarkedDay = { dayType: DayType; dateStr: string }

/** A no-period phase has no end to show, so it reaches further than any widget draws. */
const NO_PERIOD_DAYS = 1000

const toDate = (day: DayOrTime) => getFormatDate(typeof day === 'string' ? DateTimeUtil.parseDateStr(day) : day)

export function getWidgetPeriod(type: WidgetPeriod['type'], start: DayOrTime, count: number): WidgetPeriod {
  const date = toDate(start)
  return { type, start: date, end: addDaysStr(date, count - 1), count }
}

export function getWidgetModeTimeline(
  mode: RecordMode,
  start?: DayOrTime | null,
  due?: DayOrTime | null,
): WidgetPeriod[] {
  // The distance is null when the date cannot be read.
  if (!start || getCalendarDayDiff(start, start) === null) return []
  if (mode === RecordMode.NoPeriod) return [getWidgetPeriod('noPeriod', start, NO_PERIOD_DAYS)]
  if (mode !== RecordMode.Pregnancy) return []

  const [middle, late] = [DAYS_BEFORE_MIDDLE_STAGE, DAYS_BEFORE_LATE_STAGE]
  const first = toDate(start)
  const untilDue = getCalendarDayDiff(first, due) ?? 0
  // A due date that leaves no day for the last trimester cannot be right.
  const total = untilDue > late ? untilDue : PREGNANCY_DAYS
  return [
    getWidgetPeriod('pregnancyEarly', first, middle),
    getWidgetPeriod('pregnancyMiddle', addDaysStr(first, middle), late - middle),
    getWidgetPeriod('pregnancyLate', addDaysStr(first, late), total - late),
  ]
}

/** Without the days after `last`. */
export function cutAfter(last: string, timeline: readonly WidgetPeriod[]): WidgetPeriod[] {
  return timeline
    .filter(({ start }) => start <= last)
    .map((run) => (run.end <= last ? run : { ...run, end: last, count: getCalendarDayDiff(run.start, last)! + 1 }))
}

/** The current cycle, and of the next one only the period that opens it. */
export function getCycleTimeline(
  current: readonly MarkedDay[],
  next: readonly MarkedDay[],
  getPreDays: (date: string) => number,
): WidgetPeriod[] {
  const [opening] = cutIntoRuns(next)
  const isPeriod = opening?.type === DayType.Period || opening?.type === DayType.Predict
  const [first, ...rest] = [...cutIntoRuns(current), ...(isPeriod ? [opening] : [])]
  return first ? [{ ...first, startPreDays: getPreDays(first.start) }, ...rest] : []
}

function cutIntoRuns(days: readonly MarkedDay[]): WidgetPeriod[] {
  const runs: WidgetPeriod[] = []
  for (const { dayType, dateStr } of days) {
    const isOvulationDay = dayType === DayType.RecordOvulation || dayType === DayType.PredictOvulation
    const type = isOvulationDay ? DayType.Ovulation : dayType
    const run = runs.at(-1)
    if (run?.type === type) Object.assign(run, { end: dateStr, count: run.count + 1 })
    else runs.push({ type, start: dateStr, end: dateStr, count: 1 })
  }
  return runs
}

/** From the first day on which she recorded anything until today. */
export function getHealthTimeline(first: string | undefined, today: string): WidgetPeriod[] {
  const count = (getCalendarDayDiff(first, today) ?? -1) + 1
  return first && count > 0 ? [getWidgetPeriod(DayType.Normal, first, count)] : []
}
