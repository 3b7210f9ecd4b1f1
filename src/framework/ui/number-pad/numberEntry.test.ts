import { expect, test } from 'vitest'

import { type EntryRules, getNumber, type NumberEntry, type PadKey, pressKey } from './numberEntry'

const opened = (numbers: string): NumberEntry => ({ numbers, changed: false })

test.each<[name: string, given: string, keys: PadKey[], rules: EntryRules, shown: string, refusedAsTooLarge?: true]>([
  ['the first digit replaces the given number', '5', ['7'], {}, '7'],
  ['so does the point', '5', ['.'], {}, '0.'],
  ['the first backspace clears it', '52', ['backspace'], {}, '0'],
  ['to nothing, where that is allowed', '52', ['backspace'], { canEmpty: true }, ''],
  ['later ones take the last character', '', ['1', '2', '.', '5', 'backspace', 'backspace'], {}, '12'],
  ['backspace leaves no lone sign', '5', ['+/-', 'backspace'], { canEmpty: true }, ''],
  ['nor a signed zero', '', ['.', '+/-', 'backspace'], {}, '0'],
  ['the sign key keeps the given number', '5', ['+/-', '+/-', '3'], {}, '+53'],
  ['zero has no sign', '0', ['+/-'], {}, '0'],
  ['a lone zero gives way', '', ['0', '0', '5'], {}, '5'],
  ['one point, and only so many decimals', '', ['1', '.', '2', '.', '3', '4'], { floatBase: 100 }, '1.23'],
  ['AC', '5', ['1', '2', 'AC'], { floatBase: 1 }, '0'],
  ['the maximum holds for the whole part', '', ['1', '0', '0', '.', '5'], { maxValue: 100 }, '100.5'],
  ['a larger one is refused', '', ['1', '0', '1'], { maxValue: 100 }, '10', true],
  ['a refused first key leaves the number to be replaced', '3', ['9', '2'], { maxValue: 5 }, '2'],
  ['the default maximum has eight digits', '', Array(9).fill('1'), { unit: 'kg' }, '11111111', true],
  ['nine characters at most', '', Array(10).fill('1'), { maxValue: 1e12 }, '111111111'],
])('%s', (_name, given, keys, rules, shown, refusedAsTooLarge) => {
  const entry = keys.reduce((held, key) => pressKey(held, key, rules), opened(given))
  expect([entry.numbers, entry.error]).toEqual([shown, refusedAsTooLarge && 'dlg.exceedMaxValue'])
})

test.each<[string, EntryRules, number | null]>([
  ['3.14159', {}, 3.1416],
  ['-0.125', { floatBase: 100 }, -0.12],
  ['+12.', {}, 12],
  ['-0.', {}, 0],
  ['NaN', {}, 0],
  ['', { canEmpty: true }, null],
])('the entry "%s" with %o answers %s', (numbers, rules, answer) => {
  expect(getNumber(opened(numbers), rules)).toBe(answer)
})
