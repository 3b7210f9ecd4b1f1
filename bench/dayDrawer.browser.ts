/*
 * Pulls the day drawer up and down ten times on a slowed page and reports the median and the worst
 * of the longest frames. The even pulls open it and the odd ones shut it, so each starts where the
 * last one ended.
 */
import { tenYears } from '@/shell/testing/tenYears'

import { test } from '../e2e/phone'
import { frameTimes, slowDown } from './harness/browser'
import { percentile, report } from './harness/figures'

test('the day drawer under her thumb', async ({ phone }) => {
  const page = await phone.start({ history: tenYears() })
  // The handle's name changes with the drawer, so the pattern takes both.
  const handle = page.getByRole('button', { name: /^(Expand|Collapse)$/ })
  await slowDown(page)

  const longest = []
  for (let pull = 0; pull < 10; pull++) {
    // Found beforehand: the search for an element would take frames of its own.
    const { x, y, width, height } = (await handle.boundingBox())!
    const frames = await frameTimes(page, async () => {
      await phone.finger.swipe({ x: x + width / 2, y: y + height / 2 }, pull % 2 ? 'down' : 'up')
      await page.waitForTimeout(1000)
    })
    longest.push(Math.max(...frames))
    // After a pull up the handle must offer "Collapse". A pull that moved nothing stops the test
    // here, instead of passing with smooth frames.
    await page.getByRole('button', { name: pull % 2 ? 'Expand' : 'Collapse' }).waitFor()
  }
  const name = 'The longest frame of a pull of the day drawer, slowed'
  report({ name, value: percentile(longest, 0.5), unit: 'ms', atMost: 50 })
  report({ name: '  the worst of ten pulls', value: Math.max(...longest), unit: 'ms' })
})
