import type { PhaseType } from '@/domain/cycle/phases'
import { RecordMode } from '@/domain/members/RecordMode'
import type { PhaseRecord } from '@/domain/records'
import { isUnended } from '@/engine/cycle/phases/phaseDays'
import type { Services } from '@/framework/catalogue'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

import type { Boundary, SpanKind } from '../day-commands/boundaryLooks'
import type { DayAction } from '../day-commands/DayAction'

export interface OpButton {
  span: SpanKind
  boundary: Boundary
  key: 'active' | 'undo' | 'disable'
  /** Null on a disabled button. */
  action: DayAction | null
}

type Periods = Services['PeriodService']
type Offer = Record<Boundary, DayAction | null>

const UNDOING: readonly DayAction['kind'][] = ['cancelPeriod', 'undoPeriodEnd', 'deletePhase', 'reopenPhase']

/** The start and the end button that a day offers to the current member; none in health mode. */
export function getOpBtns({ PeriodService: periods, MemberService: members }: Services, day: number): OpButton[] {
  const { recordMode: mode } = members.getMemberSetting()
  if (mode === RecordMode.Health) return []
  const span = mode === RecordMode.Pregnancy || mode === RecordMode.NoPeriod ? mode : 'period'
  const offer = span === 'period' ? getPeriodOffer(periods, day) : getPhaseOffer(periods, span, day)

  return (['start', 'end'] as const).map((boundary) => {
    const action = members.isCurMemberWritable() ? offer[boundary] : null
    if (!action) return { span, boundary, action, key: 'disable' }
    return { span, boundary, action, key: UNDOING.includes(action.kind) ? 'undo' : 'active' }
  })
}

function getPeriodOffer(periods: Periods, day: number): Offer {
  const { cur, next } = periods.getContextPeriodsByDate(day)
  const offer: Offer = { start: null, end: null }

  if (periods.canStart(cur, day)) {
    offer.start = { kind: periods.inPreDuration(next, day) ? 'startOrMergePeriod' : 'startPeriod' }
  } else if (periods.canCancel(cur, day)) offer.start = { kind: 'cancelPeriod' }

  if (periods.canStop(cur, day)) offer.end = { kind: 'stopPeriod' }
  else if (cur && periods.canCancelStop(cur, day)) offer.end = { kind: 'undoPeriodEnd', period: cur }

  return offer
}

function getPhaseOffer(periods: Periods, phaseType: PhaseType, day: number): Offer {
  const { pre, cur, next } = periods.getPhaseContextByDate(undefined, phaseType, day)
  if (!cur) {
    return {
      start: next ? getEarlierStart(periods, next, day) : { kind: 'startPhase', phaseType },
      end: pre && periods.canMovePhaseEnd(pre, day) ? { kind: 'endPhase', phase: pre } : null,
    }
  }

  const date = DateTimeUtil.getFormatDate(day)
  const start: DayAction | null = cur.startDate === date ? { kind: 'deletePhase', phase: cur } : null
  if (cur.endDate !== date || isUnended(cur)) return { start, end: { kind: 'endPhase', phase: cur } }
  return { start, end: periods.getReopenedEnd(cur) === undefined ? null : { kind: 'reopenPhase', phase: cur } }
}

function getEarlierStart(periods: Periods, phase: PhaseRecord, day: number): DayAction {
  return { kind: periods.canMovePhaseStart(phase, day) ? 'startOrMergePhase' : 'startEarlierPhase', phase }
}
