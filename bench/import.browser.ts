import { dateOf, dayOfDate } from '@/engine/cycle/days'
import { normalizeRecognizedPeriods } from '@/setup/import/recognizedPeriods'
import { tenYears } from '@/shell/testing/tenYears'

import { test } from '../e2e/phone'
import { frameTimes, slowDown } from './harness/browser'
import { report } from './harness/figures'

test('the list of 120 recognised periods', async ({ phone }) => {
  const today = dayOfDate('2026-03-15')
  const items = Array.from({ length: 120 }, (_, index) => ({ start: dateOf(today - 30 * index), days: 5 }))
  const page = await phone.start({ history: tenYears() })
  await phone.open('ImagePeriodImportResult', {
    records: normalizeRecognizedPeriods(items, [], { today, maxDays: 10 }),
  })
  await page.waitForTimeout(3000)
  await slowDown(page)

  async function measure(name: string, action: () => Promise<unknown>) {
    const frames = await frameTimes(page, async () => {
      await action()
      await page.waitForTimeout(500)
    })
    report({ name, value: Math.max(...frames), unit: 'ms', atMost: 50 })
  }

  // By place: looking a row up by its name would itself take frames.
  await measure('Longest frame of a tick in 120 recognised periods', () => page.touchscreen.tap(60, 320))
  await measure('  of "Select All"', () => page.touchscreen.tap(60, 120))
  await measure('  while they scroll', async () => {
    await page.mouse.move(195, 500)
    for (let step = 0; step < 160; step++) await page.mouse.wheel(0, 40)
  })
})
