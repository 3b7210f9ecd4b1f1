import { MaxDuration, MaxPeriod, MinDuration, MinPeriod } from '@/domain/cycle/limits'
import { OvulationType } from '@/domain/cycle/prediction'
import type { MemberSetting } from '@/domain/members/MemberSetting'
import type { TextKey } from '@/texts/AppI18n'

import { getCycleLengths } from '../cycleLengths'

export type LengthKey = keyof ReturnType<typeof getCycleLengths>

/** The days that a length's wheel offers, and the one it opens on. */
export function getLengthChoice(setting: MemberSetting, key: LengthKey): { days: number[]; value: number } {
  const lengths = getCycleLengths(setting)
  const [first, last] = getRange(lengths, key)
  return {
    days: Array.from({ length: last - first + 1 }, (_, index) => first + index),
    value: Math.min(Math.max(lengths[key], first), last),
  }
}

function getRange({ periodDays, maxPeriodDays }: Record<LengthKey, number>, key: LengthKey): [number, number] {
  if (key === 'periodDays') return [MinPeriod, MaxPeriod]
  if (key !== 'maxPeriodDays') return [MinDuration, MaxDuration]
  return [Math.min(MinPeriod, periodDays, maxPeriodDays), Math.max(MaxPeriod, 2 * periodDays, maxPeriodDays)]
}

interface CycleDisplay {
  nameKey: TextKey
  setting: Pick<MemberSetting, 'ovulationType' | 'ovulationMinor'>
}

const display = (nameKey: TextKey, ovulationType: OvulationType, ovulationMinor = false): CycleDisplay => ({
  nameKey,
  setting: { ovulationType, ovulationMinor },
})

const NONE = display('setting.ovulationNone', OvulationType.None)
const LUTEAL = display('home.lutealPhase', OvulationType.Luteal)
const OVULATION_PHASE = display('setting.ovulationPeriod', OvulationType.Ovulation, true)
const FERTILE_WINDOW = display('setting.ovulationFertile', OvulationType.Ovulation)
const MINORS_PHASE = display('setting.ovulationPeriod', OvulationType.Ovulation)

/** An adult may call the days around ovulation by either name; for a minor they are never "fertile". */
export function getCycleDisplays(setting: MemberSetting): { offered: CycleDisplay[]; current: CycleDisplay } {
  const adults = setting.ovulationMinor ? OVULATION_PHASE : FERTILE_WINDOW
  const byType = { none: NONE, luteal: LUTEAL, ovulation: setting.isMinor ? MINORS_PHASE : adults }
  return {
    offered: setting.isMinor ? [NONE, MINORS_PHASE, LUTEAL] : [NONE, OVULATION_PHASE, FERTILE_WINDOW, LUTEAL],
    current: byType[setting.ovulationType],
  }
}
