import { expect, test } from 'vitest'

import { centreOf, extendPattern } from './patternGeometry'

test.each([
  ['a touch on a dot', '', '1', '1', '1'],
  ['one move across a row', '', '4', '6', '456'],
  ['one move backwards along a diagonal', '', '9', '1', '951'],
  ['a dot that is taken', '521', '1', '9', '5219'],
  ['the way between two dots', '1', '1', '6', '16'],
])('%s', (_, before, from, to, after) => {
  expect(extendPattern(before, centreOf(from), centreOf(to))).toBe(after)
})

test('a stroke from edge to edge takes the dots it passes, and none beside it', () => {
  expect(extendPattern('', { x: 2.7, y: -1 }, { x: 2.4, y: 4 })).toBe('369')
  expect(extendPattern('', { x: 1, y: -1 }, { x: 1, y: 4 })).toBe('')
})
