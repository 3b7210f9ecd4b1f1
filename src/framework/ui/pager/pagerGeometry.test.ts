/*
 * Checks where a swipe comes to rest and how far a tab strip scrolls, as plain arithmetic without
 * drawing anything.
 */
import { expect, test } from 'vitest'

import { offsetToReveal, pageAfterSwipe } from './pagerGeometry'

// There are 3 pages, so 2 is the last index. A velocity beyond 300 either way counts as a flick
// and outweighs the position.
test.each([
  { name: 'a short slow pull falls back', from: 1, position: 1.4, offset: -140, velocity: -100, page: 1 },
  { name: 'a pull past the middle turns', from: 1, position: 1.6, offset: -210, velocity: 0, page: 2 },
  { name: 'a short flick turns', from: 1, position: 0.9, offset: 35, velocity: 800, page: 0 },
  { name: 'a flick back takes a long pull back', from: 1, position: 1.7, offset: -250, velocity: 800, page: 1 },
  { name: 'a flick during a turn adds a page', from: 1, position: 0.8, offset: -100, velocity: -800, page: 2 },
  { name: 'the last page is the end', from: 2, position: 2, offset: -100, velocity: -800, page: 2 },
])('$name', ({ from, position, page, ...drag }) => {
  expect(pageAfterSwipe(from, position, drag, 3)).toBe(page)
})

// Tabs are 60 wide in a strip of 300. The one at 240 ends exactly at 300, which still counts as in
// view.
test.each([
  { x: 280, offset: 0, next: 60 },
  { x: 50, offset: 100, next: 30 },
  { x: 240, offset: 0, next: undefined },
])('a tab at $x in a strip scrolled by $offset', ({ x, offset, next }) => {
  expect(offsetToReveal({ x, width: 60 }, offset, 300)).toBe(next)
})
