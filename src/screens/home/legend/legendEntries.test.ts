/*
 * Checks the legend in two parts: which titles appear, in what order, for each mode and ovulation
 * type, and which colour and icon each entry gets from a theme. Titles are compared in English, so
 * a changed translation fails here too.
 */
import { expect, test } from 'vitest'

import type { OvulationType } from '@/domain/cycle/prediction'
import type { ThemeConfig } from '@/domain/theme/ThemeConfig'
import { getFixedT } from '@/texts/AppI18n'

import { getLegendEntries, type LegendSetting } from './legendEntries'

const t = getFixedT('en')

// An empty setting behaves as the period mode. Health expects an empty string because joining no
// entries gives one.
test.each<[LegendSetting, OvulationType, string]>([
  [{}, 'none', 'Period, Pred. Period'],
  [{}, 'ovulation', 'Period, Pred. Period, Fertile, Ovulation, Pred. Ov.'],
  [{ isMinor: true }, 'ovulation', 'Period, Pred. Period, Ov. Phase, Ovulation, Pred. Ov.'],
  [{}, 'luteal', 'Period, Pred. Period, Follicular, Luteal, Ovulation, Pred. Ov.'],
  [{ recordMode: 'pregnancy' }, 'luteal', 'Preg Start, Preg End, 1st Tri, 2nd Tri, 3rd Tri, Gest. Wk'],
  [{ recordMode: 'noPeriod' }, 'luteal', 'Period Stops, Period Resumes, No Period'],
  [{ recordMode: 'health' }, 'luteal', ''],
])('the legend of %j with ovulation "%s"', (setting, ovulation, titles) => {
  const entries = getLegendEntries(undefined, setting, ovulation)
  expect(entries.map(({ titleKey }) => t(titleKey)).join(', ')).toBe(titles)
})

// The theme sets a colour for `resume` alone, so the other two marks show the default blue. The
// last entry has no sign of its own, so its icon follows the circle shape.
test('the marks have her colours and her shape', () => {
  const theme: ThemeConfig = {
    homeIcon: 'cat',
    shape: 'circle',
    icons: {},
    modeIcons: { noPeriod: { resume: 'pink' } },
  }
  const entries = getLegendEntries(theme, { recordMode: 'noPeriod' }, 'none')
  expect(entries.map(({ color, iconKey }) => `${color} ${iconKey}`)).toEqual([
    'blue @cross',
    'pink @tick',
    'blue @circle-edge',
  ])
})
