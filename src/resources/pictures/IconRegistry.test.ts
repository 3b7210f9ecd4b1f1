import { expect, test } from 'vitest'

import {
  getBaseIcon,
  getCommIcon,
  getIcon,
  getThemeIcon,
  getThemeMarkerIcon,
  getTimeIcon,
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
  expect(getTimeIcon(new Date(2026, 2, 1, 16, 5))).toBe(getBaseIcon('lineal-color', 'time-4'))
})

test('markers are listed shape by shape', () => {
  const keys = themeMarkerIcons.map((marker) => marker.key)
  expect([keys[0], keys[8], keys[63]]).toEqual(['flag-pink', 'four-pointed-star-pink', 'heart-black'])
})

test.each([
  ['00:30', 'time-12.png'],
  ['12:30', 'time-12.png'],
  ['09:59', 'time-9.png'],
  ['21:00', 'time-9.png'],
])('the clock at %s is %s', (time, face) => {
  expect(getTimeIcon(new Date(`2026-03-01T${time}`).getTime())).toMatch(face)
})

test('an invalid time has no clock', () => {
  expect(getTimeIcon(NaN)).toBeUndefined()
})
