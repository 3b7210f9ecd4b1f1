/*
 * Checks the calendar arithmetic in zones whose clocks change, then month ends, forgiving parsing
 * and formatting. Times are written as local clock texts, which `at` turns into instants under the
 * zone in force, so a test about a zone stubs `TZ` before it makes any instant.
 */
import { afterEach, describe, expect, test, vi } from 'vitest'

import { DateTimeUtil as D } from './DateTimeUtil'

/**
 * Without a zone, a date with a clock time is read as local time; a bare date would be read as
 * UTC.
 */
const at = (text: string) => new Date(text.replace(' ', 'T')).getTime()

afterEach(() => {
  vi.unstubAllEnvs()
  vi.useRealTimers()
})

describe('when the clocks change', () => {
  test.each([
    { zone: 'America/Santiago', day: '2026-09-06' },
    { zone: 'America/Havana', day: '2026-03-08' },
    { zone: 'Asia/Beirut', day: '2026-03-29' },
  ])('a day without midnight starts at 01:00 in $zone', ({ zone, day }) => {
    vi.stubEnv('TZ', zone)
    const start = D.getTodayTime(at(`${day} 15:30`))
    expect(D.getDateTimeStr(start)).toBe(`${day} 01:00:00`)
    expect(D.parseDateStr(day)).toBe(start)
    expect(D.addDaysStr(D.addDaysStr(day, -1), 1)).toBe(day)
  })

  // Two days back from 30 March in Berlin cross a day of 23 hours, so subtracting 48 hours would
  // land at 23:00 on the 27th. In Nuuk 23:30 is skipped into the next day, so the hour before it
  // serves.
  test.each([
    { zone: 'Europe/Berlin', from: '2026-03-28 10:00', days: 1, to: '2026-03-29 10:00:00' },
    { zone: 'Europe/Berlin', from: '2026-10-24 10:00', days: 1, to: '2026-10-25 10:00:00' },
    { zone: 'Europe/Berlin', from: '2026-03-30 00:00', days: -2, to: '2026-03-28 00:00:00' },
    { zone: 'America/Santiago', from: '2026-09-05 00:15', days: 1, to: '2026-09-06 01:15:00' },
    { zone: 'America/Nuuk', from: '2026-03-27 23:30', days: 1, to: '2026-03-28 22:30:00' },
  ])('$from and $days days is $to in $zone', ({ zone, from, days, to }) => {
    vi.stubEnv('TZ', zone)
    expect(D.getDateTimeStr(D.addDays(at(from), days))).toBe(to)
    expect(D.getCalendarDayDiff(at(from), at(to))).toBe(days)
  })

  test('a date and time reads the same on the day of the change', () => {
    vi.stubEnv('TZ', 'Europe/Berlin')
    vi.setSystemTime(at('2026-03-29 12:00'))
    expect(D.parseDateTimeStr('2026-01-10 08:30:05')).toBe(at('2026-01-10 08:30:05'))
  })
})

// Two months before January 2026 is month 2026 * 12 - 2 = 24310, which is year 2025 and month 10,
// November, whose 30 days cap the 31st.
test.each([
  { from: '2026-01-31', months: 1, to: '2026-02-28' },
  { from: '2024-01-31', months: 1, to: '2024-02-29' },
  { from: '2024-02-29', months: 12, to: '2025-02-28' },
  { from: '2026-01-31', months: -2, to: '2025-11-30' },
])('$from and $months months is $to', ({ from, months, to }) => {
  expect(D.addMonths(at(`${from} 09:05`), months)).toBe(at(`${to} 09:05`))
})

test('a month ends two seconds before the next', () => {
  expect(D.getDateTimeStr(D.getMonthLastTime(at('2026-03-10 09:00')))).toBe('2026-03-31 23:59:58')
})

// Each part is held in its range separately, so 30 February passes as a day and rolls over into
// March, while month 13 becomes 12. A missing day counts as 1.
test.each([
  ['2024-2-30', '2024-03-01'],
  ['2026-13-05', '2026-12-05'],
  ['2026-07', '2026-07-01'],
  ['2026-07-04T10:00', '2026-07-04'],
])('the text %s is read as %s', (text, day) => {
  expect(D.getFormatDate(D.parseDateStr(text))).toBe(day)
})

test('there is no difference to a date that cannot be read', () => {
  expect([D.getCalendarDayDiff('', '2026-01-01'), D.getCalendarDayDiff('2026-01-01', 'soon')]).toEqual([null, null])
})

test('a clock time out of range is held within the day', () => {
  // The missing seconds take their minimum, 0.
  expect(D.getFormatTime(D.parseNowTimeStr('25:70'))).toBe('23:59:00')
})

test('texts hold the chosen parts', () => {
  const time = at('2026-03-01 09:05')
  expect(D.getFormatDate(time, true, true, true, '.')).toBe('2026.03.01')
  expect(D.getFormatDate(time, false)).toBe('03-01')
  expect(D.getFormatTime(time, true, true, false)).toBe('09:05')
})
