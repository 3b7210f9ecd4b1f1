/** A stretch of time without periods. */
export const PhaseType = Object.freeze({ Pregnancy: 'pregnancy', NoPeriod: 'noPeriod' } as const)
export type PhaseType = (typeof PhaseType)[keyof typeof PhaseType]

export const PregnancyStage = { Early: 'early', Middle: 'middle', Late: 'late' } as const
export type PregnancyStage = (typeof PregnancyStage)[keyof typeof PregnancyStage]

export const PREGNANCY_EARLY_MAX_WEEKS = 12
export const PREGNANCY_MIDDLE_MAX_WEEKS = 27
/** The days of a pregnancy before its middle and its late stage. */
export const DAYS_BEFORE_MIDDLE_STAGE = (PREGNANCY_EARLY_MAX_WEEKS + 1) * 7
export const DAYS_BEFORE_LATE_STAGE = (PREGNANCY_MIDDLE_MAX_WEEKS + 1) * 7
/** From the first day of a pregnancy to its due date. */
export const PREGNANCY_DAYS = 280

/** The stage after so many completed weeks. */
export function getPregnancyStage(week: number): PregnancyStage {
  if (week <= PREGNANCY_EARLY_MAX_WEEKS) return PregnancyStage.Early
  return week <= PREGNANCY_MIDDLE_MAX_WEEKS ? PregnancyStage.Middle : PregnancyStage.Late
}

/** What the first day of a pregnancy was worked out from; "lmp" is the last menstrual period. */
export const PregnancyStartSource = { Explicit: 'explicit', DueDate: 'dueDate', Lmp: 'lmp' } as const
export type PregnancyStartSource = (typeof PregnancyStartSource)[keyof typeof PregnancyStartSource]

/** All dates are times in milliseconds. */
export interface PregnancyStartInfo {
  startDate: number
  startSource?: PregnancyStartSource
  dueDate?: number
  lmpDate?: number
}

export const PhaseCommandCode = Object.freeze({
  NotWritable: 'notWritable',
  Started: 'started',
  AlreadyActive: 'alreadyActive',
  Ended: 'ended',
  Recovered: 'recovered',
  Reopened: 'reopened',
  RecordNotFound: 'recordNotFound',
  BoundaryNotFound: 'boundaryNotFound',
  EndBeforeStart: 'endBeforeStart',
  Updated: 'updated',
  Deleted: 'deleted',
} as const)
export type PhaseCommandCode = (typeof PhaseCommandCode)[keyof typeof PhaseCommandCode]

/** How one day of a phase is drawn. The day numbers are ready-made texts. */
export interface PhaseDayMarker {
  phaseType: PhaseType
  /** "active" throughout a no-period phase. */
  stage: PregnancyStage | 'active'
  /** A pregnancy closes with "end", a no-period phase with "resume". */
  boundary: 'start' | 'end' | 'resume' | null
  /** Only on the first day of each week of a pregnancy. */
  pregnancyWeek: string | null
  pregnancyDay?: string
  pregnancyWeekDay?: string
  noPeriodDay?: string
}
