import * as fc from 'fast-check'
import { expect, test } from 'vitest'

import { type AxisOptions, getAxisTicks, getChartStepValue, getValueAxis } from './valueAxis'

const weight = { dftMinValue: 30, dftMaxValue: 100, minValue: 0, maxValue: 200 }
const roomyWeight = { ...weight, roomy: true }
const roomyTemper = { dftMinValue: 35, dftMaxValue: 40, minValue: 35, maxValue: 50, roomy: true }
const hours = { dftMaxValue: 24, stepValues: [1, 2, 3, 4], needExpandBoundary: false }

test.each([
  { range: 36, count: 6, step: 5 },
  { range: 70, count: 5, step: 20 },
  { range: 0, count: 5, step: 0.1 },
])('a range of $range in about $count steps goes by $step', ({ range, count, step }) => {
  expect(getChartStepValue(range, count)).toBe(step)
})

test.each<[string, number[], AxisOptions, number[]]>([
  ['nothing at all', [], {}, [0, 100, 20]],
  ['no values: the default range in whole steps', [], weight, [20, 100, 20]],
  ['a fixed range ignores the values', [30], hours, [0, 24, 4]],
  ['half a step of room around the values', [52.3, 53.1, 55.8], weight, [51, 57, 1]],
  ['limits keep a narrow range narrow', [55.4], weight, [54.5, 56.5, 0.5]],
  ['without limits it is widened', [55.4], {}, [54, 57, 0.5]],
  ['a roomy axis is widened too', [55.4], roomyWeight, [54, 57, 0.5]],
  ['temperatures', [36.5, 36.7, 37.1], roomyTemper, [35.5, 38.5, 0.5]],
  ['equal whole values take the default range', [55, 55], weight, [20, 100, 20]],
  ['above the default range, the limit', [120], roomyWeight, [0, 200, 50]],
  ['below the default range, the limit', [25], roomyWeight, [0, 100, 20]],
  ['on the default maximum', [100], weight, [20, 100, 20]],
  ['on the default maximum, roomy', [100], roomyWeight, [0, 200, 50]],
  ['bars stand on zero', [58, 61.2], { ...weight, fromZero: true }, [0, 80, 20]],
  ['bars that are all zero', [0, 0], { fromZero: true }, [0, 120, 20]],
  ['what is no number is passed over', [NaN, 52.3, 55.8], weight, [51, 57, 1]],
  ['a mistyped value', [60, 6_000_000], weight, [0, 7_000_000, 1_000_000]],
])('%s', (_name, values, options, [minValue, maxValue, stepValue]) => {
  expect(getValueAxis(values, options)).toEqual({ minValue, maxValue, stepValue })
})

test('labels are free of rounding noise', () => {
  expect(getAxisTicks({ minValue: 36.3, maxValue: 36.7, stepValue: 0.1 })).toEqual([36.3, 36.4, 36.5, 36.6, 36.7])
})

test('any values give an axis with a readable number of labels', async () => {
  await fc.assert(
    fc.property(
      fc.array(fc.oneof(fc.double(), fc.integer())),
      fc.boolean(),
      fc.boolean(),
      (values, fromZero, roomy) => {
        const labels = getAxisTicks(getValueAxis(values, { ...weight, fromZero, roomy })).length
        expect(labels).toBeGreaterThan(1)
        expect(labels).toBeLessThan(20)
      },
    ),
  )
})
