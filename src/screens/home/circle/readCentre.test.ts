import { expect, onTestFinished, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { History } from '@/shell/testing/History'
import { startTestApp } from '@/shell/testing/startTestApp'

import { readCentre } from './readCentre'
import { getShownDay, type PeriodOffset, readRing } from './readRing'

const { parseDateStr, getFormatDate, getTodayTime } = DateTimeUtil

async function look(history: History, day: string, offset: PeriodOffset = 0, today = '2026-03-15') {
  const app = await startTestApp({
    now: `${today}T10:00`,
    history: { ...history, settings: { language: 'en', ...history.settings } },
  })
  const ring = readRing(app, offset)
  const centre = readCentre(app, ring, getShownDay(ring.days, parseDateStr(day), getTodayTime()))
  const span = [ring.days[0], ring.days.at(-1)].map((end) => getFormatDate(end?.time))
  return { ring, span, centre, text: `${centre.caption} | ${centre.value} | ${centre.footnote}` }
}

/** The next period is due on 29 March, and so the ovulation on 15 March. */
const cycle = { periods: ['2026-02-01', '2026-03-01'] } satisfies History
const ovulated = { ...cycle, events: [{ day: '2026-03-13', event: EventType.Ovulation, value: 1 }] } satisfies History
const pregnant = {
  mode: 'pregnancy',
  periods: ['2025-12-05'],
  phases: [{ type: 'pregnancy', start: '2025-12-05' }],
} satisfies History
const paused = (start: number) =>
  ({ mode: 'noPeriod', periods: [start - 10], phases: [{ type: 'noPeriod', start }] }) satisfies History

test.each<[History, string, PeriodOffset, string]>([
  [cycle, '2026-03-03', 0, 'Period | Day 3 | 2026-03-03'],
  [cycle, '2026-03-14', 0, 'To Pred. Ov. | In 1 Day | 2026-03-14'],
  [cycle, '2026-03-15', 0, 'Pred. Ov. | Today | 2026-03-15'],
  [cycle, '2026-03-16', 0, 'To Next Period | In 13 Days | 2026-03-16'],
  [cycle, '2026-02-28', -1, 'To Next Period | In 1 Day | 2026-02-28'],
  [cycle, '2026-04-01', 1, 'Pred. Period | Day 4 | 2026-04-01'],
  [cycle, '2026-03-15', 1, 'Pred. Period | Day 1 | 2026-03-29'],
  [ovulated, '2026-03-10', 0, 'To Ovulation | In 3 Days | 2026-03-10'],
  [ovulated, '2026-03-13', 0, 'Ov. | On Day | 2026-03-13'],
  [{}, '2026-03-15', 0, 'To Next Period | In ? Days | 2026-03-15'],
  [pregnant, '2026-03-15', 0, '2nd Tri | 14w + 2d | 2026-03-15'],
  [{ ...pregnant, periods: [] }, '2026-03-15', 0, '2nd Tri | 14w + 2d | 2026-03-15'],
  [{ ...paused(-115), periods: [] }, '2026-03-15', 0, 'No Period | No Period: Day 116 | 2026-03-15'],
  [{ mode: 'pregnancy' }, '2026-03-15', 0, 'Pregnancy | Set the start date first | 2026-03-15'],
  [paused(-40), '2026-03-15', 0, 'No Period | No Period: Day 41 | 2026-03-15'],
  [paused(-1499), '2026-03-15', 0, 'No Period | No Period: Day 999+ | 2026-03-15'],
  [paused(-2), '2026-03-10', 0, 'No Period | Start date is not set | 2026-03-10'],
  [{ mode: 'health' }, '2026-03-15', -1, '2026 | 02-01 | Sun'],
  [{ mode: 'health', settings: { language: 'zh' } }, '2026-03-31', 0, '2026 | 03-31 | 周二'],
])('the centre of ring %#', async (history, day, offset, text) => {
  expect((await look(history, day, offset)).text).toBe(text)
})

test.each<[PeriodOffset, string[]]>([
  [-1, ['2026-01-30', '2026-02-26']],
  [0, ['2026-02-27', '2026-03-26']],
  [1, ['2026-03-27', '2026-04-23']],
])('a pregnancy goes round in turns of four weeks: turn %i', async (offset, span) => {
  const seen = await look(pregnant, '2026-03-15', offset)
  expect(seen.span).toEqual(span)
  expect(seen.ring.days.every(({ phases }) => phases?.pregnancy)).toBe(true)
})

test.each([0, -27, -28, -87, -279, -300])('the ring of a pregnancy since day %i holds today', async (start) => {
  for (const periods of [[], [start - 30], [start - 58, start - 30]]) {
    const history = { mode: 'pregnancy', periods, phases: [{ type: 'pregnancy', start }] } satisfies History
    expect((await look(history, '2026-03-15')).centre.footnote).toBe('2026-03-15')
  }
})

test('the next turn of a pause begins where the current one ends', async () => {
  expect((await look(paused(-2), '2026-03-15', 0)).span).toEqual(['2026-03-03', '2026-03-30'])
  expect((await look(paused(-2), '2026-03-15', 1)).span).toEqual(['2026-03-31', '2026-04-27'])
})

test('the health mode shows a month without periods or phases', async () => {
  const { span, ring } = await look(
    { ...cycle, mode: 'health', phases: [{ type: 'noPeriod', start: -5, end: -2 }] },
    '2026-03-15',
  )
  expect(span).toEqual(['2026-03-01', '2026-03-31'])
  expect(ring.days.filter(({ dayType, phases }) => dayType !== 'normal' || phases)).toEqual([])
})

test('the centre offers the start date only to a pregnancy that has none', async () => {
  expect((await look({ mode: 'pregnancy' }, '2026-03-15')).centre.offersStartDate).toBe(true)
  const begunLater = { ...cycle, mode: 'pregnancy', phases: [{ type: 'pregnancy', start: -2 }] } satisfies History
  expect((await look(begunLater, '2026-03-10')).centre).toMatchObject({ isHint: true, offersStartDate: false })
})

test.each([
  ['America/Santiago', '2026-09-04', '2026-09-06', '2026-09-08'],
  ['Europe/Berlin', '2026-10-23', '2026-10-25', '2026-10-27'],
])('a change of the clocks in %s adds no day and takes none', async (zone, begin, changeDay, today) => {
  vi.stubEnv('TZ', zone)
  onTestFinished(() => void vi.unstubAllEnvs())
  expect((await look({ periods: [begin] }, changeDay, 0, today)).text).toBe(`Period | Day 3 | ${changeDay}`)
  expect((await look({ periods: [begin] }, today, 0, today)).text).toBe(`Period | Day 5 | ${today}`)
})
