/** What the colour and the shape page offer in each record mode. */
import { OvulationType } from '@/domain/cycle/prediction'
import type { MemberSetting } from '@/domain/members/MemberSetting'
import { RecordMode } from '@/domain/members/RecordMode'
import { getRecordModeTheme } from '@/domain/theme/recordModeTheme'
import type { Theme, ThemeShape } from '@/domain/theme/Theme'
import {
  getHealthThemeIconCates,
  getIconKeysForCate,
  getNoPeriodThemeIconCates,
  getPregnancyThemeIconCates,
  getThemeIconCates,
  type ThemeCateKey,
  type ThemeIconCate,
} from '@/domain/theme/themeCategories'
import type { ThemeConfig } from '@/domain/theme/ThemeConfig'

import type { Sample } from '../parts/SampleDay'

const SHOWN_ONLY_WITH: Partial<Record<ThemeCateKey, OvulationType[]>> = {
  ovulation: [OvulationType.Ovulation],
  follicular: [OvulationType.Luteal],
  luteal: [OvulationType.Luteal],
  predictOvulation: [OvulationType.Ovulation, OvulationType.Luteal],
  recordOvulation: [OvulationType.Ovulation, OvulationType.Luteal],
}

/** The kinds of day that the member's calendar shows, each under the name it has for her. */
export function getColorCategories({
  recordMode,
  ovulationType,
  isMinor,
  ovulationMinor,
}: MemberSetting): ThemeIconCate[] {
  if (recordMode === RecordMode.Pregnancy) return getPregnancyThemeIconCates()
  if (recordMode === RecordMode.NoPeriod) return getNoPeriodThemeIconCates()
  if (recordMode === RecordMode.Health) return getHealthThemeIconCates()
  return getThemeIconCates()
    .filter(({ key }) => SHOWN_ONLY_WITH[key]?.includes(ovulationType) ?? true)
    .map((cate) => ({ ...cate, nameKey: ((isMinor || ovulationMinor) && cate.minorNameKey) || cate.nameKey }))
}

/** A category that is marked by a sign shows it inside the shape's outline. */
export function getCategorySample(key: ThemeCateKey, shape: ThemeShape, color: Theme | null, number?: number): Sample {
  const glyph = getIconKeysForCate(key, shape)
  return glyph.startsWith(`@${shape}`)
    ? { color, frame: glyph, number }
    : { color, frame: `@${shape}-edge`, sign: glyph }
}

export interface ShapeSample extends Sample {
  hasEvent?: boolean
  heart?: Theme
}

export function getShapeSamples(theme: ThemeConfig, mode: RecordMode, shape: ThemeShape): ShapeSample[] {
  const colors = getRecordModeTheme(theme, mode)
  const sample = (key: ThemeCateKey, color: Theme | null, number?: number) =>
    getCategorySample(key, shape, color, number)
  switch (mode) {
    case RecordMode.Pregnancy:
      return [
        sample('pregnancy.start', colors.start),
        sample('pregnancy.early', colors.early, 2),
        sample('pregnancy.mid', colors.middle, 3),
        sample('pregnancy.late', colors.late, 4),
        sample('pregnancy.stop', colors.end),
        sample('pregnancy.selectedNull', colors.selected, 5),
      ]
    case RecordMode.NoPeriod:
      return [
        sample('noPeriod.start', colors.start),
        ...[2, 3, 4].map((number) => sample('noPeriod.noPeriod', colors.active, number)),
        sample('noPeriod.resume', colors.end),
        sample('noPeriod.selectedNull', colors.selected, 5),
      ]
    case RecordMode.Health:
      return [sample('selectedNull', colors.selected, 1)]
    default:
      return [
        sample('period', colors.period, 1),
        { ...sample('period', colors.period, 2), hasEvent: true },
        sample('ovulation', colors.ovulation, 3),
        { ...sample('ovulation', colors.ovulation, 4), hasEvent: true, heart: colors.predictOvulation },
        sample('selectedNull', colors.selected, 5),
        sample('predictPeriod', colors.predict, 6),
        sample('predictPeriod', colors.predict, 7),
      ]
  }
}
