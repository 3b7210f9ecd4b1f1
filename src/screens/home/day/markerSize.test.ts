/*
 * Checks that longer marker text gets smaller type in half steps, held between 6 and 9.
 */
import { expect, test } from 'vitest'

import { getMarkerSize } from './markerSize'

test.each([
  ['24', 17, 9],
  ['117', 18.4, 8],
  ['33%', 18.4, 7.5],
  ['<0.1%', 17, 6],
  ['<0.1%', Infinity, 9],
])('%s in a gap of %d is set in size %d', (text, gap, size) => {
  expect(getMarkerSize(text, gap)).toBe(size)
})
