/** The marks of one cycle, for the circle and the widget. */
import { DayType } from '@/domain/cycle/DayType'
import { OvulationType } from '@/domain/cycle/prediction'
import { EventType } from '@/domain/events/EventType'
import { RecordMode } from '@/domain/members/RecordMode'
import type { DayEventRecord, PeriodRecord } from '@/domain/records'
import { DateTimeUtil, type Time } from '@/framework/dates/DateTimeUtil'

import type { CycleHistory, EventLookup } from '../CycleHistory'
import { dateOf, dayOf, daysOf, isWithin, monthOf, startOf, type Day, type DaySpan } from '../days'
import { LUTEAL_DAYS } from '../periods/lengths'
import { beginOf } from '../periods/periods'
import { isInPhase } from '../phases/phases'
import { getCycleLength } from '../prediction/predictionStats'
import { predictPeriods } from '../prediction/predictPeriods'
import { findShownOvulation, gatherDayTypeInput, getDayType } from './dayType'
import { getOvulateDays, type OvulateDay } from './ovulationDays'

/** The optional fields, here and below, are absent in the health mode, which has months in place of cycles. */
export interface CycleDay {
  hasEvent: boolean
  dayType: DayType
  dateStr: string
  time: Time
  date: Date
  periodStart?: boolean
  recordOvulation?: boolean
  /** Unlike in the month calendar, false on a day that is also recorded. */
  predictOvulation?: boolean
}

export interface PeriodMarkedDates {
  days: CycleDay[]
  /** Inside the cycle and outside any phase, ascending. */
  ovulateDays?: OvulateDay[]
  /** The latest recorded ovulation; 0 for none. */
  recordOvulateTime: number
  /** 0 for none. */
  predictOvulateTime: number
  /** The periods that open and close the cycle, where there are any. */
  period?: PeriodRecord
  nextPeriod?: PeriodRecord
}

function listPlainDays(span: DaySpan, events: readonly DayEventRecord[]): CycleDay[] {
  const eventDates = new Set(events.map((event) => event.eventDate))
  return daysOf(span).map((day) => {
    const dateStr = dateOf(day)
    const time = startOf(day)
    return { hasEvent: eventDates.has(dateStr), dayType: DayType.Normal, dateStr, time, date: new Date(time) }
  })
}

function getMonthGrid({ now }: CycleHistory, findEvents: EventLookup, offset: number): PeriodMarkedDates {
  const month = monthOf(DateTimeUtil.addMonths(now, offset))
  const events = findEvents(month).filter((event) => event.eventType !== EventType.Ovulation)
  return { days: listPlainDays(month, events), recordOvulateTime: 0, predictOvulateTime: 0 }
}

/**
 * The periods around today. The second one opens the current cycle. If a start is predicted for today, that is the one.
 */
function listNearbyPeriods(history: CycleHistory): (PeriodRecord | undefined)[] {
  const predicted = predictPeriods(history, 3)
  const nearby = [history.periods.at(-2), history.periods.at(-1), ...predicted]
  return predicted[0] && beginOf(predicted[0]) === history.today ? nearby.slice(1) : nearby
}

function getCycleSpan(
  history: CycleHistory,
  offset: number,
  period?: PeriodRecord,
  nextPeriod?: PeriodRecord,
): DaySpan {
  const length = getCycleLength(history)
  const nextBegin = nextPeriod && beginOf(nextPeriod)
  const guessedStart: Day = nextBegin === undefined ? history.today + offset * length : nextBegin - length
  const start = period ? beginOf(period) : guessedStart
  return { start, end: (nextBegin ?? start + length) - 1 }
}

/** `offset` counts cycles from the current one. */
export function getCycleMarks(history: CycleHistory, findEvents: EventLookup, offset: number): PeriodMarkedDates {
  if (history.setting.recordMode === RecordMode.Health) return getMonthGrid(history, findEvents, offset)

  const nearby = listNearbyPeriods(history)
  const period = nearby[1 + offset]
  const nextPeriod = nearby[2 + offset]
  const cycle = getCycleSpan(history, offset, period, nextPeriod)
  const periods = nearby.filter((candidate) => candidate !== undefined)
  const input = gatherDayTypeInput(history, periods, getOvulateDays(history, periods))

  const days = listPlainDays(cycle, findEvents(cycle)).map((plain, index): CycleDay => {
    const dayType = getDayType(input, cycle.start + index)
    const ovulation = findShownOvulation(input, plain.time)
    return {
      ...plain,
      dayType,
      periodStart: index === 0 && dayType === DayType.Period && period !== undefined && !period.isPredict,
      recordOvulation: Boolean(ovulation?.isRecord),
      predictOvulation: Boolean(ovulation?.isPredict && !ovulation.isRecord),
    }
  })

  const ovulateDays = (input.ovulationType === OvulationType.None ? [] : input.ovulations)
    .filter(({ time }) => isWithin(dayOf(time), cycle) && !isInPhase(history, dayOf(time)))
    .sort((a, b) => a.time - b.time)
  const expectedTime = nextPeriod && startOf(beginOf(nextPeriod) - LUTEAL_DAYS)
  return {
    days,
    ovulateDays,
    recordOvulateTime: ovulateDays.filter(({ isRecord }) => isRecord).at(-1)?.time ?? 0,
    predictOvulateTime: ovulateDays.find(({ isPredict, time }) => isPredict && time === expectedTime)?.time ?? 0,
    period,
    nextPeriod,
  }
}
