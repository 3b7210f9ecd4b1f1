import type { PeriodRecord } from '@/domain/records'
import type { Time } from '@/framework/dates/DateTimeUtil'

import { getShownOvulations, type CycleHistory } from '../CycleHistory'
import { isWithin, startOf } from '../days'
import { LUTEAL_DAYS } from '../periods/lengths'
import { beginOf, endOf } from '../periods/periods'
import { isInPhase } from '../phases/phases'
import { getCycleLength } from '../prediction/predictionStats'

/** A day can be both recorded and predicted. */
export interface OvulateDay {
  /** The start of the day. */
  time: Time
  isRecord?: true
  isPredict?: true
}

/**
 * For each period, the ovulations of the cycle that leads up to it: the recorded ones, then the predicted one. An
 * ovulation recorded on a period's first day belongs to both cycles, and is listed twice.
 */
export function getOvulateDays(history: CycleHistory, periods: readonly PeriodRecord[]): OvulateDay[] {
  if (!periods.length) return []
  const range = {
    start: Math.min(...periods.map(beginOf)) - getCycleLength(history),
    end: Math.max(...periods.map(endOf)),
  }
  const logged = getShownOvulations(history).filter((day) => isWithin(day, range))

  return periods.flatMap((period, index): OvulateDay[] => {
    const previous = periods[index - 1]
    const cycle = { start: previous ? beginOf(previous) : -Infinity, end: beginOf(period) }
    const recorded = logged.filter((day) => isWithin(day, cycle))
    const ovulations = recorded.map((day): OvulateDay => ({ time: startOf(day), isRecord: true }))

    const predicted = beginOf(period) - LUTEAL_DAYS
    if ((previous && predicted <= endOf(previous)) || isInPhase(history, predicted)) return ovulations
    const confirmed = ovulations[recorded.indexOf(predicted)]
    if (confirmed) confirmed.isPredict = true
    else ovulations.push({ time: startOf(predicted), isPredict: true })
    return ovulations
  })
}
