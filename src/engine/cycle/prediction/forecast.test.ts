/*
 * Checks the method "ai" on fixed examples and on random histories: the model of cycle lengths,
 * the filter that carries it forward day by day, and the cache in front of both. The examples pin
 * down the chances for a cycle of 28 days, while the random runs test that chances sum to one and
 * that caching changes no answer. Days are plain numbers counted from a fixed anchor, so no clock
 * is involved.
 */
import * as fc from 'fast-check'
import { expect, test } from 'vitest'

import { dayOf } from '../days'
import { sum } from '../numbers'
import { modelCycleLength } from './cycleLengthModel'
import { ForecastCache } from './ForecastCache'
import { StartFilter } from './StartFilter'

const near = (value: number) => expect.closeTo(value, 4)
const anchor = 20_000
const steady = { anchor, firstGuess: anchor + 28, model: modelCycleLength([28, 28, 28, 28], 28, 56) }
/**
 * Likely lengths are mixed with extreme ones, some of them above either cap used below. Up to 15
 * samples also exceeds the 12 that the missing rate looks at.
 */
const cycles = fc.array(fc.oneof(fc.integer({ min: 24, max: 34 }), fc.integer({ min: 1, max: 300 })), { maxLength: 15 })

test.each([
  { samples: [28, 28, 28, 28], around: [0.1, 0.8, 0.1], missingRate: 1 / 24, suspectedMissingCount: 0 },
  { samples: [], around: [0.242, 0.3989, 0.242], missingRate: 0.05, suspectedMissingCount: 0 },
  {
    samples: [28, 29, 27, 28, 56, 28],
    around: [0.0778, 0.5445, 0.0778],
    missingRate: 0.0768,
    suspectedMissingCount: 1,
  },
])('the model of the cycles $samples', ({ samples, around, missingRate, suspectedMissingCount }) => {
  // In the last row, 56 is two cycles of 28, matching the four before it, so one is suspected. It
  // lies 28 days off, which gives the wide kernel a third: 0.8 * 2/3 plus about 0.011 makes
  // 0.5445.
  const model = modelCycleLength(samples, 28, 56)
  expect(model).toMatchObject({ days: 28, missingRate: near(missingRate), suspectedMissingCount })
  expect(Object.values(model.probabilities)).toEqual(around.map(near))
})

test('a steady cycle is expected on its day', () => {
  const forecast = new StartFilter(steady).forecastOn(anchor + 20)
  expect(dayOf(forecast.beginTime)).toBe(anchor + 28)
  // The middle value is 0.98 * 0.8 from the model plus 0.02 * 1/3 from the late tail. The tail
  // begins on the expected day, so the day after outweighs the day before.
  expect(Object.values(forecast.probabilities)).toEqual([0.098, 0.7907, 0.1024].map(near))
  expect(forecast.missingProbability).toBe(0)
})

test('two days beyond that, the start more likely went unrecorded', () => {
  const forecast = new StartFilter(steady).forecastOn(anchor + 30)
  // A start missed on day 28 puts the next on day 56. About 0.0089 is left for a late start,
  // against 0.991 / 24 = 0.041 for an unrecorded one, hence 0.82.
  expect(dayOf(forecast.beginTime)).toBe(anchor + 56)
  expect(forecast.missingProbability).toBeCloseTo(0.82, 2)
})

test('the chances add up to one for any cycles and any delay', async () => {
  await fc.assert(
    fc.property(
      cycles,
      fc.integer({ min: 1, max: 180 }),
      fc.integer({ min: -300, max: 2000 }),
      (samples, guess, delay) => {
        const model = modelCycleLength(samples, 28, 180)
        // Negative delays ask before the anchor, where no day has elapsed yet; long ones run past
        // the hazard table, whose last entry then serves.
        const forecast = new StartFilter({ anchor, firstGuess: anchor + guess, model }).forecastOn(anchor + delay)
        expect(sum(model.distribution)).toBeCloseTo(1, 9)
        expect(sum(forecast.distribution) + forecast.remainingProbability).toBeCloseTo(1, 9)
      },
    ),
  )
})

test('a cached forecast equals a fresh one, whatever changes in between', async () => {
  const request = fc.record({
    member: fc.constantFrom('a', 'b'),
    history: fc.nat(1),
    guess: fc.constantFrom(14, 28),
    wait: fc.integer({ min: -3, max: 20 }),
  })
  await fc.assert(
    fc.property(fc.tuple(cycles, cycles), fc.array(request), (histories, requests) => {
      const cache = new ForecastCache()
      let today = anchor
      for (const { member, history, guess, wait } of requests) {
        // A negative wait sets the date back, which a filter that has already passed those days
        // cannot follow, so the cache must build a new one.
        today += wait
        const ask = (forecasts: ForecastCache) => {
          const model = forecasts.getModel(histories[history]!, 28, 56)
          return forecasts.getForecast(member, { anchor, firstGuess: anchor + guess, model }, today)
        }
        // A reused filter has advanced in several steps, the fresh one walks from the anchor in
        // one go; both must end in the same state.
        expect(ask(cache)).toEqual(ask(new ForecastCache()))
      }
    }),
  )
})

test('a change in the dispersion alone is not answered from the cache', () => {
  const cache = new ForecastCache()
  // Dispersion sets the rate of the late tail: 12 gives 1/18 a day instead of 1/3, although `days`
  // and the distribution stay the same.
  const looser = { ...steady, model: { ...steady.model, dispersion: 12 } }
  cache.getForecast('a', steady, anchor + 29)
  expect(cache.getForecast('a', looser, anchor + 29)).toEqual(new StartFilter(looser).forecastOn(anchor + 29))
})

test('a forecast is made once a day, and a ninth member displaces the first', () => {
  const cache = new ForecastCache()
  const ask = (member: number) => cache.getForecast(`${member}`, steady, anchor + 5)
  const forecasts = Array.from({ length: 9 }, (_, member) => ask(member))
  // `toBe` demands the very same object. This has to come before asking for member 0, whose return
  // displaces member 1, by then the oldest.
  expect(ask(1)).toBe(forecasts[1])
  expect(ask(0)).not.toBe(forecasts[0])
})
