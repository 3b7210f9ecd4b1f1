import type { PhaseRecord } from '@/domain/records'
import { dayOf } from '@/engine/cycle/days'
import type { PeriodService } from '@/engine/cycle/PeriodService'
import { getDueDate, isUnended } from '@/engine/cycle/phases/phaseDays'
import { hasEnded } from '@/engine/cycle/phases/phases'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

import { type CycleFacts, mergePeriods } from './anchors'

/** How many coming cycles are reminded of. */
const PREDICTED_CYCLES = 6
/** A reminder comes at most so many days after what it refers to. */
const LONGEST_WAIT_DAYS = 10

export function readCycleFacts(engine: PeriodService, memberKey: string): CycleFacts {
  const predicted = engine.getPredictPeriods(PREDICTED_CYCLES, memberKey)
  const periods = mergePeriods(getLatestPeriods(engine, memberKey), predicted)
  const pregnancy = findPregnancy(engine, memberKey)
  return {
    periods,
    predicted,
    ovulationDays: engine.getOvulateDays(periods, memberKey),
    cycleDays: engine.getPeriodDays(memberKey),
    longestCycleDays: engine.getMaxPeriodDays(memberKey),
    durationDays: engine.getDurationDays(memberKey),
    pregnancyStart: pregnancy && DateTimeUtil.parseDateStr(pregnancy.startDate),
    dueDate: pregnancy && getDueDate(pregnancy),
  }
}

/** The periods for which a reminder can still be due, and the one before them, which tells where their cycle began. */
function getLatestPeriods(engine: PeriodService, memberKey: string) {
  const periods = engine.getPeriods(memberKey)
  const earliestEnd = DateTimeUtil.getFormatDate(DateTimeUtil.addDays(Date.now(), -LONGEST_WAIT_DAYS))
  const dueCount = periods.filter(({ endDate }) => endDate >= earliestEnd).length
  return periods.slice(-1 - dueCount)
}

/** The pregnancy that she has not ended. After its planned end, reminders for after the due date can still ring. */
function findPregnancy(engine: PeriodService, memberKey: string): PhaseRecord | null {
  const active = engine.getActivePhaseRecord(memberKey, 'pregnancy')
  // On the last day of an ended pregnancy the calendar still shows it, but a reminder of the next stage would hurt.
  if (active) return hasEnded(active, dayOf(Date.now())) ? null : active

  const last = engine.getPhaseRecords(memberKey, 'pregnancy').at(-1)
  return last && isUnended(last) ? last : null
}
