import { expect, test } from 'vitest'

import type { DayType } from '@/domain/cycle/DayType'

import { getCycleTimeline, getWidgetModeTimeline } from './timeline'

test.each([
  { name: 'no due date', due: null, end: '2026-10-07', count: 84 },
  { name: 'a due date 200 days on', due: '2026-07-20', end: '2026-07-19', count: 4 },
  { name: 'a due date 196 days on, which leaves no last trimester', due: '2026-07-16', end: '2026-10-07', count: 84 },
])('a pregnancy with $name', ({ due, end, count }) => {
  expect(getWidgetModeTimeline('pregnancy', '2026-01-01', due)).toEqual([
    { type: 'pregnancyEarly', start: '2026-01-01', end: '2026-04-01', count: 91 },
    { type: 'pregnancyMiddle', start: '2026-04-02', end: '2026-07-15', count: 105 },
    { type: 'pregnancyLate', start: '2026-07-16', end, count },
  ])
})

test.each([
  ['pregnancy', null],
  ['noPeriod', 'soon'],
  ['period', '2026-01-01'],
] as const)('the mode %s from %s has no phase timeline', (mode, start) => {
  expect(getWidgetModeTimeline(mode, start)).toEqual([])
})

const march = (first: number, ...types: DayType[]) =>
  types.map((dayType, index) => ({ dayType, dateStr: `2026-03-${first + index}` }))

test.each([
  { opening: 'predictPeriod', last: [{ type: 'predictPeriod', start: '2026-03-14', end: '2026-03-15', count: 2 }] },
  { opening: 'normal', last: [] },
] as const)('ovulation days form one run, before a cycle that opens with $opening', ({ opening, last }) => {
  const current = march(10, 'period', 'ovulation', 'recordOvulation', 'predictOvulation')
  expect(getCycleTimeline(current, march(14, opening, opening, 'luteal'), () => -3)).toStrictEqual([
    { type: 'period', start: '2026-03-10', end: '2026-03-10', count: 1, startPreDays: -3 },
    { type: 'ovulation', start: '2026-03-11', end: '2026-03-13', count: 3 },
    ...last,
  ])
})
