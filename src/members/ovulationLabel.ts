import { OvulationType } from '@/domain/cycle/prediction'
import type { MemberSetting } from '@/domain/members/MemberSetting'
import type { TextKey } from '@/texts/AppI18n'

/** What the calendar marks between a member's periods, in a word. */
export function getOvulationLabel({ ovulationType, isMinor, ovulationMinor }: MemberSetting): TextKey {
  if (ovulationType === OvulationType.Luteal) return 'setting.ovulationFollicular'
  if (ovulationType !== OvulationType.Ovulation) return 'setting.ovulationNone'
  return isMinor || ovulationMinor ? 'setting.ovulationPeriodShort' : 'setting.ovulationFertile'
}
