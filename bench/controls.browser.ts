/*
 * Looks for stutter in the shared controls on a slowed page. A round walks through a picker with
 * its wheel, then the side drawer, a screen with a pager, and back to Home; each step starts from
 * what the one before left open, so their order is fixed. Each step's longest frame is kept per
 * round, and the median over the rounds is reported.
 */
import type { Locator } from '@playwright/test'

import { tenYears } from '@/shell/testing/tenYears'

import { test } from '../e2e/phone'
import { wheel } from '../e2e/phone/wheels'
import { frameTimes, slowDown } from './harness/browser'
import { percentile, report } from './harness/figures'

const ROUNDS = 5

test('the shared controls, over ten years of records', async ({ phone }) => {
  const page = await phone.start({ history: tenYears() })
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  const longest = new Map<string, number[]>()

  async function measure(name: string, action: () => Promise<unknown>) {
    // The 900 ms keep the recorder running after the gesture, so that the animation it sets off is
    // counted too.
    const frames = await frameTimes(page, () => action().then(() => page.waitForTimeout(900)))
    // One bad frame is what she would notice: of 17, 17, 48 and 17 ms this keeps 48, where the
    // average would say 25.
    longest.set(name, [...(longest.get(name) ?? []), Math.max(...frames)])
  }
  async function measureTap(name: string, target: Locator) {
    const { x, y } = await middleOf(target)
    await measure(name, () => page.touchscreen.tap(x, y))
  }

  await slowDown(page)
  for (let round = 0; round < ROUNDS; round++) {
    await measureTap('opening a picker', button(/^2026-03/))
    const month = await middleOf(wheel(page, 'Month'))
    await measure("a wheel's fling", () => phone.finger.swipe(month, 'up', 70))
    await button('Cancel').tap()
    // The next tap goes to a point on the screen and does not wait for what lies there, so the
    // dialog has to be gone first.
    await page.getByRole('dialog').waitFor({ state: 'detached' })

    await measureTap('opening the side drawer', button('Menu'))
    await measureTap('opening a screen', button('More Settings'))
    await measure("a pager's swipe", () => phone.finger.swipe({ x: 300, y: 500 }, 'left'))
    await measureTap('leaving a screen', button('Back'))
    await measure('pushing the side drawer shut', () => phone.finger.swipe({ x: 250, y: 500 }, 'left'))
    await page.getByRole('dialog').waitFor({ state: 'detached' })
  }
  // Of five sorted values the median is the third, so two slow rounds cannot set the figure alone.
  for (const [name, times] of longest)
    report({ name: `The longest frame of ${name}, slowed`, value: percentile(times, 0.5), unit: 'ms', atMost: 50 })
})

/** Found beforehand: the search for an element would take frames of its own. */
async function middleOf(target: Locator) {
  const { x, y, width, height } = (await target.boundingBox())!
  return { x: x + width / 2, y: y + height / 2 }
}
