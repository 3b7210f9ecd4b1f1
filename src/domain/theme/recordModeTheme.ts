/*
 * Turns the stored theme into the colours of one record mode, and writes a single changed colour
 * back into a copy of it. Three sets of names meet here: the stored keys, the category keys with
 * their mode prefix, and the fields of RecordModeTheme. Reading renames stored keys to fields,
 * getRecordModeThemeValue goes from a category to its field, and updateRecordModeTheme goes back
 * to the stored key, so a renamed colour has to be followed through each mapping.
 */
import { oneOf } from '@/framework/util/shapes'

import { RecordMode } from '../members/RecordMode'
import { Theme, ThemeShape } from './Theme'
import type { ThemeCateKey } from './themeCategories'
import {
  getDefaultNoPeriodThemes,
  getDefaultPregnancyThemes,
  getDefaultThemeIcons,
  type ThemeConfig,
} from './ThemeConfig'

/** The colours in which one record mode draws its calendar. Those of a phase are null outside its own mode. */
export interface RecordModeTheme {
  shape: ThemeShape
  selected: Theme
  period: Theme
  predict: Theme
  ovulation: Theme
  follicular: Theme
  luteal: Theme
  predictOvulation: Theme
  recordOvulation: Theme
  start: Theme | null
  end: Theme | null
  /** The days of a no-period phase. */
  active: Theme | null
  early: Theme | null
  middle: Theme | null
  late: Theme | null
}

const isTheme = oneOf(Theme)

type ColorField = Exclude<keyof RecordModeTheme, 'shape'>

/** A colour that only a later version knows counts as not chosen. */
function withDefaults<Colors extends object>(defaults: Colors, chosen: Partial<Colors> | undefined): Colors {
  // Filtering has to come before the spread, or a key with an unusable value would overwrite its
  // default.
  return { ...defaults, ...Object.fromEntries(Object.entries(chosen ?? {}).filter(([, color]) => isTheme(color))) }
}

export function getRecordModeTheme(
  theme: ThemeConfig | null | undefined,
  mode: RecordMode | undefined,
): RecordModeTheme {
  const { selectedNull, predictPeriod, ...days } = withDefaults(getDefaultThemeIcons(), theme?.icons)
  const periodTheme: RecordModeTheme = {
    ...days,
    shape: theme?.shape || ThemeShape.Rect,
    selected: selectedNull,
    predict: predictPeriod,
    start: null,
    end: null,
    active: null,
    early: null,
    middle: null,
    late: null,
  }
  if (mode === RecordMode.Pregnancy) {
    // The phase's colours are laid over the period theme: period, predict and the like still come
    // from icons, while selected is replaced by the phase's own.
    const colors = withDefaults(getDefaultPregnancyThemes(), theme?.modeIcons?.pregnancy)
    const { selectedNull: selected, start, stop: end, early, mid: middle, late } = colors
    return { ...periodTheme, selected, start, end, early, middle, late }
  }
  if (mode === RecordMode.NoPeriod) {
    const colors = withDefaults(getDefaultNoPeriodThemes(), theme?.modeIcons?.noPeriod)
    const { selectedNull: selected, start, resume: end, noPeriod: active } = colors
    return { ...periodTheme, selected, start, end, active }
  }
  return periodTheme
}

/**
 * Three categories share the field selected, and start and end serve two phases, so for those the
 * mode theme has to be built for the category's own mode.
 */
const FIELD_OF_CATE = {
  period: 'period',
  ovulation: 'ovulation',
  follicular: 'follicular',
  luteal: 'luteal',
  selectedNull: 'selected',
  predictPeriod: 'predict',
  predictOvulation: 'predictOvulation',
  recordOvulation: 'recordOvulation',
  'pregnancy.start': 'start',
  'pregnancy.stop': 'end',
  'pregnancy.early': 'early',
  'pregnancy.mid': 'middle',
  'pregnancy.late': 'late',
  'pregnancy.selectedNull': 'selected',
  'noPeriod.start': 'start',
  'noPeriod.resume': 'end',
  'noPeriod.noPeriod': 'active',
  'noPeriod.selectedNull': 'selected',
} as const satisfies Record<ThemeCateKey, ColorField>

export function getRecordModeThemeValue(modeTheme: RecordModeTheme, cateKey: ThemeCateKey): Theme | null {
  return modeTheme[FIELD_OF_CATE[cateKey]]
}

/**
 * Without a dot lastIndexOf gives -1, so the slice starts at 0 and the key stays whole;
 * pregnancy.stop becomes stop.
 */
const withoutMode = (key: string) => key.slice(key.lastIndexOf('.') + 1)

/**
 * Field names are looked up first: end becomes stop in a pregnancy and resume otherwise. A
 * category key such as pregnancy.mid is not in the table and just loses its prefix, giving mid.
 */
function getStorageKey(mode: RecordMode, field: string): string {
  const renamed: Partial<Record<string, string>> = {
    end: mode === RecordMode.Pregnancy ? 'stop' : 'resume',
    middle: 'mid',
    active: 'noPeriod',
    selected: 'selectedNull',
    predict: 'predictPeriod',
  }
  return renamed[field] ?? withoutMode(field)
}

/** A copy with one colour changed. `field` is a field of the mode theme, a category key or the stored key itself. */
export function updateRecordModeTheme(theme: ThemeConfig, mode: RecordMode, field: string, color: Theme): ThemeConfig {
  const change = { [getStorageKey(mode, field)]: color }
  if (mode === RecordMode.Pregnancy || mode === RecordMode.NoPeriod) {
    return { ...theme, modeIcons: { ...theme.modeIcons, [mode]: { ...theme.modeIcons?.[mode], ...change } } }
  }
  // Health mode lands here too, so a colour chosen there also changes the period mode.
  return { ...theme, icons: { ...theme.icons, ...change } }
}
