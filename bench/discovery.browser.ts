/*
 * Times the opening of the Discovery tab on a slowed page, then looks for stutter while its list
 * scrolls and while screenshots turn. Each round restarts the app and walks from the tab to an
 * entry and its first screenshot, so the steps depend on their order. The medians over the rounds
 * are reported.
 */
import { test } from '../e2e/phone'
import { frameTimes, slowDown, timeOpening } from './harness/browser'
import { percentile, report } from './harness/figures'

const ROUNDS = 3

test('the Discovery tab and the viewer of screenshots', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  await slowDown(page)

  async function longestFrame(stroke: () => Promise<void>) {
    // Lets what the step before set off come to rest, so that its frames are not counted here.
    await page.waitForTimeout(1000)
    const frames = await frameTimes(page, async () => {
      // Three strokes in one recording, each with half a second for the movement to run out; the
      // longest frame of them all is the result.
      for (let count = 0; count < 3; count++) {
        await stroke()
        await page.waitForTimeout(500)
      }
    })
    return Math.max(...frames)
  }

  const [openings, scrolls, turns]: [number[], number[], number[]] = [[], [], []]
  for (let round = 0; round < ROUNDS; round++) {
    // The last round ended in the viewer of screenshots. A restart leaves it, and makes each
    // opening of the tab the first since a start.
    await phone.restart()
    // The work of starting has its own figures.
    await page.waitForTimeout(1000)
    openings.push(await timeOpening(page.getByRole('tab', { name: 'Discovery' }), '[style*="iconRoundRect"]'))
    scrolls.push(await longestFrame(() => phone.finger.swipe({ x: 200, y: 650 }, 'up', 300)))
    await page.getByRole('button', { name: 'Quorvane Focus' }).tap()
    await page.getByRole('button', { name: 'Screenshot 1' }).tap()
    turns.push(await longestFrame(() => phone.finger.swipe({ x: 310, y: 300 }, 'left', 220)))
  }

  const median = (values: number[]) => percentile(values, 0.5)
  report({ name: 'Opening the Discovery tab, slowed', value: median(openings), unit: 'ms', atMost: 300 })
  report({ name: '  the longest frame of scrolling', value: median(scrolls), unit: 'ms', atMost: 50 })
  report({ name: '  the longest frame of turning screenshots', value: median(turns), unit: 'ms', atMost: 50 })
})
