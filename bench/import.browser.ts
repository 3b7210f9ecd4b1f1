/*
 * Measures how smoothly a long list of recognised periods answers to touch on a slowed page. The
 * test opens the list with 120 made-up records, then unticks a row, selects everything and
 * scrolls, and reports the longest frame of each step. The count shown after each tap proves that
 * it took effect before the next step begins.
 */
import { dateOf, dayOfDate } from '@/engine/cycle/days'
import { tenYears } from '@/shell/testing/tenYears'

import { expect, test } from '../e2e/phone'
import { frameTimes, slowDown } from './harness/browser'
import { report } from './harness/figures'

test('the list of 120 recognised periods', async ({ phone }) => {
  const today = dayOfDate('2026-03-15')
  const records = Array.from({ length: 120 }, (_, index) => {
    const end = today - 30 * index
    // Both ends count: a period that ends on day 100 begins on day 96, which makes 5 days.
    return { id: `${index}`, beginDate: dateOf(end - 4), endDate: dateOf(end), days: 5, duplicate: index % 3 === 0 }
  })
  const page = await phone.start({ history: tenYears() })
  await phone.open('ImagePeriodImportResult', { records })
  await page.waitForTimeout(6000)
  await slowDown(page)

  async function measure(name: string, action: () => Promise<unknown>) {
    const frames = await frameTimes(page, async () => {
      await action()
      // Waiting inside the measurement lets frames drawn after the action has returned count too.
      await page.waitForTimeout(500)
    })
    report({ name, value: Math.max(...frames), unit: 'ms', atMost: 50 })
  }

  // By place: looking a row up by its name would itself take frames.
  await measure('Longest frame of a tick in 120 recognised periods', () => page.touchscreen.tap(60, 320))
  await expect(page.getByText('Selected: 119 of 120')).toBeVisible()
  await measure('  of "Select All"', () => page.touchscreen.tap(60, 120))
  await expect(page.getByText('Selected: 120 of 120')).toBeVisible()
  await measure('  while they scroll', async () => {
    for (let swipes = 0; swipes < 4; swipes++) await phone.finger.swipe({ x: 195, y: 650 }, 'up')
  })
})
