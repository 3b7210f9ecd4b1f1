/** The small number drawn on a calendar day. */
export const CalendarMarker = {
  None: 'none',
  DurationDay: 'durationDay',
  PostDay: 'postDay',
  PregnancyWeekDay: 'pregnancyWeekDay',
  PregnancyDay: 'pregnancyDay',
  NoPeriodDay: 'noPeriodDay',
} as const
export type CalendarMarker = (typeof CalendarMarker)[keyof typeof CalendarMarker]

/** Whether calendar days show the chance of conceiving. */
export const FertilityMarker = Object.freeze({ None: 'none', Probability: 'fertileProb' } as const)
export type FertilityMarker = (typeof FertilityMarker)[keyof typeof FertilityMarker]

/** Whether calendar days show the chance that the next period starts. */
export const PeriodMarker = Object.freeze({ None: 'none', Probability: 'periodProb' } as const)
export type PeriodMarker = (typeof PeriodMarker)[keyof typeof PeriodMarker]
