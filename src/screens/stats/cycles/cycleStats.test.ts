/*
 * Runs period and phase histories through a test app and checks the statistics that its
 * StatService returns, then the chart maximum and the chart columns made from them. The clock
 * stands at 10:00 on 15 March 2026, and the expected lengths of running cycles and open periods
 * depend on that day. The last test calls the date parser directly, without an app.
 */
import { describe, expect, test } from 'vitest'

import type { History } from '@/shell/testing/History'
import { startTestApp } from '@/shell/testing/startTestApp'

import { getCycleChartMax, getPhaseChartRecords } from './phaseChartRecords'
import { parsePhaseDayTime } from './phaseSpans'

const setting = { periodDays: 28, predictionMethod: 'configured' } as const

async function getStats(history: History) {
  // The shared setting comes first in the spread, so a setting in a case's own history would
  // replace it whole.
  const app = await startTestApp({ now: '2026-03-15T10:00', history: { setting, ...history } })
  return app.StatService.getAvgStatDays()
}

describe('cycles', () => {
  // earlyBy is 28 minus the days since the period before: 26 days give 2, 31 give -3. The first
  // period has 0, and null means that a phase lay in between.
  type Column = [date: string, cycle: number, bleeding: number, earlyBy: number | null, current?: true]

  // For the early and late periods, the averages are (26 + 31 + 29) / 3 = 28.7 and (4 + 5 + 5) / 3
  // = 4.7. In the case with the gap, 120 days are cut to a cycle of 56, but earlyBy keeps the full
  // distance: 28 - 120 = -92.
  test.each<{ name: string; history: History; columns: Column[]; averages: [cycle: number, period: number] }>([
    { name: 'no periods', history: {}, columns: [], averages: [0, 0] },
    {
      name: 'early and late; the running cycle and period stay out of the averages',
      history: { periods: [['2025-12-16', '2025-12-19'], '2026-01-11', '2026-02-11', ['2026-03-12', '2026-03-19']] },
      columns: [
        ['12.16', 26, 4, 0],
        ['1.11', 31, 5, 2],
        ['2.11', 29, 5, -3],
        ['3.12', 4, 4, -1, true],
      ],
      averages: [28.7, 4.7],
    },
    {
      name: 'overlapping periods are one, touching ones are two',
      history: { periods: ['2026-02-01', ['2026-02-04', '2026-02-09'], '2026-03-01', ['2026-03-06', '2026-03-09']] },
      columns: [
        ['2.1', 28, 9, 0],
        ['3.1', 5, 5, 0],
        ['3.6', 10, 4, 23, true],
      ],
      averages: [16.5, 6],
    },
    {
      name: 'a gap in the records and a forgotten end are cut to their limits',
      history: { periods: [['2025-11-01', '2025-11-30'], '2026-03-01'] },
      columns: [
        ['11.1', 56, 10, 0],
        ['3.1', 15, 5, -92, true],
      ],
      averages: [56, 7.5],
    },
    {
      name: 'a cycle with a pregnancy is drawn but not averaged, and the next period is neither early nor late',
      history: {
        periods: ['2025-03-01', '2025-03-31', '2026-03-01'],
        phases: [{ type: 'pregnancy', start: '2025-04-20', end: '2026-01-10' }],
      },
      columns: [
        ['3.1', 30, 5, 0],
        ['3.31', 56, 5, -2],
        ['3.1', 15, 5, null, true],
      ],
      averages: [30, 5],
    },
    {
      name: 'no cycle is current once a phase has begun',
      history: { mode: 'noPeriod', periods: ['2026-03-01'], phases: [{ type: 'noPeriod', start: '2026-03-15' }] },
      columns: [['3.1', 15, 5, 0]],
      averages: [0, 5],
    },
  ])('$name', async ({ history, columns, averages }) => {
    const { records, avgPeriodDays, avgDurationDays } = await getStats(history)
    expect(
      records.map(({ dateStr, values, preDays, isCurrent }) => [
        dateStr,
        values[0]?.value,
        values[0]?.value2,
        preDays,
        ...(isCurrent ? [true] : []),
      ]),
    ).toEqual(columns)
    expect([avgPeriodDays, avgDurationDays]).toEqual(averages)
  })
})

describe('the cycle chart', () => {
  test.each([
    { periods: [], max: 30 },
    { periods: [-40, -7], max: 40 },
  ])('reaches $max with periods on the days $periods', async ({ periods, max }) => {
    // Without periods the configured 28 rounds up to 30. Periods 33 days apart need 33 + 3 = 36,
    // which rounds up to 40.
    expect(getCycleChartMax(await getStats({ periods }))).toBe(max)
  })

  test('a phase takes columns by its length, behind the cycle that begins with it', async () => {
    // The pregnancy lasts 280 days: 7 columns at a maximum of 40, and 10 instead of 28 at a
    // maximum of 10, because of the limit. The 15 days of the second phase round to 0 columns but
    // still get one. The last phase begins after today, so it makes no span.
    const { records, phaseSpans } = await getStats({
      periods: ['2025-03-01', '2026-03-01'],
      phases: [
        { type: 'pregnancy', start: '2025-03-01', end: '2025-12-05' },
        { type: 'noPeriod', start: '2026-01-01', end: '2026-01-15' },
        { type: 'noPeriod', start: '2026-04-01' },
      ],
    })
    // The later columns of a phase have neither date nor year, and trim leaves just their type.
    const describeColumns = (max: number) =>
      getPhaseChartRecords(records, phaseSpans, max).map(({ phaseType, dateStr, yearStr }) =>
        `${phaseType ?? 'cycle'} ${dateStr} ${yearStr}`.trim(),
      )
    expect(describeColumns(40)).toEqual([
      'cycle 3.1 2025',
      'pregnancy 3.1',
      ...Array<string>(6).fill('pregnancy'),
      'noPeriod 1.1 2026',
      'cycle 3.1',
    ])
    expect(describeColumns(10).filter((column) => column.startsWith('pregnancy'))).toHaveLength(10)
  })
})

// A string is read by its leading date alone, so the 23:30 UTC behind it cannot shift the day.
// Months in Date count from 0, so 2 is March.
test.each([
  ['2026-3-7T23:30:00Z', new Date(2026, 2, 7).getTime()],
  [new Date(2026, 2, 7, 15).getTime(), new Date(2026, 2, 7).getTime()],
  ['soon', null],
  ['', null],
])('the phase date %j', (value, time) => {
  expect(parsePhaseDayTime(value)).toBe(time)
})
