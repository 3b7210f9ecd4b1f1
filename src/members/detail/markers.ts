import { PredictionMethod } from '@/domain/cycle/prediction'
import { CalendarMarker, CalendarMarkers, FertilityMarker, PeriodMarker } from '@/domain/members/markers'
import type { MemberSetting } from '@/domain/members/MemberSetting'
import { RecordMode } from '@/domain/members/RecordMode'
import type { TextKey } from '@/texts/AppI18n'

export type Markers = Pick<MemberSetting, 'calendarMarker' | 'fertilityMarker' | 'periodMarker'>

export const NO_MARKERS: Markers = {
  calendarMarker: CalendarMarker.None,
  fertilityMarker: FertilityMarker.None,
  periodMarker: PeriodMarker.None,
}

/** A stored probability that the calendar cannot show counts as off. */
export function getMarkersInEffect(setting: MemberSetting, fertilityAvailable: boolean): Markers {
  const knowsStartChance = setting.recordMode === RecordMode.Period && setting.predictionMethod === PredictionMethod.AI
  return {
    calendarMarker: setting.calendarMarker,
    fertilityMarker: fertilityAvailable ? setting.fertilityMarker : FertilityMarker.None,
    periodMarker: knowsStartChance ? setting.periodMarker : PeriodMarker.None,
  }
}

export function getMarkerNames({ calendarMarker, fertilityMarker, periodMarker }: Markers): TextKey[] {
  const counting = CalendarMarkers.find(({ type }) => type === calendarMarker && type !== CalendarMarker.None)
  const names: TextKey[] = counting ? [counting.nameKey] : []
  if (fertilityMarker === FertilityMarker.Probability) names.push('setting.pregnancyProbability')
  if (periodMarker === PeriodMarker.Probability) names.push('setting.nextPeriodProbability')
  return names.length > 0 ? names : ['setting.none']
}
