/** The marks of the month calendar. */
import { DayType } from '@/domain/cycle/DayType'
import type { FocusEvent } from '@/domain/members/MemberSetting'
import type { DayEventRecord, PeriodRecord } from '@/domain/records'
import { DateTimeUtil, type Time } from '@/framework/dates/DateTimeUtil'

import type { CycleHistory, EventLookup } from '../CycleHistory'
import { dateOf, daysOf, monthOf, startOf, type DaySpan } from '../days'
import { getLongestCycle } from '../periods/lengths'
import { beginOf } from '../periods/periods'
import { listWithPredicted } from '../prediction/predictPeriods'
import { findShownOvulation, gatherDayTypeInput, getDayType } from './dayType'
import { getOvulateDays } from './ovulationDays'

export interface MarkedDay {
  dayType: DayType
  hasEvent: boolean
  /** The start of the day. */
  time: Time
  focusEventIcons: string[]
  /** A recorded period begins on this day. */
  periodStart: boolean
  recordOvulation?: true
  predictOvulation?: true
}

/** By date; a day with nothing to show is absent. */
export type MarkedDates = Record<string, MarkedDay>

/** No month is shorter, so steps of this length miss none. */
const MONTH_STEP_DAYS = 28

/** The periods that begin inside the window, and the nearest one on either side. */
export function selectAround(periods: readonly PeriodRecord[], { start, end }: DaySpan): PeriodRecord[] {
  return [
    ...periods.filter((period) => beginOf(period) <= start).slice(-1),
    ...periods.filter((period) => start < beginOf(period) && beginOf(period) < end),
    ...periods.filter((period) => beginOf(period) >= end).slice(0, 1),
  ]
}

/** Answers the icons of a day's events. An icon for the whole event type is preferred to one for a single value. */
function createIconPicker(
  focusEvents: readonly (FocusEvent | null)[],
): (events: readonly DayEventRecord[]) => string[] {
  const icons = new Map<string, string>()
  for (const { eventType, value, iconKey } of focusEvents.filter((slot) => slot !== null)) {
    if (eventType && iconKey)
      icons.set(value === undefined || value === null ? `${eventType}` : `${eventType}:${value}`, iconKey)
  }
  const findIcon = ({ eventType, detail }: DayEventRecord) =>
    icons.get(`${eventType}`) ?? detail.values?.map(({ value }) => icons.get(`${eventType}:${value}`)).find(Boolean)
  return (events) => (icons.size ? [...new Set(events.flatMap((event) => findIcon(event) ?? []))] : [])
}

function groupByDate(events: readonly DayEventRecord[]): Map<string, DayEventRecord[]> {
  const byDate = new Map<string, DayEventRecord[]>()
  for (const event of events) byDate.set(event.eventDate, [...(byDate.get(event.eventDate) ?? []), event])
  return byDate
}

/** Covers the month of `time` and one longest cycle on either side of it. */
export function getMonthMarks(history: CycleHistory, findEvents: EventLookup, time: Time): MarkedDates {
  const month = monthOf(time)
  const margin = getLongestCycle(history.setting)
  const window = { start: month.start - margin, end: month.end + margin }
  const periods = selectAround(listWithPredicted(history), window)
  const input = gatherDayTypeInput(history, periods, getOvulateDays(history, periods))
  const eventsByDate = groupByDate(findEvents(window))
  const pickIcons = createIconPicker(history.setting.focusEvents)

  const marks: MarkedDates = {}
  for (const day of daysOf(window)) {
    const date = dateOf(day)
    const dayStart = startOf(day)
    const dayType = getDayType(input, day)
    const events = eventsByDate.get(date) ?? []
    const ovulation = findShownOvulation(input, dayStart)
    if (dayType === DayType.Normal && !events.length && !ovulation) continue
    marks[date] = {
      dayType,
      hasEvent: events.length > 0,
      time: dayStart,
      focusEventIcons: pickIcons(events),
      periodStart: dayType === DayType.Period && periods.some((period) => !period.isPredict && beginOf(period) === day),
      ...(ovulation?.isRecord && { recordOvulation: true }),
      ...(ovulation?.isPredict && { predictOvulation: true }),
    }
  }
  return marks
}

/**
 * The marks of every month from one time to another. Where the windows of two months overlap, the later month's count.
 */
export function getSpanMarks(history: CycleHistory, findEvents: EventLookup, from: Time, to: Time): MarkedDates {
  const months = new Set<number>()
  let step = from
  for (; step < to; step = DateTimeUtil.addDays(step, MONTH_STEP_DAYS)) months.add(DateTimeUtil.getMonthFirstTime(step))
  months.add(DateTimeUtil.getMonthFirstTime(step))

  const marks: MarkedDates = {}
  for (const month of months) Object.assign(marks, getMonthMarks(history, findEvents, month))
  return marks
}
