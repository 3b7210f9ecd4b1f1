import { PhaseType, type PhaseCommandCode } from '@/domain/cycle/phases'
import type { PeriodRecord, PhaseCommandResult, PhaseRecord } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'

import type { CycleHistory } from '../CycleHistory'
import { atClockOf, dateOf, type Day } from '../days'
import { beginOf, findPeriodOn } from '../periods/periods'
import { findPhaseOn, firstDayOf } from './phases'

/** What a phase command answers, and the records it has to save. */
export interface PhasePlan {
  result: PhaseCommandResult
  phase?: PhaseRecord
  displacedPeriod?: PeriodRecord
  displacedNoPeriod?: PhaseRecord
}

type Data = PhaseCommandResult['data']

export function refuse(code: PhaseCommandCode, data?: Data): PhasePlan {
  return { result: { ok: false, code, ...(data && { data }) } }
}

export function accept(code: PhaseCommandCode, phase: PhaseRecord, data?: Data): PhasePlan {
  return { result: { ok: true, code, data: { record: phase, ...data } }, phase }
}

/** Ends a record on the day before; one that would have no day left is deleted. */
function endBefore<T extends PeriodRecord | PhaseRecord>(record: T, firstDay: Day, day: Day, now: number): T {
  if (firstDay === day) return { ...record, status: RecordStatus.Deleted }
  return { ...record, endDate: dateOf(day - 1), extra: { ...record.extra, endTime: atClockOf(day - 1, now) } }
}

export function displacePhase(history: CycleHistory, type: PhaseType, day: Day): PhaseRecord | undefined {
  const phase = findPhaseOn(history, type, day)
  return phase && endBefore(phase, firstDayOf(phase), day, history.now)
}

/** Accepts a phase whose first day is new. A period gives way to it there, and a no-period phase to a pregnancy. */
export function acceptStart(history: CycleHistory, code: PhaseCommandCode, phase: PhaseRecord, data: Data): PhasePlan {
  const day = firstDayOf(phase)
  const period = findPeriodOn(history.periods, day)
  return {
    ...accept(code, phase, data),
    displacedPeriod: period && endBefore(period, beginOf(period), day, history.now),
    displacedNoPeriod:
      phase.phaseType === PhaseType.Pregnancy ? displacePhase(history, PhaseType.NoPeriod, day) : undefined,
  }
}
