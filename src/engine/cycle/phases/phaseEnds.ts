/** The commands that decide where a phase ends. */
import { PhaseCommandCode as Code } from '@/domain/cycle/phases'
import type { PhaseRecord } from '@/domain/records'
import type { Time } from '@/framework/dates/DateTimeUtil'

import type { CycleHistory } from '../CycleHistory'
import { atClockOf, dateOf, dayOf, startOf, type Day } from '../days'
import { getPregnancyReopenInfo } from './phaseDays'
import { accept, refuse, type PhasePlan } from './phasePlan'
import {
  findActivePhase,
  firstDayOf,
  getLatestEnd,
  getNeighbours,
  isOpen,
  isPregnancy,
  lastDayOf,
  toEndDate,
} from './phases'

export type PhaseBoundary = 'start' | 'end'

const endedCode = (phase: PhaseRecord) => (isPregnancy(phase) ? Code.Ended : Code.Recovered)

/**
 * A type that she has chosen before is kept; the defaults only fill a gap.
 */
function describeEnd(phase: PhaseRecord): PhaseRecord['extra'] {
  if (!isPregnancy(phase)) return { recoverType: phase.extra.recoverType || 'natural' }
  return { deliveryType: phase.extra.deliveryType || 'birth' }
}

/**
 * A day on or after the start of the next phase of this type is refused, but one beyond the latest
 * possible end is silently cut back to it. The answer therefore gives the day that was used, which
 * may be earlier than the one asked for.
 */
export function moveEnd(history: CycleHistory, record: PhaseRecord, day: Day): PhasePlan {
  if (day < firstDayOf(record)) return refuse(Code.EndBeforeStart, { record, endDate: startOf(day) })
  const { next } = getNeighbours(history, record)
  if (next && day >= firstDayOf(next)) return refuse(Code.AlreadyActive, { record, activeRecord: next })
  const end = Math.min(day, getLatestEnd(history, record.phaseType, firstDayOf(record), record))
  const endDate = startOf(end)
  // A moved end keeps its old clock time; a first one takes that of now.
  const endTime = atClockOf(end, record.extra.endTime || history.now)
  const extra = { ...record.extra, ...describeEnd(record), endTime }
  // This looks at the record before the change: a first end and a moved one have different codes.
  return accept(
    isOpen(record) ? endedCode(record) : Code.Updated,
    { ...record, endDate: dateOf(end), extra },
    { endDate },
  )
}

export function reopen(history: CycleHistory, record: PhaseRecord): PhasePlan {
  if (isOpen(record)) return refuse(Code.AlreadyActive, { record })
  // The active phase can be this record itself, which is no obstacle, hence the comparison below.
  const activeRecord = getNeighbours(history, record).next ?? findActivePhase(history, record.phaseType)
  if (activeRecord && activeRecord !== record) return refuse(Code.AlreadyActive, { record, activeRecord })
  const latestEnd = getLatestEnd(history, record.phaseType, firstDayOf(record), record)
  const end = isPregnancy(record) ? dayOf(getPregnancyReopenInfo(record).endDate) : latestEnd
  // A period or a pregnancy begins on the next day, so the phase cannot go on.
  if (end <= lastDayOf(record)) return refuse(Code.AlreadyActive, { record })

  const extra = { ...record.extra }
  // A leftover `endTime` or `deliveryType` would make `isUnended` and `moveStart` treat the new
  // end as recorded.
  delete extra.endTime
  delete extra.deliveryType
  delete extra.recoverType
  return accept(Code.Reopened, { ...record, endDate: toEndDate(end), extra })
}

/**
 * Sets the clock time only and leaves the dates alone. The boundary is checked although it is
 * typed, since types do not exist at run time.
 */
export function setBoundaryTime(record: PhaseRecord, boundary: PhaseBoundary, time: Time): PhasePlan {
  if (boundary !== 'start' && boundary !== 'end') return refuse(Code.BoundaryNotFound)
  if (boundary === 'end' && isOpen(record)) return refuse(Code.BoundaryNotFound, { record, boundary })
  const extra = { ...record.extra, [boundary === 'start' ? 'beginTime' : 'endTime']: time }
  return accept(Code.Updated, { ...record, extra }, { boundary })
}
