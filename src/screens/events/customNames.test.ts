/*
 * Pins the pure changes to a list of own names: matching is exact to the letter case, length is
 * capped, and an edit stops at the first match.
 */
import { expect, test } from 'vitest'

import { MAX_CUSTOM_NAMES, replaceName, withName } from './customNames'

test('a name joins the end of the list once, while there is room', () => {
  const full = Array.from({ length: MAX_CUSTOM_NAMES }, String)
  expect(withName(['Tea'], 'tea')).toEqual(['Tea', 'tea'])
  expect(withName(['Tea'], 'Tea')).toEqual(['Tea'])
  // `toBe` and not `toEqual`: a refused change has to hand back the very same array.
  expect(withName(full, 'Tea')).toBe(full)
})

test('renaming and removing touch only the first of two equal names', () => {
  expect(replaceName(['a', 'b', 'a'], 'a', 'c')).toEqual(['c', 'b', 'a'])
  expect(replaceName(['a', 'b', 'a'], 'a')).toEqual(['b', 'a'])
  expect(replaceName(['a'], 'gone', 'c')).toEqual(['a'])
})
