/*
 * Decides what the calendar may show of a day. `getRecordModeDayPolicy` maps the record mode to
 * one of three frozen, shared policies, and `getVisibleDayType` applies that policy to one day.
 * `getPhaseMarkerText` works without the mode, from the day and the chosen marker alone.
 */
import { CalendarMarker } from '../members/markers'
import { RecordMode } from '../members/RecordMode'
import { DayType } from './DayType'
import type { PhaseDayMarker } from './phases'

/** What the calendar shows in a record mode. */
export interface RecordModeDayPolicy {
  readonly showPeriodRecords: boolean
  readonly showPrediction: boolean
  readonly showPhaseRecords: boolean
}

const EVERYTHING = Object.freeze({ showPeriodRecords: true, showPrediction: true, showPhaseRecords: true })
const RECORDS_ONLY = Object.freeze({ showPeriodRecords: true, showPrediction: false, showPhaseRecords: true })
const NOTHING = Object.freeze({ showPeriodRecords: false, showPrediction: false, showPhaseRecords: false })

/**
 * An undefined mode, or one not named here, shows everything.
 */
export function getRecordModeDayPolicy(mode: RecordMode | undefined): RecordModeDayPolicy {
  if (mode === RecordMode.Health) return NOTHING
  return mode === RecordMode.Pregnancy || mode === RecordMode.NoPeriod ? RECORDS_ONLY : EVERYTHING
}

/**
 * `PredictOvulation` is not in this list, so it stays visible in a pregnancy, where `Luteal`
 * becomes `Normal`.
 */
const PREDICTED: readonly DayType[] = [DayType.Predict, DayType.Ovulation, DayType.Follicular, DayType.Luteal]

export function getVisibleDayType(mode: RecordMode | undefined, dayType: DayType): DayType {
  const { showPeriodRecords, showPrediction } = getRecordModeDayPolicy(mode)
  const isShown = showPeriodRecords && (showPrediction || !PREDICTED.includes(dayType))
  return isShown ? dayType : DayType.Normal
}

/** The day number that a calendar marker puts on a day of a phase. */
export function getPhaseMarkerText(day: PhaseDayMarker | null | undefined, marker: CalendarMarker): string | null {
  switch (marker) {
    case CalendarMarker.PregnancyWeekDay:
    case CalendarMarker.PregnancyDay:
    case CalendarMarker.NoPeriodDay:
      // The marker's value doubles as the name of the field to read. A missing day, a missing
      // number and an empty text all become null.
      return day?.[marker] || null
    default:
      return null
  }
}
