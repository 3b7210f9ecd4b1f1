import { expect, test } from 'vitest'

import { ColorPalette, findColor, getColorWithOpacity } from './colors'

test.each(['Gray', 'constructor'])('the unknown name %s is white', (name) => {
  expect(findColor(ColorPalette, name)).toBe('#fff')
})

test.each([
  ['Black-40', 1, '#1F3048'],
  ['Black-40', 0.5, 'rgba(31,48,72,0.5)'],
  ['White', 0.2, 'rgba(255,255,255,0.2)'],
] as const)('%s at %d', (name, opacity, color) => {
  expect(getColorWithOpacity(name, opacity)).toBe(color)
})
