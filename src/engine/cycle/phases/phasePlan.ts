import type { PhaseCommandCode } from '@/domain/cycle/phases'
import type { PhaseCommandResult, PhaseRecord } from '@/domain/records'

/** What a phase command answers, and the record it has to save. */
export interface PhasePlan {
  result: PhaseCommandResult
  phase?: PhaseRecord
  movesStart?: boolean
}

type Data = PhaseCommandResult['data']

export function refuse(code: PhaseCommandCode, data?: Data): PhasePlan {
  return { result: { ok: false, code, ...(data && { data }) } }
}

export function accept(code: PhaseCommandCode, phase: PhaseRecord, data?: Data): PhasePlan {
  return { result: { ok: true, code, data: { record: phase, ...data } }, phase }
}

/** Accepts a phase that is new, moved or deleted: other records have to make room for it, or get their days back. */
export function acceptStart(code: PhaseCommandCode, phase: PhaseRecord, data?: Data): PhasePlan {
  return { ...accept(code, phase, data), movesStart: true }
}
