/** What kind of day a day is, and so which colour it gets. The rules stand in `getDayType`. */
import { DayType } from '@/domain/cycle/DayType'
import { OvulationType } from '@/domain/cycle/prediction'
import type { PeriodRecord, PhaseRecord } from '@/domain/records'
import type { Time } from '@/framework/dates/DateTimeUtil'

import type { CycleHistory } from '../CycleHistory'
import { dayOf, startOf, type Day } from '../days'
import { getLongestCycle, getPeriodLength, LUTEAL_DAYS } from '../periods/lengths'
import { beginOf, covers, endOf } from '../periods/periods'
import { isInPhase } from '../phases/phases'
import { getCycleLength } from '../prediction/predictionStats'
import type { OvulateDay } from './ovulationDays'

/** What the rules look at; gathered once for all the days of a month or a cycle. */
export interface DayTypeInput {
  /** Recorded and predicted. */
  periods: readonly PeriodRecord[]
  phases: readonly PhaseRecord[]
  ovulations: readonly OvulateDay[]
  ovulationType: OvulationType
  today: Day
  /** The days from one period's end to the next one's start, usually and at the longest. */
  usualGap: number
  longestGap: number
}

/** The days around an ovulation that are marked with it. */
const MARKED_BEFORE = 5
const MARKED_AFTER = 4
/** The part of a usual gap that never counts as luteal. */
const SHORTEST_FOLLICULAR_DAYS = 8

/** The first rule that holds decides. */
export function getDayType(input: DayTypeInput, day: Day): DayType {
  const covering = input.periods.filter((period) => covers(period, day))
  const isPredicted = covering.some((period) => period.isPredict || day > input.today)
  if (covering.length && !isPredicted) return DayType.Period
  // In a pregnancy or a time without periods nothing else is expected.
  if (isInPhase(input, day)) return DayType.Normal
  if (isPredicted) return DayType.Predict
  if (input.ovulationType === OvulationType.Ovulation && isFertile(input, day)) return DayType.Ovulation
  if (input.ovulationType === OvulationType.Luteal) return getHalfOfCycle(input, day)
  return DayType.Normal
}

/** Near an ovulation, but not one that belongs to the cycle after the next period. */
function isFertile({ periods, ovulations }: DayTypeInput, day: Day): boolean {
  const earliest = startOf(day - MARKED_AFTER)
  const latest = startOf(day + MARKED_BEFORE)
  return ovulations.some(
    ({ time }) =>
      earliest <= time &&
      time <= latest &&
      !periods.some((period) => day < beginOf(period) && beginOf(period) <= dayOf(time)),
  )
}

/** Between two periods: follicular before the ovulation, luteal from it on. */
function getHalfOfCycle({ periods, ovulations, usualGap, longestGap }: DayTypeInput, day: Day): DayType {
  const lastEnd = Math.max(...periods.map(endOf).filter((end) => end < day))
  const nextBegin = Math.min(...periods.map(beginOf).filter((begin) => begin > day))
  const hasNext = nextBegin !== Infinity
  const after = lastEnd === -Infinity ? 0 : startOf(lastEnd)
  const until = hasNext ? startOf(nextBegin) : Infinity

  const candidates = ovulations.filter(({ time }) => after < time && time <= until).sort((a, b) => a.time - b.time)
  const chosen = candidates.find(({ isRecord }) => isRecord) ?? candidates[0]
  if (!chosen) return DayType.Normal
  const ovulation = dayOf(chosen.time)

  // When the gap is too long for one cycle, only the days near the ovulation are coloured: as many as in a usual cycle.
  const tooLong = hasNext && nextBegin - lastEnd > longestGap
  if (day < ovulation)
    return !tooLong || ovulation - day <= usualGap - LUTEAL_DAYS ? DayType.Follicular : DayType.Normal
  return hasNext && (!tooLong || day - ovulation < usualGap - SHORTEST_FOLLICULAR_DAYS)
    ? DayType.Luteal
    : DayType.Normal
}

export function gatherDayTypeInput(
  history: CycleHistory,
  periods: readonly PeriodRecord[],
  ovulations: readonly OvulateDay[],
): DayTypeInput {
  const { setting, today, phases } = history
  const usualGap = getCycleLength(history) - getPeriodLength(setting)
  const longestGap = getLongestCycle(setting) - getPeriodLength(setting)
  return { periods, phases, ovulations, ovulationType: setting.ovulationType, today, usualGap, longestGap }
}

/** The ovulation to flag on the day; none in a phase, nor when she does not want ovulation shown. */
export function findShownOvulation(input: DayTypeInput, time: Time): OvulateDay | undefined {
  const isHidden = input.ovulationType === OvulationType.None || isInPhase(input, dayOf(time))
  return isHidden ? undefined : input.ovulations.find((ovulation) => ovulation.time === time)
}
