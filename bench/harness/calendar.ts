import type { Phone } from '../../e2e/phone'
import { frameTimes, timeTap } from './browser'

/** Taps nine days of March on Home's calendar, and answers the time from each tap to its frame. */
export async function tapDays({ page }: Phone): Promise<number[]> {
  const times = []
  for (const date of [3, 9, 12, 20, 27, 6, 14, 10, 2]) {
    const day = page.getByRole('button', { name: new RegExp(`^${date} March\\b`) })
    times.push(await timeTap(day, `[aria-label^="${date} March"][aria-label$="selected"]`))
  }
  return times
}

/** Swipes seven months back, and answers the longest frame of each swipe. */
export async function swipeMonths({ page, finger }: Phone): Promise<number[]> {
  const longest = []
  for (let swipe = 0; swipe < 7; swipe++) {
    const frames = await frameTimes(page, async () => {
      await finger.swipe({ x: 100, y: 320 }, 'right')
      await page.waitForTimeout(1200)
    })
    longest.push(Math.max(...frames))
  }
  return longest
}
