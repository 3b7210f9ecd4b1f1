/*
 * Decides which marks the legend explains and how each looks. `getRows` picks the rows from the
 * record mode first and the ovulation type second; `getLegendEntries` then gives each row its
 * colour and icon from the theme. The order of the rows is the order on screen, and `DayIndicator`
 * uses the title keys as React keys, so no title may occur twice in one legend.
 */
import { OvulationType } from '@/domain/cycle/prediction'
import type { MemberSetting } from '@/domain/members/MemberSetting'
import { RecordMode } from '@/domain/members/RecordMode'
import { getRecordModeTheme, getRecordModeThemeValue } from '@/domain/theme/recordModeTheme'
import type { Theme } from '@/domain/theme/Theme'
import { getIconKeysForCate, type ThemeCateKey } from '@/domain/theme/themeCategories'
import type { ThemeConfig } from '@/domain/theme/ThemeConfig'
import type { ThemeIconKey } from '@/resources/pictures/IconRegistry'
import type { TextKey } from '@/texts/AppI18n'

/**
 * Each field may be missing. Without a record mode the period rows apply.
 */
export type LegendSetting = Partial<Pick<MemberSetting, 'recordMode' | 'isMinor' | 'ovulationMinor'>>

interface LegendEntry {
  titleKey: TextKey
  color: Theme | null
  iconKey: ThemeIconKey
}

/** The sign is given where the calendar's own would not be legible at this size. */
type Row = readonly [category: ThemeCateKey, title: TextKey, sign?: ThemeIconKey]

/**
 * `pregnancy.start` occurs twice on purpose of colour: the gestational week borrows the start's
 * colour and differs in title and sign.
 */
const PREGNANCY: readonly Row[] = [
  ['pregnancy.start', 'home.pregnancyStartName', '@button-start'],
  ['pregnancy.stop', 'home.pregnancyEndName', '@button-stop'],
  ['pregnancy.early', 'home.firstTrimester'],
  ['pregnancy.mid', 'home.secondTrimester'],
  ['pregnancy.late', 'home.thirdTrimester'],
  ['pregnancy.start', 'home.gestationalWeek', '@gestational-week'],
]
const NO_PERIOD: readonly Row[] = [
  ['noPeriod.start', 'home.noPeriodStart', '@cross'],
  ['noPeriod.resume', 'home.menstrualRecover', '@tick'],
  ['noPeriod.noPeriod', 'home.noPeriodPeriod'],
]
const PERIODS: readonly Row[] = [
  ['period', 'types.theme_period_short'],
  ['predictPeriod', 'types.theme_predict_period_short'],
]
const HALVES: readonly Row[] = [
  ['follicular', 'types.theme_follicular'],
  ['luteal', 'types.theme_luteal'],
]
const HEARTS: readonly Row[] = [
  ['recordOvulation', 'types.theme_record_ovulation_short'],
  ['predictOvulation', 'types.theme_predict_ovulation_short'],
]

/**
 * The three modes with fixed rows are settled first, so the ovulation type has no effect on them:
 * pregnancy with `luteal` still gives the pregnancy rows.
 */
function getRows({ recordMode, isMinor, ovulationMinor }: LegendSetting, ovulation: OvulationType): readonly Row[] {
  if (recordMode === RecordMode.Health) return []
  if (recordMode === RecordMode.Pregnancy) return PREGNANCY
  if (recordMode === RecordMode.NoPeriod) return NO_PERIOD
  if (ovulation === OvulationType.Luteal) return [...PERIODS, ...HALVES, ...HEARTS]
  // Any type other than these two, such as `none`, leaves the period and its prediction alone.
  if (ovulation !== OvulationType.Ovulation) return PERIODS
  // Either flag is enough for the wording for minors; the category, and with it colour and icon,
  // stays the same.
  const fertile = isMinor || ovulationMinor ? 'types.theme_ovulation_minor' : 'types.theme_ovulation'
  return [...PERIODS, ['ovulation', fertile], ...HEARTS]
}

export function getLegendEntries(
  theme: ThemeConfig | undefined,
  setting: LegendSetting,
  ovulation: OvulationType,
): LegendEntry[] {
  const colors = getRecordModeTheme(theme, setting.recordMode)
  // The category sets the colour even where a row brings its own sign. Rows without one take the
  // calendar's icon in the theme's shape.
  return getRows(setting, ovulation).map(([category, titleKey, sign]) => ({
    titleKey,
    color: getRecordModeThemeValue(colors, category),
    iconKey: sign ?? getIconKeysForCate(category, colors.shape),
  }))
}
