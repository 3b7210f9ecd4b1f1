/*
 * Checks which range of digits each wheel offers within the limits, and which number comes out
 * when one wheel is turned.
 */
import { expect, test } from 'vitest'

import { changeDigit, getDigitWheels } from './digits'

const cycle = { minValue: 10, maxValue: 180 }
const period = { minValue: 1, maxValue: 90 }

test.each([
  [28, cycle, '0 of 0-1, 2 of 1-9, 8 of 0-9'],
  [128, cycle, '1 of 0-1, 2 of 0-8, 8 of 0-9'],
  [180, cycle, '1 of 0-1, 8 of 0-8, 0 of 0-0'],
  [5, period, '0 of 0-9, 5 of 1-9'],
  [10, period, '1 of 0-9, 0 of 0-9'],
  [90, period, '9 of 0-9, 0 of 0-0'],
])('at %i within %o the wheels show %s', (value, limits, shown) => {
  const wheels = getDigitWheels(value, limits).map(({ digit, lowest, highest }) => `${digit} of ${lowest}-${highest}`)
  expect(wheels.join(', ')).toBe(shown)
})

// Turning the hundreds of 98 to 1 gives 198, which is cut to 180. Turning those of 105 to 0 gives
// 5, which is raised to 10.
test.each([
  { from: 28, place: 10, digit: 3, limits: cycle, to: 38 },
  { from: 98, place: 100, digit: 1, limits: cycle, to: 180 },
  { from: 105, place: 100, digit: 0, limits: cycle, to: 10 },
  { from: 10, place: 10, digit: 0, limits: period, to: 1 },
])('$from with the wheel of $place turned to $digit is $to', ({ from, place, digit, limits, to }) => {
  expect(changeDigit(from, place, digit, limits)).toBe(to)
})
