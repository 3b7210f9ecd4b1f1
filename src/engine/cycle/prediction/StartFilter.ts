import { MaxPeriod } from '@/domain/cycle/limits'

import { dateOf, startOf, type Day } from '../days'
import { clamp, sum } from '../numbers'
import type { AIPrediction } from './cycleLengthModel'

export interface AIForecast {
  readonly today: number
  /** The first day of the forecast. */
  readonly startTime: number
  /** The likeliest day for the next start. */
  readonly beginTime: number
  /** The chances of that day and its two neighbours, by date. */
  readonly probabilities: Readonly<Record<string, number>>
  /** The chance of the next recorded start on each day from `startTime` on. */
  readonly distribution: readonly number[]
  /** The chance that the expected start has already come and was not recorded. */
  readonly missingProbability: number
  /** The chance of no start within the whole forecast. */
  readonly remainingProbability: number
}

/** Everything a forecast depends on, apart from the day it is made. */
export interface ForecastInput {
  /** The day the running cycle is counted from. */
  anchor: Day
  firstGuess: Day
  model: AIPrediction
}

const FORECAST_DAYS = 541
const MAX_AGE = MaxPeriod
const MODEL_SHARE = 0.98
const LATE_TAIL_SHARE = 0.02

/**
 * For each day of a cycle, the chance of a start given that there was none before: the model's distribution moved
 * onto `centre`, plus a thin tail after it so that no delay is ever impossible. The last entry serves all later days.
 */
function buildHazards({ days, distribution, dispersion }: AIPrediction, centre: number): Float64Array {
  const lateRate = 1 / clamp(Math.ceil(1.5 * dispersion) || 3, 3, 28)
  const shifted = distribution.map((_, day) => (day === 0 ? 0 : (distribution[day - (centre - days)] ?? 0)))
  const total = sum(shifted)
  const hazards = new Float64Array(MAX_AGE + 2).fill(lateRate)
  let tail = 0
  for (let day = MAX_AGE; day >= 1; day--) {
    const share = shifted[day]! / total
    tail += share
    const stillLate = (1 - lateRate) ** Math.max(0, day - centre)
    const lateStart = day >= centre ? lateRate * stillLate : 0
    hazards[day] =
      (MODEL_SHARE * share + LATE_TAIL_SHARE * lateStart) / (MODEL_SHARE * tail + LATE_TAIL_SHARE * stillLate)
  }
  return hazards
}

/**
 * The method "ai", second half: when the next period starts. Every day that passes without a recorded start is
 * evidence, either that the period is late or that it came and she did not write it down.
 */
export class StartFilter {
  /** Days after the anchor that have been taken into account. */
  private elapsed = 0
  /** The chance that the expected start is still to come. */
  private pending = 1
  /** The chance that a start went unrecorded, by its age in days. */
  private unrecorded = new Float64Array(MAX_AGE + 1)
  private readonly firstHazards: Float64Array
  private readonly laterHazards: Float64Array
  private latest?: AIForecast

  constructor(readonly input: ForecastInput) {
    this.firstHazards = buildHazards(input.model, input.firstGuess - input.anchor)
    this.laterHazards = buildHazards(input.model, input.model.days)
  }

  /** False when the phone's date has been set back: the filter can only go forward. */
  canForecastOn(today: Day): boolean {
    return this.elapsed <= this.countElapsed(today)
  }

  forecastOn(today: Day): AIForecast {
    if (this.latest?.today === startOf(today)) return this.latest
    while (this.elapsed < this.countElapsed(today)) this.passQuietDay()
    return (this.latest = this.lookAhead(today))
  }

  private countElapsed(today: Day): number {
    return Math.max(0, today - this.input.anchor - 1)
  }

  private passQuietDay(): void {
    this.elapsed++
    const firstHazard = this.firstHazards[Math.min(this.elapsed, MAX_AGE + 1)]!
    const pending = this.pending * (1 - firstHazard)
    const aged = new Float64Array(MAX_AGE + 1)
    let started = this.pending * firstHazard
    for (let age = 0; age <= MAX_AGE; age++) {
      const hazard = this.laterHazards[age + 1]!
      started += this.unrecorded[age]! * hazard
      aged[Math.min(age + 1, MAX_AGE)]! += this.unrecorded[age]! * (1 - hazard)
    }
    // Nothing was recorded, so of the starts on this day only the unrecorded ones remain possible.
    aged[0] = started * this.input.model.missingRate

    let total = pending
    for (let age = 0; age <= MAX_AGE; age++) total += aged[age]!
    for (let age = 0; age <= MAX_AGE; age++) aged[age]! /= total
    this.pending = pending / total
    this.unrecorded = aged
  }

  /**
   * Adds the chances of a start that follow from one possible state to `distribution`. Answers the chance of no start.
   */
  private spread(distribution: Float64Array, chance: number, hazards: Float64Array, age: number): number {
    for (let day = 0; day < FORECAST_DAYS && chance > 0; day++) {
      const hazard = hazards[Math.min(age + day, MAX_AGE) + 1]!
      distribution[day]! += chance * hazard
      chance *= 1 - hazard
    }
    return chance
  }

  private lookAhead(today: Day): AIForecast {
    const chances = new Float64Array(FORECAST_DAYS)
    let remaining = this.spread(chances, this.pending, this.firstHazards, this.elapsed)
    this.unrecorded.forEach((chance, age) => (remaining += this.spread(chances, chance, this.laterHazards, age)))

    const distribution = Array.from(chances)
    const start = this.input.anchor + this.elapsed + 1
    const best = distribution.indexOf(Math.max(...distribution))
    const around = [best - 1, best, best + 1].filter((offset) => offset >= 0 && offset < FORECAST_DAYS)
    return {
      today: startOf(today),
      startTime: startOf(start),
      beginTime: startOf(start + best),
      probabilities: Object.fromEntries(around.map((offset) => [dateOf(start + offset), distribution[offset]!])),
      distribution,
      missingProbability: 1 - this.pending,
      remainingProbability: remaining,
    }
  }
}
