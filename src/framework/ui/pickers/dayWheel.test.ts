/*
 * Checks the list of days on offer and how a given date is moved onto it.
 */
import { afterEach, expect, test, vi } from 'vitest'

import { dayOffsets, dayOptions, limitDateTime } from './dayWheel'

afterEach(() => void vi.unstubAllEnvs())

// Berlin's clocks go back on 2026-10-25, a day of 25 hours: steps of 24 hours would list it twice.
test('days beyond the usual year are listed once each, across a clock change', () => {
  vi.stubEnv('TZ', 'Europe/Berlin')
  const today = new Date('2025-10-20T10:00')
  const days = dayOptions(today, dayOffsets(new Date('2026-10-27T09:30'), today, false))

  expect(days[0]?.label).toBe('2024-10-20')
  expect(days.slice(-4)).toEqual(
    ['2026-10-24', '2026-10-25', '2026-10-26', '2026-10-27'].map((label) => ({
      label,
      value: new Date(`${label}T00:00`).getTime(),
    })),
  )
})

// Seconds are dropped in each case. Past days reach back 300 from 2026-03-15, to 2025-05-19, and a
// date outside that range lands on the nearer end.
test.each([
  { given: '2026-03-20T09:30:45', pastOnly: false, shown: '2026-03-20T09:30' },
  { given: '2026-03-20T09:30:45', pastOnly: true, shown: '2026-03-15T09:30' },
  { given: '2020-01-01T09:30:45', pastOnly: true, shown: '2025-05-19T09:30' },
])('$given opens as $shown (past only: $pastOnly)', ({ given, pastOnly, shown }) => {
  expect(limitDateTime(new Date(given), new Date('2026-03-15T10:00'), pastOnly)).toEqual(new Date(shown))
})
