/*
 * Checks that the first character comes out whole with a flag behind it, and that leading blanks
 * are dropped.
 */
import { expect, test } from 'vitest'

import { firstCharacter } from './firstCharacter'

test.each(['A', '𠮷', 'e\u0301', '🌸', '❤️', '👋🏽', '👩‍👩‍👧', '🇨🇳'])('%s stays whole', (first) => {
  expect(firstCharacter(`${first}🇯🇵 Anna`)).toBe(first)
})

test('blanks are passed over', () => {
  expect([' Anna', ' '].map(firstCharacter)).toEqual(['A', ''])
})
