/** For the calendar and the ring: fits the engine's marks to what her record mode shows. */
import { getPhaseMarkerText, getRecordModeDayPolicy, getVisibleDayType } from '@/domain/cycle/dayPolicy'
import { DayType } from '@/domain/cycle/DayType'
import { PhaseType } from '@/domain/cycle/phases'
import type { MemberSetting } from '@/domain/members/MemberSetting'
import { RecordMode } from '@/domain/members/RecordMode'
import type { Services } from '@/framework/catalogue'

import type { DayMarking, DayMarkings } from './DayMarking'

/** The marking without what the mode does not show. */
export function seenInMode(marking: DayMarking, recordMode: RecordMode): DayMarking {
  const { showPeriodRecords, showPrediction } = getRecordModeDayPolicy(recordMode)
  return {
    ...marking,
    recordMode,
    dayType: getVisibleDayType(recordMode, marking.dayType ?? DayType.Normal),
    recordOvulation: showPeriodRecords && !!marking.recordOvulation,
    predictOvulation: showPrediction && !!marking.predictOvulation,
  }
}

/** The `phases` of the current member's days, including `to`. In the mode of a phase, also its `dayMarker`. */
export function readPhaseMarkings(
  periods: Services['PeriodService'],
  { recordMode, calendarMarker }: MemberSetting,
  from: number,
  to: number,
): DayMarkings {
  if (!getRecordModeDayPolicy(recordMode).showPhaseRecords) return {}
  const pregnancy = periods.getPhaseDays(undefined, PhaseType.Pregnancy, from, to)
  const noPeriod = periods.getPhaseDays(undefined, PhaseType.NoPeriod, from, to)
  const isPhaseMode = recordMode === RecordMode.Pregnancy || recordMode === RecordMode.NoPeriod

  const markings: DayMarkings = {}
  for (const date of Object.keys({ ...pregnancy, ...noPeriod })) {
    const phases = { pregnancy: pregnancy[date] ?? null, noPeriod: noPeriod[date] ?? null }
    markings[date] = isPhaseMode
      ? { phases, dayMarker: getPhaseMarkerText(phases[recordMode], calendarMarker) }
      : { phases }
  }
  return markings
}
