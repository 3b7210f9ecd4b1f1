import { getPhaseMarkerText } from '@/domain/cycle/dayPolicy'
import { DayType } from '@/domain/cycle/DayType'
import { type PhaseDayMarker, PhaseType } from '@/domain/cycle/phases'
import { OvulationType, PredictionMethod } from '@/domain/cycle/prediction'
import { CalendarMarker, FertilityMarker, PeriodMarker } from '@/domain/members/markers'
import type { MemberSetting } from '@/domain/members/MemberSetting'
import { RecordMode } from '@/domain/members/RecordMode'
import type { DayMarking } from '@/screens/home'

const PREGNANCY = (
  [
    { boundary: 'start', stage: 'early', pregnancyDay: '1', pregnancyWeek: '0' },
    { boundary: null, stage: 'early', pregnancyDay: '36', pregnancyWeek: null },
    { boundary: null, stage: 'middle', pregnancyDay: '99', pregnancyWeek: '13' },
    { boundary: null, stage: 'middle', pregnancyDay: '176', pregnancyWeek: null },
    { boundary: null, stage: 'late', pregnancyDay: '260', pregnancyWeek: '28' },
    { boundary: 'end', stage: 'late', pregnancyDay: '280', pregnancyWeek: null },
  ] as const
).map((day, index): PhaseDayMarker => ({ ...day, phaseType: PhaseType.Pregnancy, pregnancyWeekDay: `${index + 1}` }))

const NO_PERIOD = (['start', null, null, null, null, 'resume'] as const).map((boundary, index): PhaseDayMarker => ({
  phaseType: PhaseType.NoPeriod,
  stage: 'active',
  boundary,
  pregnancyWeek: null,
  noPeriodDay: boundary === 'resume' ? undefined : `${index + 1}`,
}))

const BETWEEN_PERIODS: Record<OvulationType, DayType[]> = {
  ovulation: [DayType.Ovulation, DayType.Ovulation, DayType.Ovulation],
  luteal: [DayType.Follicular, DayType.Luteal, DayType.Luteal],
  none: [DayType.Normal, DayType.Normal, DayType.Normal],
}

/** The days that show the icon of the first, second and third focus slot. */
const FOCUS_DAYS = [1, 3, 4]

/** Six made-up days that between them show every mark which the member's calendar can have. */
export function getPreviewDays(setting: MemberSetting, isFertilityAvailable: boolean): DayMarking[] {
  const { recordMode, calendarMarker, ovulationType } = setting
  if (recordMode === RecordMode.Pregnancy || recordMode === RecordMode.NoPeriod) {
    return (recordMode === RecordMode.Pregnancy ? PREGNANCY : NO_PERIOD).map((phase) => ({
      dayType: DayType.Normal,
      phase,
      dayMarker: getPhaseMarkerText(phase, calendarMarker),
    }))
  }

  const hasOvulation = ovulationType !== OvulationType.None
  const showsFertility = isFertilityAvailable && setting.fertilityMarker === FertilityMarker.Probability
  const showsStartChance =
    setting.predictionMethod === PredictionMethod.AI && setting.periodMarker === PeriodMarker.Probability

  return [DayType.Period, DayType.Period, ...BETWEEN_PERIODS[ovulationType], DayType.Predict].map((dayType, index) => {
    const icon = setting.focusEvents[FOCUS_DAYS.indexOf(index)]?.iconKey
    const events = { hasEvent: !!icon, focusEventIcons: icon ? [icon] : [] }
    if (recordMode === RecordMode.Health) return { ...events, dayType: DayType.Normal }
    return {
      ...events,
      dayType,
      ovulationType,
      predictOvulation: hasOvulation && index === 2,
      recordOvulation: hasOvulation && index === 3,
      dayMarker: getDayNumber(calendarMarker, index),
      fertilityMarker: showsFertility && index === 3 ? '30%' : undefined,
      periodMarker: showsStartChance && index === 5 ? '70%' : undefined,
    }
  })
}

function getDayNumber(marker: CalendarMarker, index: number): number | null {
  if (marker === CalendarMarker.DurationDay) return index + 5
  return marker === CalendarMarker.PostDay && index >= 2 ? index - 1 : null
}
