/** The rows of the fertility page: cycle by cycle, each day's chance beside what she logged. */
import { PhaseType } from '@/domain/cycle/phases'
import { EventType } from '@/domain/events/EventType'
import type { EventValue } from '@/domain/records'
import type { Time } from '@/framework/dates/DateTimeUtil'

import type { EventLookup } from '../CycleHistory'
import { dateOf, daysOf, isWithin, startOf, type Day, type DaySpan } from '../days'
import { LUTEAL_DAYS } from '../periods/lengths'
import { beginOf } from '../periods/periods'
import { firstDayOf, isInPhase, isOpen, listPhases } from '../phases/phases'
import { getCycleLength } from '../prediction/predictionStats'
import { getConceptionChances } from './conception'
import { layCycleOver, type FertilityContext } from './FertilityContext'

export interface FertilityDay {
  time: Time
  dateStr: string
  /** Null where nothing can be said: in a phase, or in a cycle without an ovulation. */
  probability: number | null
  sexValues: readonly EventValue[]
}

export interface FertilityCycle {
  key: string
  startTime: number
  endTime: number
  ovulateTimes: number[]
  isRecordedOvulation: boolean
  /** It begins with a predicted period; absent when it begins with no period at all. */
  isPredict?: boolean
  /** Its end is an estimate, and perhaps its start too. */
  isInferred: boolean
  days: FertilityDay[]
}

type CycleRange = DaySpan & Pick<FertilityCycle, 'key' | 'isPredict' | 'isInferred'>

const overlap = (a: DaySpan, b: DaySpan) => a.start <= b.end && b.start <= a.end

/** One range for each period's cycle that touches the days asked for, newest first. A phase cuts a cycle short. */
function listPeriodRanges({ history, span, periods, longestCycle }: FertilityContext): CycleRange[] {
  const phaseStarts = history.phases.map(firstDayOf)
  const ranges = periods.map((period, index): CycleRange => {
    const following = periods[index + 1]
    const start = beginOf(period)
    const nextStart = Math.min(
      following ? beginOf(following) : start + getCycleLength(history),
      period.isPredict ? Infinity : start + longestCycle,
      ...phaseStarts.filter((day) => day > start),
    )
    return {
      key: period.isPredict ? `predict_${period.beginDate}` : period.recordKey || period.beginDate,
      start,
      end: nextStart - 1,
      isPredict: Boolean(period.isPredict),
      isInferred: Boolean(following?.isPredict),
    }
  })
  return ranges.filter((range) => overlap(range, span) && !isInPhase(history, range.start)).reverse()
}

/** Estimated cycles, for the ovulations that lie in no recorded range. */
function listInferredRanges(context: FertilityContext, recordedRanges: readonly CycleRange[]): CycleRange[] {
  const { history, span, periods, ovulations, recordedOvulations, cycleLength, longestCycle } = context
  const recordedBegins = history.periods.map(beginOf)
  const firstPredicted = periods.find((period) => period.isPredict)
  const knownStarts = firstPredicted ? [...recordedBegins, beginOf(firstPredicted)] : recordedBegins

  // An open no-period phase stops all prediction. The end of the cycle is then counted from the ovulation.
  const isCutOff = (day: Day) =>
    recordedOvulations.includes(day) &&
    listPhases(history, PhaseType.NoPeriod).some((phase) => isOpen(phase) && firstDayOf(phase) > day)
  const cycles = ovulations
    .filter((day) => !recordedRanges.some((range) => isWithin(day, range)))
    .flatMap((day) => {
      const nextStart = knownStarts.find((start) => start > day) ?? (isCutOff(day) ? day + LUTEAL_DAYS : undefined)
      return nextStart === undefined ? [] : layCycleOver(day, nextStart, cycleLength)
    })
  if (firstPredicted && beginOf(firstPredicted) - Math.max(...recordedBegins) > longestCycle) {
    cycles.push({ start: beginOf(firstPredicted) - cycleLength, end: beginOf(firstPredicted) - 1 })
  }

  const ranges = cycles
    .filter((cycle) => overlap(cycle, span) && ovulations.some((day) => isWithin(day, cycle)))
    .map((cycle) => ({ ...cycle, key: `inferred_${dateOf(cycle.start)}_${dateOf(cycle.end)}`, isInferred: true }))
  return [...new Map(ranges.map((range) => [range.key, range])).values()]
}

function fillRows(context: FertilityContext, findEvents: EventLookup, ranges: readonly CycleRange[]): FertilityCycle[] {
  if (!ranges.length) return []
  const { history, segments, ovulations, recordedOvulations } = context
  const whole = { start: Math.min(...ranges.map(({ start }) => start)), end: Math.max(...ranges.map(({ end }) => end)) }
  const chances = getConceptionChances(context, whole)
  const sexEvents = findEvents(whole).filter((event) => event.eventType === EventType.Sex)
  const sexByDate = new Map(sexEvents.map((event) => [event.eventDate, event.detail.values]))
  const ovulatory = segments.filter((cycle) => cycle.ovulations.length && overlap(cycle, whole))

  const describeDay = (day: Day): FertilityDay => {
    const dateStr = dateOf(day)
    const isKnown = !isInPhase(history, day) && ovulatory.some((cycle) => isWithin(day, cycle))
    const probability = chances.get(day) ?? (isKnown ? 0 : null)
    return { time: startOf(day), dateStr, probability, sexValues: sexByDate.get(dateStr) ?? [] }
  }
  return ranges.map(({ start, end, ...identity }) => {
    const own = ovulations.filter((day) => isWithin(day, { start, end }))
    return {
      ...identity,
      startTime: startOf(start),
      endTime: startOf(end),
      ovulateTimes: own.map(startOf),
      isRecordedOvulation: own.some((day) => recordedOvulations.includes(day)),
      days: daysOf({ start, end }).map(describeDay),
    }
  })
}

/** The cycles of recorded periods and the inferred ones between them, newest first. */
export function listPastCycles(context: FertilityContext, findEvents: EventLookup): FertilityCycle[] {
  const recorded = listPeriodRanges(context).filter((range) => !range.isPredict)
  const ranges = [...recorded, ...listInferredRanges(context, recorded)].sort(
    (a, b) => b.start - a.start || Number(a.isInferred) - Number(b.isInferred) || b.end - a.end,
  )
  return fillRows(context, findEvents, ranges)
}
