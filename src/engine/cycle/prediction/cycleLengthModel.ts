/** The method "ai", first half: how long her cycles are, and how often a start goes unrecorded. */
import { MaxPeriod, MinPeriod } from '@/domain/cycle/limits'

import { clamp, median, sum } from '../numbers'

export interface AIPrediction {
  readonly days: number
  /** The distribution at `days` and its two neighbours, by cycle length. */
  readonly probabilities: Readonly<Record<number, number>>
  /** The chance of each cycle length from 0 to 180. */
  readonly distribution: readonly number[]
  /** The share of period starts that go unrecorded. */
  readonly missingRate: number
  readonly sampleCount: number
  /** Recent cycles that look like several with the starts between them unrecorded. */
  readonly suspectedMissingCount: number
  /** How far her cycles lie from `days` on average. */
  readonly dispersion: number
}

/** From this many cycles on, only her own history counts. Before that, the configured length counts as this many. */
const ENOUGH_SAMPLES = 4
/** A median absolute deviation times these is one, and three, standard deviations. */
const MAD_TO_SIGMA = 1.4826
const MAD_TO_THREE_SIGMA = 4.4478
const MAX_KERNEL_WIDTH = 14
/** A regular cycle: the chance of hitting the length exactly, and of missing it by a day. */
const NARROW_KERNEL = [0.8, 0.1]

const bell = (deviations: number) => Math.exp(-0.5 * deviations ** 2)
const medianDeviation = (values: readonly number[], centre: number) => median(values.map((x) => Math.abs(x - centre)))

interface Kernel {
  /** By distance from the centre. */
  mass: number[]
  prefixSums: number[]
}

const wideKernels: Kernel[] = []

function getWideKernel(width: number): Kernel {
  if (wideKernels[width]) return wideKernels[width]
  const mass = Array.from({ length: MaxPeriod - MinPeriod + 1 }, (_, distance) => bell(distance / width))
  let total = 0
  return (wideKernels[width] = { mass, prefixSums: mass.map((value) => (total += value)) })
}

/** A mean in which outliers weigh little, pulled towards the median or, with few samples, towards the prior. */
function estimateLength(lengths: readonly number[], prior: number, cap: number) {
  const robust = lengths.length >= ENOUGH_SAMPLES
  const centre = lengths.length ? median(lengths) : prior
  const mad = lengths.length ? medianDeviation(lengths, centre) : 0
  const threshold = Math.max(7, MAD_TO_THREE_SIGMA * mad)
  const weightOf = (length: number) => {
    const distance = Math.abs(length - centre)
    return robust && distance > threshold ? Math.max(0.05, (threshold / distance) ** 2) : 1
  }
  const weight = sum(lengths.map(weightOf))
  const weightedSum = sum(lengths.map((length) => weightOf(length) * length))
  const estimate = robust
    ? (weightedSum / weight + centre) / 2
    : (weightedSum + ENOUGH_SAMPLES * prior) / (weight + ENOUGH_SAMPLES)
  const days = clamp(Math.round(estimate), MinPeriod, cap)
  const deviation = sum(lengths.map((length) => weightOf(length) * Math.abs(length - days)))
  return { days, mad, dispersion: lengths.length ? deviation / weight : 0 }
}

/** The narrow kernel and a wide one around `days`, each scaled to the lengths that a cycle can have. */
function mixKernels(days: number, wideShare: number, width: number): number[] {
  const { mass, prefixSums } = getWideKernel(width)
  const narrow = (length: number) => NARROW_KERNEL[Math.abs(length - days)] ?? 0
  const wideTotal = prefixSums[days - MinPeriod]! + prefixSums[MaxPeriod - days]! - 1
  const narrowTotal = sum(lengthsAround(days).map(narrow))
  return Array.from({ length: MaxPeriod + 1 }, (_, length) =>
    length < MinPeriod
      ? 0
      : (wideShare * mass[Math.abs(length - days)]!) / wideTotal + ((1 - wideShare) * narrow(length)) / narrowTotal,
  )
}

function lengthsAround(days: number): number[] {
  return [days - 1, days, days + 1].filter((length) => length >= MinPeriod && length <= MaxPeriod)
}

/** Counts the cycles that are a whole multiple of a steady run before them. */
function countSuspectedMissing(recent: readonly number[], cap: number): number {
  const trusted: number[] = []
  let count = 0
  for (const length of recent) {
    if (isMultipleOfSteadyRun(length, trusted.slice(-6))) count++
    else if (length <= cap) trusted.push(length)
  }
  return count
}

function isMultipleOfSteadyRun(length: number, run: readonly number[]): boolean {
  if (run.length < ENOUGH_SAMPLES) return false
  const usual = median(run)
  const tolerance = Math.max(2, 0.08 * usual)
  const cycles = Math.round(length / usual)
  const close = run.filter((earlier) => Math.abs(earlier - usual) <= tolerance).length
  const steady = close >= ENOUGH_SAMPLES && close / run.length >= 0.8
  return steady && cycles >= 2 && Math.abs(length - cycles * usual) <= tolerance
}

/** From 0 to 1: how much a cycle looks like several of the earlier ones. */
function scoreMissing(length: number, earlier: readonly number[]): number {
  if (earlier.length < ENOUGH_SAMPLES) return 0
  const usual = median(earlier)
  const sigma = Math.max(2, MAD_TO_SIGMA * medianDeviation(earlier, usual))
  const cycles = Math.round(length / usual)
  return cycles < 2 ? 0 : bell((length - cycles * usual) / (sigma * Math.sqrt(cycles))) * bell(sigma / usual)
}

function estimateMissingRate(recent: readonly number[], cap: number): number {
  const before = (index: number) => recent.slice(0, index).filter((length) => length <= cap)
  const score = sum(recent.map((length, index) => scoreMissing(length, before(index))))
  return clamp((1 + score) / (20 + recent.length), 0.02, 0.5)
}

/** `samples` are her cycle lengths, oldest first; `prior` is the length assumed without them, `cap` the longest. */
export function modelCycleLength(samples: readonly number[], prior: number, cap: number): AIPrediction {
  const isCycle = (length: number) => length >= MinPeriod
  const cycles = samples.filter(isCycle)
  const lengths = cycles.map((length) => Math.min(length, cap))
  const { days, mad, dispersion } = estimateLength(lengths, prior, cap)

  const longShare = cycles.length ? cycles.filter((length) => length > cap).length / cycles.length : 0
  const recentDeviation = Math.max(0, ...lengths.slice(-3).map((length) => Math.abs(length - days)))
  // The strongest reason for doubt decides how much the distribution widens.
  const wideShare = Math.max(
    clamp((dispersion - 1) / 4, 0, 1),
    longShare,
    lengths.length >= ENOUGH_SAMPLES ? 0 : 1 / Math.max(1, lengths.length),
    recentDeviation >= Math.max(4, MAD_TO_THREE_SIGMA * mad) ? 1 / 3 : 0,
  )
  const width = Math.max(Math.ceil(1.5 * dispersion), Math.ceil(recentDeviation / 2), longShare > 0 ? 3 : 1)
  const distribution = mixKernels(days, wideShare, Math.min(MAX_KERNEL_WIDTH, width))

  const recent = samples.slice(-12).filter(isCycle)
  return {
    days,
    probabilities: Object.fromEntries(lengthsAround(days).map((length) => [length, distribution[length]!])),
    distribution,
    missingRate: estimateMissingRate(recent, cap),
    sampleCount: lengths.length,
    suspectedMissingCount: countSuspectedMissing(recent, cap),
    dispersion,
  }
}
