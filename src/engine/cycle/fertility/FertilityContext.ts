import { DefaultPeriodDays, MaxPeriod, MinPeriod } from '@/domain/cycle/limits'
import { EventType } from '@/domain/events/EventType'
import type { MemberSetting } from '@/domain/members/MemberSetting'
import type { PeriodRecord } from '@/domain/records'

import { getShownOvulations, type CycleHistory } from '../CycleHistory'
import { dayOf, distinctAscending, isWithin, type Day, type DaySpan } from '../days'
import { getOvulateDays } from '../marks/ovulationDays'
import { clamp, positiveOr } from '../numbers'
import { getLongestCycle, LUTEAL_DAYS } from '../periods/lengths'
import { beginOf } from '../periods/periods'
import { isInPhase } from '../phases/phases'
import { listWithPredicted } from '../prediction/predictPeriods'

/** The days that lead up to one period, with the ovulations that count in them. */
interface Segment extends DaySpan {
  ovulations: Day[]
}

/** Where her ovulations lie, as far as is known or expected. */
export interface FertilityContext {
  history: CycleHistory
  /** The days asked for. */
  span: DaySpan
  /** The configured length. It is assumed for every cycle that no period marks out. */
  cycleLength: number
  longestCycle: number
  /** The recorded ones, then the predicted ones. */
  periods: PeriodRecord[]
  recordedOvulations: Day[]
  segments: Segment[]
  /** Of all segments, ascending. */
  ovulations: Day[]
}

export function isFertilityAvailable({ isMinor, closedEvents }: MemberSetting): boolean {
  return !isMinor && !closedEvents.includes(EventType.Sex)
}

/** Lays cycles of one length end to end from a known start, and answers the one that contains the day. */
export function layCycleOver(day: Day, knownStart: Day, cycleLength: number): DaySpan {
  const start = knownStart - Math.ceil((knownStart - day) / cycleLength) * cycleLength
  return { start, end: start + cycleLength - 1 }
}

/** None when she has no recorded period, or fertility is not shown for her. */
export function buildFertilityContext(history: CycleHistory, span: DaySpan): FertilityContext | undefined {
  const { setting } = history
  const [firstPeriod] = history.periods
  if (!firstPeriod || !isFertilityAvailable(setting) || !(span.start <= span.end)) return undefined

  const cycleLength = clamp(Math.round(positiveOr(setting.periodDays, DefaultPeriodDays)), MinPeriod, MaxPeriod)
  const longestCycle = Math.round(positiveOr(getLongestCycle(setting), 2 * cycleLength))
  const periods = listWithPredicted(history).filter(
    (period, index, all) => period.isPredict || period.beginDate !== all[index - 1]?.beginDate,
  )

  const known = getOvulateDays(history, periods)
  const predictedOvulations = new Set(known.filter(({ isPredict }) => isPredict).map(({ time }) => dayOf(time)))
  const nearby = { start: span.start + 1 - cycleLength, end: span.end + cycleLength + 5 }
  const recordedOvulations = distinctAscending([
    ...known.filter(({ isRecord }) => isRecord).map(({ time }) => dayOf(time)),
    ...getShownOvulations(history).filter((day) => isWithin(day, nearby)),
  ]).filter((day) => !isInPhase(history, day))

  const cycles = periods.map((period, index): Segment => {
    const previous = periods[index - 1]
    const days = { start: previous ? beginOf(previous) : beginOf(period) - cycleLength, end: beginOf(period) - 1 }
    const recorded = recordedOvulations.filter((day) => isWithin(day, days))
    const expected = beginOf(period) - LUTEAL_DAYS
    const counts = predictedOvulations.has(expected) && isWithin(expected, days) && !isInPhase(history, expected)
    return { ...days, ovulations: recorded.length || !counts ? recorded : [expected] }
  })
  const strays = recordedOvulations
    .filter((day) => !cycles.some((cycle) => isWithin(day, cycle)))
    .map((day): Segment => ({ ...layCycleOver(day, beginOf(firstPeriod), cycleLength), ovulations: [day] }))

  const segments = [...cycles, ...strays]
  const ovulations = distinctAscending(segments.flatMap((segment) => segment.ovulations))
  return { history, span, cycleLength, longestCycle, periods, recordedOvulations, segments, ovulations }
}
