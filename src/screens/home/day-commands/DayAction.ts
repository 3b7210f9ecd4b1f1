import type { PhaseType } from '@/domain/cycle/phases'
import type { PeriodRecord, PhaseRecord } from '@/domain/records'

/** What she can do on a day to the start or the end of a period or phase. */
export type DayAction =
  | { kind: 'startPeriod' | 'startOrMergePeriod' | 'cancelPeriod' | 'stopPeriod' }
  | { kind: 'undoPeriodEnd'; period: PeriodRecord }
  | { kind: 'startPhase'; phaseType: PhaseType }
  /** `phase` is the one that follows the day. */
  | { kind: 'startOrMergePhase' | 'startEarlierPhase'; phase: PhaseRecord }
  | { kind: 'deletePhase' | 'endPhase' | 'reopenPhase'; phase: PhaseRecord }
