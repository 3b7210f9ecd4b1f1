/** The texts that the calendar can show beside a date, and which of them a member's setting has chosen. */
import { PredictionMethod } from '@/domain/cycle/prediction'
import {
  CalendarMarker,
  FertilityMarker,
  NoPeriodCalendarMarkers,
  PeriodMarker,
  PregnancyCalendarMarkers,
} from '@/domain/members/markers'
import type { MemberSetting } from '@/domain/members/MemberSetting'
import { RecordMode } from '@/domain/members/RecordMode'
import { Theme } from '@/domain/theme/Theme'
import type { TextKey } from '@/texts/AppI18n'

import type { Sample } from '../parts/SampleDay'

export interface MarkerOption {
  nameKey: TextKey
  /** Each chance is a switch of its own. Of the day numbers, only one can be chosen. */
  isChance: boolean
  isOn: boolean
  day: Sample
  /** What would stand beside the day. */
  text?: string
  /** What a tap saves. */
  change: Partial<MemberSetting>
}

const PERIOD_MARKERS = [
  { type: CalendarMarker.None, nameKey: 'setting.dateNumberNone' },
  { type: CalendarMarker.DurationDay, nameKey: 'setting.dateNumberDurationDay' },
  { type: CalendarMarker.PostDay, nameKey: 'setting.dateNumberPostDay' },
] as const

const SAMPLE_TEXTS: Partial<Record<CalendarMarker, string>> = {
  durationDay: '10',
  postDay: '15',
  pregnancyWeekDay: '3',
  pregnancyDay: '15',
  noPeriodDay: '30',
}

export function getMarkerOptions(setting: MemberSetting, isFertilityAvailable: boolean): MarkerOption[] {
  const numbers = (markers: readonly { type: CalendarMarker; nameKey: TextKey }[]) =>
    markers.map(({ type, nameKey }, index): MarkerOption => ({
      nameKey,
      isChance: false,
      isOn: setting.calendarMarker === type,
      day: { color: Theme.Red, frame: '@rect', number: index + 1 },
      text: SAMPLE_TEXTS[type],
      change: { calendarMarker: type },
    }))

  if (setting.recordMode === RecordMode.Health) return []
  if (setting.recordMode === RecordMode.Pregnancy) return numbers(PregnancyCalendarMarkers)
  if (setting.recordMode === RecordMode.NoPeriod) return numbers(NoPeriodCalendarMarkers)
  return [...numbers(PERIOD_MARKERS), ...(isFertilityAvailable ? [fertilityChance(setting)] : []), startChance(setting)]
}

function fertilityChance({ fertilityMarker }: MemberSetting): MarkerOption {
  const isOn = fertilityMarker === FertilityMarker.Probability
  return {
    nameKey: 'setting.pregnancyProbability',
    isChance: true,
    isOn,
    day: { color: Theme.Yellow, frame: '@rect', number: 1 },
    text: '30',
    change: { fertilityMarker: isOn ? FertilityMarker.None : FertilityMarker.Probability },
  }
}

function startChance({ periodMarker, predictionMethod }: MemberSetting): MarkerOption {
  const isOn = predictionMethod === PredictionMethod.AI && periodMarker === PeriodMarker.Probability
  return {
    nameKey: 'setting.nextPeriodProbability',
    isChance: true,
    isOn,
    day: { color: Theme.Pink, frame: '@rect-edge', number: 1 },
    text: '30',
    // Sets the method too. A marker that is on already, under another method, would be no change and not set it.
    change: isOn
      ? { periodMarker: PeriodMarker.None }
      : { periodMarker: PeriodMarker.Probability, predictionMethod: PredictionMethod.AI },
  }
}
