import { DAYS_BEFORE_LATE_STAGE, DAYS_BEFORE_MIDDLE_STAGE, PREGNANCY_DAYS } from '@/domain/cycle/phases'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { Utils } from '@/framework/util/Utils'

import type { NotifyEventType } from '../catalogue/NotifyCatalog'

const LUTEAL_DAYS = 14
const OVULATION_HORIZON_DAYS = 200

/** The starts of the first and the last day, both included. */
export type DayRange = readonly [first: number, last: number]

interface Period {
  beginDate: string
  endDate?: string | null
}

/** What the engine knows of one member, as far as reminders are anchored to it. */
export interface CycleFacts {
  /** The latest recorded periods and the predicted ones, as `mergePeriods` joins them. */
  periods: readonly Period[]
  predicted: readonly Period[]
  ovulationDays: readonly { time: number; isRecord?: boolean; isPredict?: boolean }[]
  cycleDays: number
  longestCycleDays: number
  durationDays: number
  pregnancyStart: number | null
  dueDate: number | null
}

/** One cycle, from the day after a period to the day before the next. */
interface Gap {
  first: number
  ovulation: number
  last: number
}

/** Always a day start, also when leaving a day that begins at 01:00. */
export function shiftDay(day: number, days: number): number {
  return DateTimeUtil.getTodayTime(DateTimeUtil.addDays(day, days))
}

/** One period for each begin date, in order; a prediction takes the place of the record that begins on its day. */
export function mergePeriods<P extends Period>(recorded: readonly P[], predicted: readonly P[]): P[] {
  const byBeginDate = new Map([...recorded, ...predicted].map((period) => [period.beginDate, period]))
  return [...byBeginDate.values()].sort((a, b) => Utils.compareStr(a.beginDate, b.beginDate))
}

/** The spans of a range event, in time order. */
export function getIntervalRanges(eventType: NotifyEventType, facts: CycleFacts): DayRange[] {
  // Recorded periods count too: a reminder can be due days after the phase that her period has just ended.
  const perCycle = (rangeOf: (gap: Gap) => DayRange) =>
    facts.periods.map((_, index) => rangeOf(gapBefore(index, facts))).filter(([first, last]) => first <= last)
  const aroundOvulation = (daysAfter: number) =>
    perCycle(({ first, ovulation, last }) => [
      Math.max(first, shiftDay(ovulation, -5)),
      Math.min(last, shiftDay(ovulation, daysAfter)),
    ])
  const inPregnancy = (from: number, until?: number): DayRange[] => {
    const [start, due] = pregnancyRange(facts) ?? []
    return start && due ? [[shiftDay(start, from), until ? shiftDay(start, until - 1) : due]] : []
  }

  switch (eventType) {
    case 'menstruation':
      return facts.periods.map((period) => periodRange(period, facts.durationDays))
    case 'ovulation':
      return aroundOvulation(4)
    case 'fertile':
      return aroundOvulation(0)
    case 'follicular':
      return perCycle(({ first, ovulation }) => [first, shiftDay(ovulation, -1)])
    case 'luteal':
      return perCycle(({ ovulation, last }) => [ovulation, last])
    case 'earlyPregnancy':
      return inPregnancy(0, DAYS_BEFORE_MIDDLE_STAGE)
    case 'midPregnancy':
      return inPregnancy(DAYS_BEFORE_MIDDLE_STAGE, DAYS_BEFORE_LATE_STAGE)
    case 'latePregnancy':
      return inPregnancy(DAYS_BEFORE_LATE_STAGE)
    default:
      return []
  }
}

/** The days of a single-day event, as far as they can be foreseen. */
export function getEventDates(eventType: NotifyEventType, facts: CycleFacts, now: number): number[] {
  if (eventType === 'dueDate') return pregnancyRange(facts)?.slice(1) ?? []
  if (eventType !== 'predictOvulation') return []
  const horizon = DateTimeUtil.addDays(now, OVULATION_HORIZON_DAYS)
  return facts.predicted
    .map(({ beginDate }) => shiftDay(DateTimeUtil.parseDateStr(beginDate), -LUTEAL_DAYS))
    .filter((day) => day <= horizon)
}

function pregnancyRange({ pregnancyStart, dueDate }: CycleFacts): DayRange | undefined {
  if (!pregnancyStart) return undefined
  return [pregnancyStart, dueDate ?? shiftDay(pregnancyStart, PREGNANCY_DAYS)]
}

function periodRange({ beginDate, endDate }: Period, durationDays: number): DayRange {
  const first = DateTimeUtil.parseDateStr(beginDate)
  return [first, endDate ? DateTimeUtil.parseDateStr(endDate) : shiftDay(first, durationDays - 1)]
}

function gapBefore(index: number, facts: CycleFacts): Gap {
  const { periods, ovulationDays, cycleDays, longestCycleDays, durationDays } = facts
  const { beginDate } = periods[index]!
  const last = periods[index - 1]
  // After a pregnancy, or a long time without records, the cycle did not begin with the period before.
  const isOneCycle = last && DateTimeUtil.getCalendarDayDiff(last.beginDate, beginDate)! <= longestCycleDays
  const previous = isOneCycle ? last : { beginDate: DateTimeUtil.addDaysStr(beginDate, -cycleDays) }
  const [, previousEnd] = periodRange(previous, durationDays)
  const begin = DateTimeUtil.parseDateStr(beginDate)

  const candidates = ovulationDays.filter(({ time }) => time > previousEnd && time < begin)
  const known = candidates.find(({ isRecord }) => isRecord) ?? candidates.find(({ isPredict }) => isPredict)
  return {
    first: shiftDay(previousEnd, 1),
    ovulation: known?.time ?? shiftDay(begin, -LUTEAL_DAYS),
    last: shiftDay(begin, -1),
  }
}
