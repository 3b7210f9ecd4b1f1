/*
 * Checks how a changed date is held within the calendar and the limits, and which entries the
 * wheels then list. Every case passes the same `today`, so the results do not depend on the day of
 * the run.
 */
import { expect, test } from 'vitest'

import { DateTimeUtil } from '../../dates/DateTimeUtil'
import { changeDate, listDateParts } from './dateWheels'

/**
 * Without a zone the string is read as local time, which is also what the date functions use.
 */
const at = (day: string) => new Date(`${day}T08:15:30`)
const today = at('2026-02-10')

// With `noFuture`, 2025-03-31 turned to 2026 has its month lowered from 3 to 2, and only then its
// day from 31 to 10. The 3rd of August becomes the 3rd of February, as 3 is below 10.
test.each([
  { name: 'a leap day turned to a common year', from: '2024-02-29', change: { year: 2025 }, to: '2025-02-28' },
  { name: 'a 31st turned to February', from: '2024-01-31', change: { month: 2 }, to: '2024-02-29' },
  { name: 'the future is open by default', from: '2025-03-31', change: { year: 2026 }, to: '2026-03-31' },
  {
    name: 'month and day are limited together',
    from: '2025-03-31',
    change: { year: 2026 },
    noFuture: true,
    to: '2026-02-10',
  },
  {
    name: 'an earlier day of this month stays',
    from: '2025-08-03',
    change: { year: 2026 },
    noFuture: true,
    to: '2026-02-03',
  },
  { name: 'a later year keeps an earlier month', from: '2030-01-31', change: {}, noFuture: true, to: '2026-01-31' },
  { name: 'last year is not limited', from: '2025-08-20', change: {}, noFuture: true, to: '2025-08-20' },
])('$name', ({ from, change, noFuture, to }) => {
  expect(DateTimeUtil.getDateTimeStr(changeDate(at(from), change, { noFuture }, today))).toBe(`${to} 08:15:30`)
})

// January 2026 keeps all 31 days, because only the month of `today` is cut short. The year 1980
// lies before 2026 - 20 = 2006, so the list starts there instead.
test.each([
  { day: '2026-02-01', limits: {}, years: [2006, 2036], months: 12, days: 28 },
  { day: '2026-02-01', limits: { noFuture: true, postYears: 2 }, years: [2024, 2026], months: 2, days: 10 },
  { day: '2026-01-05', limits: { noFuture: true }, years: [2006, 2026], months: 2, days: 31 },
  { day: '1980-02-05', limits: { noFuture: true }, years: [1980, 2026], months: 12, days: 29 },
])('the wheels around $day with $limits', ({ day, limits, years, months, days }) => {
  const lists = listDateParts(at(day), limits, today)
  expect([lists.year[0], lists.year.at(-1)]).toEqual(years)
  expect([lists.month.length, lists.day.length]).toEqual([months, days])
})
