/*
 * Pins the edge cases of version order, named sorting, row filling and error text with literal
 * inputs.
 */
import { expect, test } from 'vitest'

import { Utils } from './Utils'

// `beta` parses to NaN, whose difference is falsy, so the third parts decide: 2 against 1.
test.each([
  ['5.5.0', '5.5', 0],
  ['5.5.0', '5.10', -1],
  ['10.0', '9.9', 1],
  ['5.beta.2', '5.1.1', 1],
])('version %s against %s is %i', (a, b, order) => {
  expect(Utils.compareVersion(a, b)).toBe(order)
})

test('sorting by keys moves only the named items, among their own places', () => {
  // C and A own places 3 and 0 and swap them; `gone` matches no item.
  expect(Utils.sortByKeys(['A', 'x', 'B', 'C'], ['C', 'gone', 'A'], (item) => item)).toEqual(['C', 'x', 'B', 'A'])
})

test('the last row is filled up', () => {
  expect(Utils.split2Rows([1, 2, 3], 2)).toEqual([
    [1, 2],
    [3, null],
  ])
})

test.each([
  { error: 'get response error', max: 5, text: 'get r' },
  { error: new Error('wrong password'), max: 100, text: 'wrong password' },
  { error: new TypeError('no'), max: 0, text: 'TypeError: no' },
  { error: { code: 5 }, max: 100, text: '{"code":5}' },
])('an error reads as $text', ({ error, max, text }) => {
  expect(Utils.getErrorMsg(error, max)).toBe(text)
})
