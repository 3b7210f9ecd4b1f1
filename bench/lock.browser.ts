/*
 * Measures unlocking by pattern on a slowed page with ten years of data. Each round restarts the
 * app, draws the pattern while frames are recorded, and then times the step from the lifted finger
 * to the calendar. The watch for that step is set up while the finger is still down, since it must
 * see it lift.
 */
import { createHash } from 'node:crypto'

import { tenYears } from '@/shell/testing/tenYears'

import { test } from '../e2e/phone'
import { pointOf } from '../e2e/phone/Finger'
import { dot } from '../e2e/phone/pattern'
import { frameTimes, slowDown } from './harness/browser'
import { percentile, report } from './harness/figures'

const ROUNDS = 5
const PATTERN = '1235789'

test('opening the lock with ten years', async ({ phone }) => {
  // The digest is taken over the digits in the order in which they are drawn below.
  const passLock = { on: true, password: createHash('md5').update(PATTERN).digest('hex'), errorCount: 0 }
  const page = await phone.start({ history: { ...tenYears(), settings: { passLock } } })
  await slowDown(page)

  const longestFrames = []
  const openings = []
  for (let round = 0; round < ROUNDS; round++) {
    await phone.restart()
    await page.waitForTimeout(1000)
    // Found beforehand: looking for an element takes the page's own time.
    const [first, ...rest] = await Promise.all(Array.from(PATTERN, (name) => pointOf(dot(phone, name))))
    const frames = await frameTimes(page, async () => {
      await phone.finger.down(first!)
      for (const point of rest) await phone.finger.moveTo(point)
    })
    longestFrames.push(Math.max(...frames))

    // The promise comes wrapped in an object: a bare one would be awaited here, before the finger
    // lifts, and would never resolve.
    const watch = await page.evaluateHandle(watchOpening)
    await phone.finger.up()
    openings.push(await watch.evaluate(({ time }) => time))
  }
  report({
    name: 'The longest frame of a drawing, slowed',
    value: percentile(longestFrames, 0.5),
    unit: 'ms',
    atMost: 50,
  })
  report({
    name: 'From the lifted finger to the calendar, slowed',
    value: percentile(openings, 0.5),
    unit: 'ms',
    atMost: 100,
  })
})

/** From the lifting of the finger until the frame without the lock screen has been painted. */
function watchOpening() {
  const time = new Promise<number>((resolve) => {
    let lifted = 0
    // The capture phase notes the time before handlers further down the tree do their work.
    addEventListener('pointerup', () => (lifted = performance.now()), true)
    new MutationObserver((_, observer) => {
      if (document.querySelector('[aria-label="App Lock"]')) return
      observer.disconnect()
      // The frame callback runs before the painting and the timeout after it, so the time includes
      // that frame.
      requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - lifted)))
    }).observe(document.body, { subtree: true, childList: true })
  })
  return { time }
}
