/*
 * Checks the two pure helpers behind the menus, where a menu is placed and what a tap does to a
 * selection, with tables of cases and no rendering.
 */
import { expect, test } from 'vitest'

import { toggleKeys } from './menuSelection'
import { placeMenu } from './placeMenu'

// In the last case the menu cannot keep the side margin of 30: 360 - 350 leaves 10, and the
// smaller of the two becomes `left`.
test.each([
  { name: 'below the button', x: 20, y: 100, width: 180, left: 20, top: 125 },
  { name: 'at its right edge', x: 250, y: 100, width: 180, left: 150, top: 125 },
  { name: 'above it', x: 20, y: 600, width: 180, left: 20, top: 395 },
  { name: 'clear of the left edge', x: 100, y: 100, width: 280, left: 30, top: 125 },
  { name: 'inside the window, however wide', x: 100, y: 100, width: 350, left: 10, top: 125 },
])('a menu opens $name', ({ x, y, width, left, top }) => {
  const button = { x, y, width: 80, height: 20 }
  expect(placeMenu(button, { width, height: 200 }, { width: 360, height: 640 })).toEqual({ left, top })
})

test.each([
  { name: 'an entry is appended', before: 'b', tapped: 'a', canEmpty: false, after: 'ba' },
  { name: 'the last entry stays', before: 'a', tapped: 'a', canEmpty: false, after: 'a' },
  { name: 'the last entry may go', before: 'a', tapped: 'a', canEmpty: true, after: '' },
  { name: 'a group is completed', before: 'bx', tapped: 'abc', canEmpty: false, after: 'bxac' },
  { name: 'a whole group goes', before: 'bxac', tapped: 'abc', canEmpty: false, after: 'x' },
  { name: 'the last group leaves its first entry', before: 'bac', tapped: 'abc', canEmpty: false, after: 'a' },
])('$name', ({ before, tapped, canEmpty, after }) => {
  // Each letter stands for one key. Joining the result checks the order as well: 'bx' with 'abc'
  // tapped must give 'bxac', the missing keys at the end.
  expect(toggleKeys(before.split(''), tapped.split(''), canEmpty).join('')).toBe(after)
})
