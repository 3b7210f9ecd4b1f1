import type { PeriodService } from '@/engine/cycle/PeriodService'

import { type CycleFacts, mergePeriods } from './anchors'

/** How many coming cycles are reminded of. */
const PREDICTED_CYCLES = 6

export function readCycleFacts(engine: PeriodService, memberKey: string): CycleFacts {
  const predicted = engine.getPredictPeriods(PREDICTED_CYCLES, memberKey)
  const periods = mergePeriods(engine.getPeriods(memberKey).at(-1), predicted)
  return {
    periods,
    predicted,
    ovulationDays: engine.getOvulateDays(periods, memberKey),
    cycleDays: engine.getPeriodDays(memberKey),
    durationDays: engine.getDurationDays(memberKey),
    pregnancyStart: engine.getPregnancyStartDate(memberKey),
    dueDate: engine.getPregnancyDueDate(memberKey),
  }
}
