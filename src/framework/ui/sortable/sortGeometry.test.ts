import { expect, test } from 'vitest'

import { findDropIndex, scrollNearEdge, shiftOf } from './sortGeometry'

test.each([
  { moves: [59], to: 2 },
  { moves: [60], to: 3 },
  { moves: [-60], to: 2 },
  { moves: [-61], to: 1 },
  { moves: [500], to: 4 },
  { moves: [-500], to: 0 },
  // The passed row has moved up, and must be passed again where it now is.
  { moves: [60, 0], to: 3 },
  { moves: [60, -1], to: 2 },
])('the third of five rows, moved by $moves, lands at $to', ({ moves, to }) => {
  const heights = [60, 60, 60, 60, 60]
  expect(moves.reduce((gap, move) => findDropIndex({ heights, from: 2, to: gap }, 120 + move), 2)).toBe(to)
})

test('rows of unequal height make room for the lifted one', () => {
  const state = { heights: [40, 100, 60, 30], from: 0, to: 2 }
  expect([0, 1, 2, 3].map((index) => shiftOf(state, index))).toEqual([160, -40, -40, 0])
})

test.each([
  { name: 'down near the bottom', top: 290, offset: 5, scroll: 100, next: 110 },
  { name: 'not beyond the end', top: 290, offset: 5, scroll: 596, next: 600 },
  { name: 'not while she drags away from the edge', top: 290, offset: -5, scroll: 100, next: 100 },
  { name: 'up near the top', top: 50, offset: -5, scroll: 4, next: 0 },
])('the list scrolls $name', ({ next, ...drag }) => {
  expect(scrollNearEdge({ ...drag, rowHeight: 60, listHeight: 400, contentHeight: 1000 })).toBe(next)
})
