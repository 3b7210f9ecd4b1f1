import { expect, test } from 'vitest'

import { isExpandedAt, readRelease } from './drawerGestures'

test.each([
  { name: 'hardly moved', offset: -4, velocity: -900, expanded: false, means: 'tap' },
  { name: 'flung up', offset: -30, velocity: -300, expanded: true, means: 'expand' },
  { name: 'flung down', offset: 30, velocity: 300, expanded: true, means: 'collapse' },
  { name: 'pulled up, then flung back', offset: -90, velocity: 300, expanded: true, means: 'collapse' },
  { name: 'put down half way', offset: -120, velocity: -100, expanded: true, means: 'stay' },
  { name: 'lifted too little to expand', offset: -8, velocity: 0, expanded: false, means: 'collapse' },
])('a release, $name', ({ expanded, means, ...drag }) => {
  expect(readRelease(drag, expanded)).toBe(means)
})

test.each([
  { lift: 10, offset: -10, was: false, is: false },
  { lift: 11, offset: -11, was: false, is: true },
  { lift: 15, offset: -15, was: true, is: true },
  { lift: 20, offset: 200, was: true, is: true },
  { lift: 19, offset: 201, was: true, is: false },
  { lift: 15, offset: 205, was: false, is: false },
])('held at $lift after a move of $offset, expanded turns from $was to $is', ({ lift, offset, was, is }) => {
  expect(isExpandedAt(lift, { offset, velocity: 0 }, was)).toBe(is)
})
