/** The commands that decide where a phase ends. */
import { PhaseCommandCode as Code } from '@/domain/cycle/phases'
import type { PhaseRecord } from '@/domain/records'

import type { CycleHistory } from '../CycleHistory'
import { atClockOf, dateOf, dayOf, startOf, type Day } from '../days'
import { getPregnancyReopenInfo } from './phaseDays'
import { accept, refuse, type PhasePlan } from './phasePlan'
import { findActivePhase, firstDayOf, getNeighbours, isOpen, isPregnancy } from './phases'

export type PhaseBoundary = 'start' | 'end'

const endedCode = (phase: PhaseRecord) => (isPregnancy(phase) ? Code.Ended : Code.Recovered)

function describeEnd(phase: PhaseRecord): PhaseRecord['extra'] {
  if (!isPregnancy(phase)) return { recoverType: phase.extra.recoverType || 'natural' }
  return { deliveryType: phase.extra.deliveryType || 'birth' }
}

export function moveEnd(history: CycleHistory, record: PhaseRecord, end: Day): PhasePlan {
  const endDate = startOf(end)
  if (end < firstDayOf(record)) return refuse(Code.EndBeforeStart, { record, endDate })
  const { next } = getNeighbours(history, record)
  if (next && end >= firstDayOf(next)) return refuse(Code.AlreadyActive, { record, activeRecord: next })
  const endTime = atClockOf(end, record.extra.endTime || history.now)
  const extra = { ...record.extra, ...describeEnd(record), endTime }
  return accept(
    isOpen(record) ? endedCode(record) : Code.Updated,
    { ...record, endDate: dateOf(end), extra },
    { endDate },
  )
}

export function reopen(history: CycleHistory, record: PhaseRecord): PhasePlan {
  if (isOpen(record)) return refuse(Code.AlreadyActive, { record })
  const activeRecord = getNeighbours(history, record).next ?? findActivePhase(history, record.phaseType)
  if (activeRecord && activeRecord !== record) return refuse(Code.AlreadyActive, { record, activeRecord })

  const extra = { ...record.extra }
  delete extra.endTime
  delete extra.deliveryType
  delete extra.recoverType
  const endDate = isPregnancy(record) ? dateOf(dayOf(getPregnancyReopenInfo(record).endDate)) : null
  return accept(Code.Reopened, { ...record, endDate, extra })
}

export function setBoundaryTime(record: PhaseRecord, boundary: PhaseBoundary, time: number): PhasePlan {
  if (boundary !== 'start' && boundary !== 'end') return refuse(Code.BoundaryNotFound)
  if (boundary === 'end' && isOpen(record)) return refuse(Code.BoundaryNotFound, { record, boundary })
  const extra = { ...record.extra, [boundary === 'start' ? 'beginTime' : 'endTime']: time }
  return accept(Code.Updated, { ...record, extra }, { boundary })
}
