/*
 * Measures the Home tab in two ways: its start with ten years of records against an empty one, and
 * its calendar under taps and month swipes on a slowed page. `timeStarts` slows its phones by
 * itself, while the second test has to do so first.
 */
import { tenYears } from '@/shell/testing/tenYears'

import { test } from '../e2e/phone'
import { slowDown } from './harness/browser'
import { swipeMonths, tapDays } from './harness/calendar'
import { percentile, report } from './harness/figures'
import { timeStarts } from './harness/starts'

test('the start of the Home tab', async ({ phone }) => {
  // Each with a real disk: the files of a private window lie in another process, and reading them takes much longer.
  await phone.start({ history: {}, killable: true })
  const other = await phone.another({ history: tenYears(), killable: true })
  const [empty = NaN, full = NaN] = await timeStarts([phone, other])
  report({ name: 'Home with ten years, against an empty one', value: full / empty, unit: '×', atMost: 1.25 })
  report({ name: '  empty, slowed', value: empty, unit: 'ms' })
  report({ name: '  ten years, slowed', value: full, unit: 'ms' })
})

test('the calendar under her thumb', async ({ phone }) => {
  const page = await phone.start({ history: { ...tenYears(), setting: { calendarMarker: 'durationDay' } } })
  await slowDown(page)

  // The taps come before the swipes, because they look for days of March and the swipes leave that
  // month.
  const taps = await tapDays(phone)
  report({ name: 'A tap on a day, to its frame, slowed', value: percentile(taps, 0.5), unit: 'ms', atMost: 100 })

  const longest = await swipeMonths(phone)
  // Seven months back from March 2026 is August 2025, so this fails if a swipe did not turn its
  // month.
  await page.getByText('2025-08', { exact: true }).waitFor()
  report({
    name: 'The longest frame of a month swipe, slowed',
    value: percentile(longest, 0.5),
    unit: 'ms',
    atMost: 50,
  })
})
