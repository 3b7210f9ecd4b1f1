/** The cycle length that each prediction method gives. */
import { DefaultPeriodDays, MaxPeriod, MinPeriod } from '@/domain/cycle/limits'
import { PredictionMethod } from '@/domain/cycle/prediction'

import type { CycleHistory } from '../CycleHistory'
import { distinctAscending, type DaySpan } from '../days'
import { clamp, positiveOr, sum } from '../numbers'
import { getConfiguredCycleLength, getLongestCycle } from '../periods/lengths'
import { beginOf } from '../periods/periods'
import { firstDayOf, lastDayOf } from '../phases/phases'
import type { AIPrediction } from './cycleLengthModel'

/** The fields of the model are there under the method "ai" only. */
export interface PredictionStats extends Partial<Omit<AIPrediction, 'probabilities'>> {
  days: number
  mean: number
  /** The most frequent length. */
  mode: number
  method: PredictionMethod
  sampleCount: number
  probabilities: AIPrediction['probabilities'] | null
}

const lengthOf = ({ start, end }: DaySpan) => end - start + 1

function listFinishedCycles({ periods }: CycleHistory): DaySpan[] {
  const begins = distinctAscending(periods.map(beginOf))
  return begins.slice(1).map((nextBegin, index) => ({ start: begins[index]!, end: nextBegin - 1 }))
}

function getLimits({ setting }: CycleHistory) {
  const configured = positiveOr(setting.periodDays, DefaultPeriodDays)
  const sampleCap = Math.max(MinPeriod, Math.round(positiveOr(getLongestCycle(setting), 2 * configured)))
  const cap = Math.min(MaxPeriod, sampleCap)
  return { configured, sampleCap, cap, bounded: (days: number) => clamp(Math.round(days), MinPeriod, cap) }
}

/** Among equally frequent lengths, the one she had last. */
function findMostFrequent(samples: readonly number[]): number | undefined {
  const counts = new Map<number, number>()
  let best: { length: number; count: number } | undefined
  for (const length of samples) {
    const count = (counts.get(length) ?? 0) + 1
    counts.set(length, count)
    if (!best || count >= best.count) best = { length, count }
  }
  return best?.length
}

/**
 * The model gets long cycles uncut, because it looks for unrecorded starts in them. Cycles with a phase are left out.
 */
export function getCycleModel(history: CycleHistory): AIPrediction {
  const { configured, cap, bounded } = getLimits(history)
  const isInterrupted = ({ start, end }: DaySpan) =>
    history.phases.some((phase) => firstDayOf(phase) <= end && lastDayOf(phase) >= start)
  const samples = listFinishedCycles(history).filter((cycle) => !isInterrupted(cycle))
  return history.forecasts.getModel(samples.map(lengthOf), bounded(configured), cap)
}

export function getPredictionStats(history: CycleHistory, method = history.setting.predictionMethod): PredictionStats {
  const { configured, sampleCap, bounded } = getLimits(history)
  const samples = listFinishedCycles(history).map((cycle) => Math.min(lengthOf(cycle), sampleCap))
  const mean = samples.length ? sum(samples) / samples.length : configured
  const mode = findMostFrequent(samples) ?? configured
  const stats = { mean, mode, method, sampleCount: samples.length, probabilities: null }
  switch (method) {
    case PredictionMethod.AI:
      return { ...stats, ...getCycleModel(history) }
    case PredictionMethod.MostFrequent:
      return { ...stats, days: bounded(mode) }
    case PredictionMethod.Average:
      return { ...stats, days: bounded(mean) }
    default:
      return { ...stats, days: configured }
  }
}

/** The cycle length in use. */
export function getCycleLength(history: CycleHistory): number {
  const { setting } = history
  const isConfigured = setting.predictionMethod === PredictionMethod.Configured
  return isConfigured ? getConfiguredCycleLength(setting) : getPredictionStats(history).days
}
