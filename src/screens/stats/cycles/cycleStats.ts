/*
 * Turns the stored periods and phases into one chart record per period and two averages. A single
 * pass over the periods builds the records and, on the way, fills the two lists from which the
 * averages are taken at the end. A period finds its neighbours by index, so the periods must
 * arrive sorted by their first days.
 */
import type { PeriodRecord, PhaseRecord } from '@/domain/records'
import { type Day, dayOf, dayOfDate, startOf } from '@/engine/cycle/days'
import { clamp } from '@/engine/cycle/numbers'
import { getDateStr } from '@/framework/charts/dayAxis'

import { mean, roundTo } from '../averages'
import type { ChartRecord } from '../ChartRecord'
import { getPhaseSpans, hasPhaseBetween, type PhaseSpan } from './phaseSpans'

export interface CycleFacts {
  /** In the order of their first days. */
  periods: readonly PeriodRecord[]
  phases: readonly PhaseRecord[]
  /** The cycle length in use. */
  periodDays: number
  maxPeriodDays: number
  maxDurationDays: number
  now: number
}

export interface CycleRecord extends ChartRecord {
  record: PeriodRecord
}

export interface CycleStats {
  /** The average cycle; 0 until one is complete. */
  avgPeriodDays: number
  /** The average bleeding days; 0 until a period has ended. */
  avgDurationDays: number
  periodDays: number
  /** Oldest first. */
  records: CycleRecord[]
  phaseSpans: PhaseSpan[]
}

export function getCycleStats(facts: CycleFacts): CycleStats {
  const { periodDays, maxPeriodDays, maxDurationDays, now } = facts
  const today = dayOf(now)
  const phaseSpans = getPhaseSpans(facts.phases, now)
  // The day `to` is outside the stretch, so a phase that begins together with the next period
  // leaves the cycle before it complete.
  const isInterrupted = (from: Day, to: Day) => hasPhaseBetween(phaseSpans, startOf(from), startOf(to))
  // Phases that have already ended count too; one that starts after now does not.
  const hasPhaseSince = (time: number) => phaseSpans.some(({ startTime }) => time <= startTime && startTime <= now)

  const begins = facts.periods.map(({ beginDate }) => dayOfDate(beginDate))
  const endedBleedings: number[] = []
  const completeCycles: number[] = []

  const records = facts.periods.map((record, index): CycleRecord => {
    const begin = dayOfDate(record.beginDate)
    const end = dayOfDate(record.endDate)
    const previous = begins[index - 1]
    const next = begins[index + 1]

    // A period still running counts up to today, and one that begins after today gets 0.
    const bleedingDays = clamp(Math.min(end, today) - begin + 1, 0, maxDurationDays)
    // Today itself counts, hence the + 1: a cycle begun on the 12th has 4 days on the 15th.
    const cycleDays = clamp((next ?? today + 1) - begin, 0, Math.max(bleedingDays, maxPeriodDays))
    if (end <= today) endedBleedings.push(bleedingDays)
    // The average takes the length as cut above, so a long gap in the records weighs no more than
    // the limit.
    if (next !== undefined && !isInterrupted(begin, next)) completeCycles.push(cycleDays)

    const dateTime = startOf(begin)
    const hidePeriodOnTime = previous !== undefined && isInterrupted(previous, begin)
    // Above 0 is early, below 0 is late. This uses the uncut distance, not cycleDays.
    const earlyDays = previous === undefined ? 0 : previous + periodDays - begin
    return {
      recordType: 'period',
      record,
      dateTime,
      dateStr: getDateStr(dateTime),
      yearStr: ' ',
      values: [{ time: dateTime, value: cycleDays, value2: bleedingDays }],
      isCurrent: next === undefined && begin <= today && !hasPhaseSince(dateTime),
      preDays: hidePeriodOnTime ? null : earlyDays,
      hidePeriodOnTime,
    }
  })

  return {
    avgPeriodDays: roundTo(mean(completeCycles), 1),
    avgDurationDays: roundTo(mean(endedBleedings), 1),
    periodDays,
    records,
    phaseSpans,
  }
}
