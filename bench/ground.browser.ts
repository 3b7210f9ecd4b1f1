/*
 * Measures the ground costs of a phone with ten years of records: the heap of its script, the time
 * of a slowed start, and the longest frame just after it. Only the heap has a limit.
 */
import { tenYears } from '@/shell/testing/tenYears'

import { test } from '../e2e/phone'
import { frameTimes, heapSize, slowDown } from './harness/browser'
import { percentile, report } from './harness/figures'

test('a phone with ten years of records', async ({ phone }) => {
  const page = await phone.start({ history: tenYears() })
  report({ name: "The script's heap with ten years", value: await heapSize(page), unit: 'MB', atMost: 100 })

  await slowDown(page)
  const starts = []
  for (let round = 0; round < 3; round++) {
    await phone.restart()
    // The page's clock begins at zero with each load, so its reading after the restart is the
    // length of the start.
    starts.push(await page.evaluate(() => performance.now()))
  }
  report({ name: 'From start to the end of the splash, slowed', value: percentile(starts, 0.5), unit: 'ms' })

  const frames = await frameTimes(page, () => page.waitForTimeout(2000))
  report({ name: '  the longest frame of the next two seconds', value: Math.max(...frames), unit: 'ms' })
})
