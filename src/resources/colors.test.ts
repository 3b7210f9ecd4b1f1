import { expect, test } from 'vitest'

import {
  ColorPalette,
  findColor,
  getBaseColor,
  getColor,
  getColorWithOpacity,
  getSexCountColor,
  getStatColor,
} from './colors'

test('each layer has its own shades and shares the rest', () => {
  expect([getBaseColor('Gray-50'), getColor('Gray-50'), getStatColor('Gray-50')]).toEqual([
    '#8293AE',
    '#9AA6B7',
    '#8293AE',
  ])
  expect([getColor('Pink-50'), getStatColor('Pink-50')]).toEqual(['#FF4281', '#FF0055'])
  expect([0, 1, 2].map(getSexCountColor)).toEqual(['#FF98BB', '#FF98BB', '#FF6699'])
})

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
