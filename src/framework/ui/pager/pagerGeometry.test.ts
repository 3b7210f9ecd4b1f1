import { expect, test } from 'vitest'

import { offsetToReveal, pageAfterSwipe } from './pagerGeometry'

test.each([
  { name: 'a short slow pull falls back', from: 1, position: 1.4, velocity: -100, page: 1 },
  { name: 'a pull past the middle turns', from: 1, position: 1.6, velocity: 0, page: 2 },
  { name: 'a short flick turns', from: 1, position: 0.9, velocity: 800, page: 0 },
  { name: 'a flick back takes a long pull back', from: 1, position: 1.7, velocity: 800, page: 1 },
  { name: 'one swipe turns one page', from: 0, position: 1.1, velocity: -800, page: 1 },
])('$name', ({ from, position, velocity, page }) => {
  expect(pageAfterSwipe(from, position, velocity, 3)).toBe(page)
})

test.each([
  { x: 280, offset: 0, next: 60 },
  { x: 50, offset: 100, next: 30 },
  { x: 240, offset: 0, next: undefined },
])('a tab at $x in a strip scrolled by $offset', ({ x, offset, next }) => {
  expect(offsetToReveal({ x, width: 60 }, offset, 300)).toBe(next)
})
