import type { History } from '@/shell/testing/History'
import { tenYears } from '@/shell/testing/tenYears'

import { type Phone, test } from '../e2e/phone'
import { frameTimes, slowDown, timeTap } from './harness/browser'
import { percentile, report } from './harness/figures'
import { watchStarts } from './harness/starts'

const day = (phone: Phone, name: string) => phone.page.getByRole('button', { name: new RegExp(`^${name}\\b`) })

test('the start of the Home tab', async ({ phone }) => {
  const empty = await timeToCalendar(phone, {})
  const full = await timeToCalendar(phone, tenYears())
  report({ name: 'Home with ten years, against an empty one', value: full / empty, unit: '×', atMost: 1.5 })
  report({ name: '  empty, slowed', value: empty, unit: 'ms' })
  report({ name: '  ten years, slowed', value: full, unit: 'ms' })
})

test('the calendar under her thumb', async ({ phone }) => {
  const page = await phone.start({ history: { ...tenYears(), setting: { calendarMarker: 'durationDay' } } })
  await slowDown(page)

  const taps = []
  for (const date of [3, 9, 12, 20, 27, 6, 14, 10, 2])
    taps.push(await timeTap(day(phone, `${date} March`), `[aria-label^="${date} March"][aria-label$="selected"]`))
  report({ name: 'A tap on a day, to its frame, slowed', value: percentile(taps, 0.5), unit: 'ms', atMost: 100 })

  const longest = []
  for (let swipe = 0; swipe < 7; swipe++) {
    const frames = await frameTimes(page, async () => {
      await phone.finger.swipe({ x: 100, y: 320 }, 'right')
      await page.waitForTimeout(1200)
    })
    longest.push(Math.max(...frames))
  }
  await page.getByText('2025-08', { exact: true }).waitFor()
  report({
    name: 'The longest frame of a month swipe, slowed',
    value: percentile(longest, 0.5),
    unit: 'ms',
    atMost: 50,
  })
})

async function timeToCalendar(phone: Phone, history: History): Promise<number> {
  await phone.start({ history })
  const timeStart = await watchStarts(phone)
  const times = []
  for (let round = 0; round < 5; round++) times.push(await timeStart())
  return percentile(times, 0.5)
}
