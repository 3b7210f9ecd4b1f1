/*
 * Measures the weight chart and the circle on a slowed page with ten years of records: opening
 * them, tapping a day, dragging the cursor and scrolling. `reportMedian` repeats each piece of
 * work and reports the middle value. The pieces follow on from each other, as each expects the tab
 * that the one before left open.
 */
import { tenYears } from '@/shell/testing/tenYears'

import { test } from '../e2e/phone'
import { tab } from '../e2e/phone/controls'
import { frameTimes, slowDown, timeTap } from './harness/browser'
import { percentile, report } from './harness/figures'

const ROUNDS = 5
const CURSOR = '[aria-label="Time cursor"]'

test('the weight chart and the circle with ten years', async ({ phone }) => {
  const page = await phone.start({ history: tenYears() })
  await slowDown(page)

  // Without a limit the figure only informs: `JSON.stringify` leaves out an `atMost` that is
  // undefined.
  async function reportMedian(name: string, atMost: number | undefined, measure: (round: number) => Promise<number>) {
    const times = []
    for (let round = 0; round < ROUNDS; round++) times.push(await measure(round))
    report({ name: `${name}, slowed`, value: percentile(times, 0.5), unit: 'ms', atMost })
  }
  async function longestFrame(stroke: () => Promise<void>) {
    const frames = await frameTimes(page, () => stroke().then(() => page.waitForTimeout(700)))
    return Math.max(...frames)
  }

  await reportMedian('Opening the circle', undefined, async () => {
    await tab(page, 'Weight').tap()
    await page.waitForTimeout(1500)
    return timeTap(tab(page, 'Cycle'), '[role="status"][aria-label$="2026-03-15"]')
  })
  await reportMedian('A tap on a day of the circle', 100, (round) => {
    // The rounds tap 20 to 24 March, a new day each time, so the label that ends the timing is not
    // there yet from the round before.
    const date = 20 + round
    return timeTap(page.getByRole('button', { name: new RegExp(`^${date} March`) }), `[aria-label$="2026-03-${date}"]`)
  })
  await reportMedian('Opening the weight chart', undefined, async () => {
    // The chart must be left first, or the tap would open nothing. The pause keeps the work of the
    // circle out of the time.
    await tab(page, 'Cycle').tap()
    await page.waitForTimeout(500)
    return timeTap(tab(page, 'Weight'), CURSOR)
  })
  await reportMedian('The longest frame of a scroll while the chart still fills', 50, async () => {
    // Leaving and coming back opens the chart afresh, and the swipe follows as soon as the cursor
    // is there, without a pause for the rest.
    await tab(page, 'Cycle').tap()
    await page.waitForTimeout(500)
    await tab(page, 'Weight').tap()
    await page.locator(CURSOR).waitFor()
    return longestFrame(() => phone.finger.swipe({ x: 200, y: 400 }, 'right', 120))
  })
  await page.locator(CURSOR).scrollIntoViewIfNeeded()
  // From here on the chart stays open, and the pause lets it finish first, unlike in the figure
  // above.
  await page.waitForTimeout(1500)
  // Left and right in turn, so the cursor stays within one drag of where it began.
  await reportMedian("The longest frame of a drag of the chart's cursor", undefined, (round) =>
    longestFrame(() => phone.finger.drag(page.locator(CURSOR), { by: { x: round % 2 ? 90 : -90 } })),
  )
  // Three scrolls to the right and then two to the left, so both directions count.
  await reportMedian('The longest frame of a scroll of the chart', 50, (round) =>
    longestFrame(() => phone.finger.swipe({ x: 200, y: 400 }, round < 3 ? 'right' : 'left', 120)),
  )
})
