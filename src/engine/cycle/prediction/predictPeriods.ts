import { PredictionMethod } from '@/domain/cycle/prediction'
import type { PeriodRecord, PhaseRecord } from '@/domain/records'

import type { CycleHistory } from '../CycleHistory'
import { dayOf, type Day } from '../days'
import { LUTEAL_DAYS } from '../periods/lengths'
import { beginOf, buildPeriod, getUsualEnd } from '../periods/periods'
import { firstDayOf, isInPhase, isOpen, isPregnancy, lastDayOf, listPhases, phaseCovers } from '../phases/phases'
import { getCycleLength, getCycleModel } from './predictionStats'

/** How far ahead the calendar looks. */
const CALENDAR_PERIODS = 20
/** Earlier than any day. */
const NEVER = -Infinity

/** A start, with the day that it is counted from. */
interface Expectation {
  anchor: Day
  start: Day
  probabilities?: Record<string, number>
}

/** Periods return on the day after a no-period phase, and one cycle after a pregnancy. */
function expectAfter(phase: PhaseRecord, cycleLength: number): Expectation {
  return { anchor: lastDayOf(phase), start: lastDayOf(phase) + (isPregnancy(phase) ? cycleLength : 1) }
}

/**
 * Counts from whatever came last: a period, an ovulation, or the end of a phase that had begun by `until`. None while a
 * phase is open.
 */
function expectFirstStart(history: CycleHistory, lastBegin: Day, cycleLength: number, until: Day) {
  const ovulation = Math.max(...history.loggedOvulations.filter((day) => day > lastBegin && !isInPhase(history, day)))
  let expected: Expectation =
    ovulation > lastBegin
      ? { anchor: ovulation, start: ovulation + LUTEAL_DAYS }
      : { anchor: lastBegin, start: lastBegin + cycleLength }

  for (const phase of listPhases(history)) {
    if (firstDayOf(phase) > Math.max(expected.start, until)) continue
    if (isOpen(phase)) return undefined
    if (lastDayOf(phase) >= expected.anchor) expected = expectAfter(phase, cycleLength)
  }
  return expected.anchor === NEVER ? undefined : expected
}

function refineByForecast(history: CycleHistory, { anchor, start }: Expectation): Expectation {
  const input = { anchor, firstGuess: start, model: getCycleModel(history) }
  const { beginTime, probabilities } = history.forecasts.getForecast(history.memberKey, input, history.today)
  return { anchor, start: dayOf(beginTime), probabilities }
}

/**
 * The next `count` periods, or fewer when an open phase is in the way. With a count of 0, the one start that was
 * expected before her last period came. An overdue start stays in the past unless `clamped`.
 */
export function predictPeriods(history: CycleHistory, count: number, clamped = true): PeriodRecord[] {
  const { periods, setting, today } = history
  const last = periods.at(count === 0 ? -2 : -1)
  const cycleLength = getCycleLength(history)
  const until = count === 0 && last ? beginOf(periods.at(-1)!) - 1 : today
  let expected = expectFirstStart(history, last ? beginOf(last) : NEVER, cycleLength, until)
  if (!expected) return []

  if (clamped && last && setting.predictionMethod === PredictionMethod.AI)
    expected = refineByForecast(history, expected)
  else if (clamped) expected = { ...expected, start: Math.max(expected.start, today) }

  const phases = listPhases(history)
  const predicted: PeriodRecord[] = []
  while (predicted.length < (count || 1)) {
    for (const phase of phases) {
      if (!phaseCovers(phase, expected.start)) continue
      if (isOpen(phase)) return predicted
      const moved = expectAfter(phase, cycleLength)
      expected = expected.probabilities ? refineByForecast(history, moved) : moved
    }
    const { start, probabilities }: Expectation = expected
    predicted.push({
      ...buildPeriod(history, { start, end: getUsualEnd(start, setting) }),
      isPredict: true,
      ...(probabilities && { startProbabilities: probabilities }),
    })
    expected = { anchor: start, start: start + cycleLength }
  }
  return predicted
}

/** Her recorded periods, followed by as many predicted ones as the calendar shows. */
export function listWithPredicted(history: CycleHistory): PeriodRecord[] {
  return [...history.periods, ...predictPeriods(history, CALENDAR_PERIODS)]
}
