import type { TextKey } from '@/texts/AppI18n'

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

export interface CalendarMarkerOption {
  type: CalendarMarker
  nameKey: TextKey
}

const NO_MARKER: CalendarMarkerOption = { type: CalendarMarker.None, nameKey: 'types.calendarNone' }

/** The choices in period mode. */
export const CalendarMarkers: readonly CalendarMarkerOption[] = [
  NO_MARKER,
  { type: CalendarMarker.DurationDay, nameKey: 'types.calendarDurationDay' },
  { type: CalendarMarker.PostDay, nameKey: 'types.calendarPostDay' },
]

export const PregnancyCalendarMarkers: readonly CalendarMarkerOption[] = [
  NO_MARKER,
  { type: CalendarMarker.PregnancyWeekDay, nameKey: 'types.calendarPregnancyWeekDay' },
  { type: CalendarMarker.PregnancyDay, nameKey: 'types.calendarPregnancyDay' },
]

export const NoPeriodCalendarMarkers: readonly CalendarMarkerOption[] = [
  NO_MARKER,
  { type: CalendarMarker.NoPeriodDay, nameKey: 'types.calendarNoPeriodDay' },
]

/** Whether calendar days show the chance of conceiving. */
export const FertilityMarker = Object.freeze({ None: 'none', Probability: 'fertileProb' } as const)
export type FertilityMarker = (typeof FertilityMarker)[keyof typeof FertilityMarker]

/** Whether calendar days show the chance that the next period starts. */
export const PeriodMarker = Object.freeze({ None: 'none', Probability: 'periodProb' } as const)
export type PeriodMarker = (typeof PeriodMarker)[keyof typeof PeriodMarker]
