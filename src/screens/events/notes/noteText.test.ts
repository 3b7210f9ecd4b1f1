/*
 * Pins the edges of folding and of splitting a note at its search matches.
 */
import { expect, test } from 'vitest'

import { foldText, splitAtMatches } from './noteText'

test.each([
  ['a'.repeat(140), 'a'.repeat(140)],
  ['a'.repeat(141), `${'a'.repeat(140)}...`],
  [`${'a'.repeat(139)}😀`, `${'a'.repeat(139)}...`],
])('a note is folded only beyond 140 characters, and not through an emoji (%#)', (text, shown) => {
  expect(foldText(text)).toBe(shown)
})

test.each([
  ['Rain, rain', 'rain', ['', 'Rain', ', ', 'rain', '']],
  ['1x5 or 1.5', '1.5', ['1x5 or ', '1.5', '']],
  ['a(b\\', '(b\\', ['a', '(b\\', '']],
])('in "%s" the search "%s" is found literally, in any case', (text, search, pieces) => {
  // A match at the very start or end leaves an empty piece beside it, which keeps the matches at
  // the odd indexes.
  expect(splitAtMatches(text, search)).toEqual(pieces)
})
