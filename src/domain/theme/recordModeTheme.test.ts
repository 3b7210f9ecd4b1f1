/*
 * Pins down how a stored theme is read for a record mode and how a changed colour is written back.
 * Colours make the round trip through updateRecordModeTheme and getRecordModeTheme, with the
 * category lists supplying the keys and the expected defaults. The remaining cases fix the stored
 * key names, the fallbacks and the glyphs.
 */
import { expect, test } from 'vitest'

import { getRecordModeTheme, getRecordModeThemeValue, updateRecordModeTheme } from './recordModeTheme'
import {
  getHealthThemeIconCates,
  getIconKeysForCate,
  getNoPeriodThemeIconCates,
  getPregnancyThemeIconCates,
  getThemeIconCates,
} from './themeCategories'
import { getDefaultTheme, type ThemeConfig } from './ThemeConfig'

const bare: ThemeConfig = { homeIcon: 'cat', shape: 'circle', icons: { period: 'purple' } }

test.each([
  { mode: 'period', cates: getThemeIconCates() },
  { mode: 'health', cates: getHealthThemeIconCates() },
  { mode: 'pregnancy', cates: getPregnancyThemeIconCates() },
  { mode: 'noPeriod', cates: getNoPeriodThemeIconCates() },
] as const)('in the mode $mode, choosing a colour changes that category alone', ({ mode, cates }) => {
  const theme = getDefaultTheme()
  for (const chosen of cates) {
    // Each round starts again from the default theme, so a colour that spills over into a
    // neighbouring category shows up as a second difference.
    const colors = getRecordModeTheme(updateRecordModeTheme(theme, mode, chosen.key, 'black'), mode)
    expect(cates.map(({ key }) => getRecordModeThemeValue(colors, key))).toEqual(
      cates.map((cate) => (cate === chosen ? 'black' : cate.defaultTheme)),
    )
  }
})

test('colours that a stored theme lacks are the defaults, and those of other modes null', () => {
  expect(getRecordModeTheme(bare, 'noPeriod')).toMatchObject({
    shape: 'circle',
    period: 'purple',
    predict: 'red',
    selected: 'green',
    active: 'blue',
    early: null,
  })
  expect(getRecordModeTheme(undefined, 'pregnancy')).toMatchObject({
    shape: 'rect',
    start: 'cyan',
    end: 'pink',
    middle: 'yellow',
    active: null,
  })
})

// The rows for the period mode repeat purple because the spread below replaces icons as a whole:
// the expected object has to show that the colour already stored there survives.
test.each([
  ['pregnancy', 'end', { modeIcons: { pregnancy: { stop: 'red' } } }],
  ['noPeriod', 'end', { modeIcons: { noPeriod: { resume: 'red' } } }],
  ['period', 'selected', { icons: { period: 'purple', selectedNull: 'red' } }],
  ['period', 'predict', { icons: { period: 'purple', predictPeriod: 'red' } }],
] as const)('in the mode %s the field "%s" is stored under its own key', (mode, field, stored) => {
  expect(updateRecordModeTheme(bare, mode, field, 'red')).toEqual({ ...bare, ...stored })
})

// The last two rows fall back to the square: pregnancy.period is no category, although period is
// one, and star is no shape.
test.each([
  ['pregnancy.mid', 'circle', '@circle-edge'],
  ['recordOvulation', 'rect', '@heart'],
  ['pregnancy.period', 'circle', '@rect'],
  ['selectedNull', 'star', '@rect'],
])('%s as a %s is drawn with %s', (cate, shape, glyph) => {
  expect(getIconKeysForCate(cate, shape)).toBe(glyph)
})
