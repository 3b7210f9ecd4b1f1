import { afterEach, expect, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import type { History } from '@/shell/testing/History'

import { daysOf } from '../days'
import { date, day, offsetOf, ovulation, startCycle } from '../testing/startCycle'
import type { MarkedDates } from './monthMarks'

const LETTERS: Record<string, string> = {
  period: 'P',
  predictPeriod: 'p',
  ovulation: 'o',
  follicular: 'f',
  luteal: 'l',
}
const draw = (marks: MarkedDates, start: number, length: number) =>
  daysOf({ start, end: start + length - 1 })
    .map((offset) => LETTERS[marks[date(offset)]?.dayType ?? ''] ?? '.')
    .join('')

afterEach(() => void vi.unstubAllEnvs())

const luteal = { ovulationType: 'luteal' } as const

test.each<History & { name: string; from: number; days: string }>([
  {
    name: 'a running period and the window before the next',
    periods: [-2],
    from: -2,
    days: 'PPPpp....oooooooooo.........ppppp.',
  },
  {
    name: 'periods only',
    periods: [-2],
    setting: { ovulationType: 'none' },
    from: -2,
    days: 'PPPpp.......................ppppp.',
  },
  {
    name: 'both halves of a cycle',
    periods: [-2],
    setting: luteal,
    from: -2,
    days: 'PPPppfffffffffllllllllllllllpppppf',
  },
  {
    name: 'a recorded ovulation divides them',
    periods: [-28, 0],
    events: [ovulation(-10)],
    setting: luteal,
    from: -28,
    days: 'PPPPPfffffffffffffllllllllllP',
  },
  {
    name: 'a gap too long for one cycle',
    periods: [-60, 0],
    setting: luteal,
    from: -26,
    days: '...fffffffffllllllllllllllP',
  },
  {
    name: 'an early ovulation in such a gap',
    periods: [-60, 0],
    events: [ovulation(-20)],
    setting: luteal,
    from: -31,
    days: '..ffffffffflllllllllllllll.....P',
  },
  { name: 'no ovulation is expected in a short cycle', periods: [-18, 0], from: -18, days: 'PPPPP.............P' },
  {
    name: 'a phase has no fertile days, nor those after an ovulation that it rules out',
    periods: [[-30, -29], 0],
    phases: [{ type: 'noPeriod', start: -20, end: -13 }],
    from: -30,
    days: 'PP............................P',
  },
  {
    name: 'nor does one have halves of a cycle',
    periods: [-28, 0],
    phases: [{ type: 'noPeriod', start: -20, end: -17 }],
    setting: luteal,
    from: -28,
    days: 'PPPPPfff....ffllllllllllllllP',
  },
  {
    name: 'a window does not reach back over a period',
    periods: [-18, [-4, -3]],
    events: [ovulation(-1)],
    from: -8,
    days: '....PPoooooo.',
  },
])('day types: $name', async ({ from, days, ...history }) => {
  const { cycle } = await startCycle(history)
  expect(draw(cycle.getMonthMarkedDates(day(0)), from, days.length)).toBe(days)
})

test('an ovulation on a first day belongs to both cycles; one on the expected day is listed once', async () => {
  const { cycle } = await startCycle({ periods: [-56, -28, 0], events: [ovulation(-28), ovulation(-14)] })
  expect(cycle.getOvulateDays(cycle.getPeriods())).toEqual([
    { time: day(-70), isPredict: true },
    { time: day(-28), isRecord: true },
    { time: day(-42), isPredict: true },
    { time: day(-28), isRecord: true },
    { time: day(-14), isRecord: true, isPredict: true },
  ])
  expect(cycle.getMonthMarkedDates(day(0))[date(-14)]).toMatchObject({ recordOvulation: true, predictOvulation: true })
  expect(cycle.getPeriodMarkedDates(-1).days[14]).toMatchObject({ recordOvulation: true, predictOvulation: false })
})

test('only days with something to show are marked, with the icons of her focus events', async () => {
  const { Flow, Pain, Sex, Weight } = EventType
  const { cycle } = await startCycle({
    events: [
      { day: -1, event: Flow, value: 1 },
      { day: -1, event: Flow, value: 2 },
      { day: -1, event: Pain, value: 2 },
      { day: -1, event: Weight, value: 55 },
      { day: -2, event: Sex, value: 1 },
    ],
    setting: {
      closedEvents: [Sex],
      focusEvents: [
        null,
        { eventType: Flow, value: 2, iconKey: 'drop' },
        { eventType: Pain, value: 2, iconKey: 'strong' },
        { eventType: Pain, iconKey: 'any' },
        { eventType: Weight, iconKey: 'any' },
      ],
    },
  })
  expect(cycle.getMonthMarkedDates(day(0))).toEqual({
    [date(-1)]: {
      dayType: 'normal',
      hasEvent: true,
      time: day(-1),
      focusEventIcons: ['drop', 'any'],
      periodStart: false,
    },
  })
})

test('a span is marked from end to end', async () => {
  const { cycle } = await startCycle({ periods: [-400, -200, -10] })
  const starts = Object.values(cycle.getSpanMarkedDays(day(-400), day(0))).filter(({ periodStart }) => periodStart)
  expect(starts.map(({ time }) => offsetOf(time))).toEqual([-400, -200, -10])
})

test.each([
  { name: 'the current cycle', periods: [-40, -10], offset: 0, span: [-10, 17], periodStart: true },
  { name: 'the one before', periods: [-40, -10], offset: -1, span: [-40, -11], periodStart: true },
  { name: 'the next', periods: [-40, -10], offset: 1, span: [18, 45], periodStart: false },
  { name: 'a usual cycle before her first', periods: [-10], offset: -1, span: [-38, -11], periodStart: false },
  { name: 'a new cycle once a start is due', periods: [-30], offset: 0, span: [0, 27], periodStart: false },
  { name: 'a cycle from today without any period', periods: [], offset: 1, span: [28, 55], periodStart: false },
])('the circle shows $name', async ({ periods, offset, span, periodStart }) => {
  const { days } = (await startCycle({ periods })).cycle.getPeriodMarkedDates(offset)
  expect([days[0]?.dateStr, days.at(-1)?.dateStr]).toEqual(span.map(date))
  expect(days[0]?.periodStart).toBe(periodStart)
})

test('the circle names no ovulation that lies in a phase', async () => {
  const { cycle } = await startCycle({
    periods: [-28, 0],
    events: [ovulation(-20), ovulation(-18), ovulation(-15)],
    phases: [{ type: 'noPeriod', start: -16, end: -12 }],
  })
  expect(cycle.getPeriodMarkedDates(-1)).toMatchObject({ recordOvulateTime: day(-18), predictOvulateTime: 0 })
  expect(cycle.getPeriodMarkedDates(0)).toMatchObject({ recordOvulateTime: 0, predictOvulateTime: day(14) })
})

test('in the health mode the circle shows a month', async () => {
  const { cycle } = await startCycle({
    mode: 'health',
    periods: [-10],
    events: [ovulation(-2), { day: -1, event: EventType.Weight, value: 55 }],
  })
  const { days } = cycle.getPeriodMarkedDates(-1)
  expect(days.map(({ dayType }) => dayType)).toEqual(Array(30).fill('normal'))
  expect(days.filter(({ hasEvent }) => hasEvent)).toMatchObject([{ dateStr: '2026-06-30' }])
})

test('a day without midnight shifts none of the marks after it', async () => {
  vi.stubEnv('TZ', 'America/Santiago')
  const { cycle } = await startCycle({ periods: ['2026-09-06'] }, '2026-09-10')
  const marks = cycle.getMonthMarkedDates(Date.now())
  expect(marks['2026-09-06']).toMatchObject({ periodStart: true, time: new Date('2026-09-06T01:00').getTime() })
  expect(marks['2026-09-20']).toMatchObject({ predictOvulation: true, time: new Date('2026-09-20T00:00').getTime() })
  expect(cycle.getPeriodMarkedDates().days).toHaveLength(28)
})
