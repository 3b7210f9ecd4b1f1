import { expect, test } from 'vitest'

import {
  getBaseIcon,
  getCommIcon,
  getIcon,
  getThemeIcon,
  getThemeMarkerIcon,
  themeIcons,
  themeMarkerIcons,
} from './IconRegistry'

test('a colour decides before the group, and no lookup falls back to another picture', () => {
  expect(getIcon('@rect', 'common', 'pink')).toMatch('pink/rect')
  expect(getThemeIcon(undefined, '@heart')).toBe(themeIcons.red['@heart'])
  expect(getThemeIcon(null, '@heart')).toBeUndefined()
  expect(getThemeIcon('white', '@rect')).toBeUndefined()
  expect(getThemeMarkerIcon('heart')).toBeUndefined()
  // @ts-expect-error a key of another group does not compile
  expect(getBaseIcon('fill', 'undo')).toBeUndefined()
})

test('keys that name one picture answer one file', () => {
  expect(getIcon('logo')).toBe(getCommIcon('logo-icon'))
  expect(getCommIcon('start-pink')).toBe(getIcon('operation/start-pink', 'status'))
  expect(getThemeMarkerIcon('heart-blue')).toBe(getThemeIcon('blue', '@heart'))
})

test('markers are listed shape by shape', () => {
  const keys = themeMarkerIcons.map((marker) => marker.key)
  expect([keys[0], keys[8], keys[63]]).toEqual(['flag-pink', 'four-pointed-star-pink', 'heart-black'])
})
