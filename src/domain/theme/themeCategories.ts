/*
 * Lists the categories whose colours can be chosen in each mode, and picks the glyph for a
 * category. The list functions join a key and a text key with the default colour from ThemeConfig,
 * building new objects on each call. A phase's category key is its stored colour key behind a mode
 * prefix, and the same key leads getIconKeysForCate to the glyph, so a new category needs an entry
 * both in its list and in GLYPHS.
 */
import type { ThemeIconKey } from '@/resources/pictures/IconRegistry'
import type { TextKey } from '@/texts/AppI18n'

import type { Theme, ThemeShape } from './Theme'
import {
  getDefaultNoPeriodThemes,
  getDefaultPregnancyThemes,
  getDefaultThemeIcons,
  type NoPeriodColors,
  type PeriodColors,
  type PregnancyColors,
} from './ThemeConfig'

/**
 * The prefix keeps apart names that occur in more than one group: start belongs to both phases,
 * and selectedNull to all three groups.
 */
export type ThemeCateKey =
  | keyof PeriodColors
  | `pregnancy.${keyof PregnancyColors}`
  | `noPeriod.${keyof NoPeriodColors}`

/** A kind of day whose colour she can choose. */
export interface ThemeIconCate {
  key: ThemeCateKey
  nameKey: TextKey
  /** The name that does not speak of fertility. */
  minorNameKey?: TextKey
  defaultTheme: Theme
}

export function getThemeIconCates(): ThemeIconCate[] {
  const colors = getDefaultThemeIcons()
  // Taking key and default colour from the same argument keeps a category from being paired with
  // another one's colour.
  const cate = (key: keyof PeriodColors, nameKey: TextKey) => ({ key, nameKey, defaultTheme: colors[key] })
  return [
    cate('period', 'types.theme_period'),
    { ...cate('ovulation', 'types.theme_ovulation'), minorNameKey: 'types.theme_ovulation_minor' },
    cate('follicular', 'types.theme_follicular'),
    cate('luteal', 'types.theme_luteal'),
    cate('selectedNull', 'types.theme_selected_null'),
    cate('predictPeriod', 'types.theme_predict_period'),
    cate('predictOvulation', 'types.theme_predict_ovulation'),
    cate('recordOvulation', 'types.theme_record_ovulation'),
  ]
}

export function getPregnancyThemeIconCates(): ThemeIconCate[] {
  const colors = getDefaultPregnancyThemes()
  return [
    { key: 'pregnancy.start', nameKey: 'types.theme_pregnancy_start', defaultTheme: colors.start },
    { key: 'pregnancy.stop', nameKey: 'types.theme_pregnancy_stop', defaultTheme: colors.stop },
    { key: 'pregnancy.early', nameKey: 'types.theme_pregnancy_early', defaultTheme: colors.early },
    { key: 'pregnancy.mid', nameKey: 'types.theme_pregnancy_mid', defaultTheme: colors.mid },
    { key: 'pregnancy.late', nameKey: 'types.theme_pregnancy_late', defaultTheme: colors.late },
    { key: 'pregnancy.selectedNull', nameKey: 'types.theme_selected_null', defaultTheme: colors.selectedNull },
  ]
}

export function getNoPeriodThemeIconCates(): ThemeIconCate[] {
  const colors = getDefaultNoPeriodThemes()
  return [
    { key: 'noPeriod.start', nameKey: 'types.theme_noPeriod_start', defaultTheme: colors.start },
    { key: 'noPeriod.resume', nameKey: 'types.theme_noPeriod_resume', defaultTheme: colors.resume },
    { key: 'noPeriod.noPeriod', nameKey: 'types.theme_noPeriod', defaultTheme: colors.noPeriod },
    { key: 'noPeriod.selectedNull', nameKey: 'types.theme_selected_null', defaultTheme: colors.selectedNull },
  ]
}

/**
 * Filters the period list instead of building a category, so the key has no prefix and the chosen
 * colour is the one that the period mode uses too.
 */
export function getHealthThemeIconCates(): ThemeIconCate[] {
  return getThemeIconCates().filter(({ key }) => key === 'selectedNull')
}

type Glyphs = Record<ThemeShape, ThemeIconKey>

const FILLED: Glyphs = { rect: '@rect', circle: '@circle' }
const OUTLINED: Glyphs = { rect: '@rect-edge', circle: '@circle-edge' }
const SELECTED: Glyphs = { rect: '@rect-selected', circle: '@circle-selected' }
const inAnyShape = (glyph: ThemeIconKey): Glyphs => ({ rect: glyph, circle: glyph })

/**
 * The wide type lets arbitrary strings be looked up, giving undefined, while satisfies still
 * demands a glyph in both shapes for each category key. The start of a no-period phase is drawn
 * with the period-stop glyph and its resume with period-start, as the phase begins where periods
 * stop.
 */
const GLYPHS: Partial<Record<string, Partial<Record<string, ThemeIconKey>>>> = {
  period: FILLED,
  ovulation: FILLED,
  follicular: FILLED,
  luteal: FILLED,
  selectedNull: SELECTED,
  predictPeriod: OUTLINED,
  predictOvulation: inAnyShape('@heart-edge'),
  recordOvulation: inAnyShape('@heart'),
  'pregnancy.start': inAnyShape('@pregnant-start'),
  'pregnancy.stop': inAnyShape('@pregnant-stop'),
  'pregnancy.early': OUTLINED,
  'pregnancy.mid': OUTLINED,
  'pregnancy.late': OUTLINED,
  'pregnancy.selectedNull': SELECTED,
  'noPeriod.start': inAnyShape('@period-stop'),
  'noPeriod.resume': inAnyShape('@period-start'),
  'noPeriod.noPeriod': OUTLINED,
  'noPeriod.selectedNull': SELECTED,
} satisfies Record<ThemeCateKey, Glyphs>

/** The glyph with which a category's days are drawn; a filled square for an unknown category or shape. */
export function getIconKeysForCate(cateKey: string, shape: string): ThemeIconKey {
  return GLYPHS[cateKey]?.[shape] ?? FILLED.rect
}
