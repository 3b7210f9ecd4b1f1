/*
 * Checks, in a test app with a seeded history, which records count as signs of a period and on
 * which days a new one may have begun.
 */
import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { startTestApp } from '@/shell/testing/startTestApp'

import { getPeriodEventCount, mayBeFirstDay } from './periodSignals'

// Flow counts by being logged, whatever its value. Colour and pain count only with a value other
// than 0.
test.each([
  { name: 'the lightest flow', event: EventType.Flow, value: 4, count: 1 },
  { name: 'pain', event: EventType.Pain, value: 1, count: 1 },
  { name: 'no pain', event: EventType.Pain, value: 0, count: 0 },
  { name: 'the first colour', event: EventType.FlowColor, value: 0, count: 0 },
  { name: 'a mood', event: EventType.Feeling, value: 1, count: 0 },
])('$name counts as $count signs of a period', async ({ event, value, count }) => {
  const app = await startTestApp({ history: { events: [{ day: 0, event, value }] } })
  expect(getPeriodEventCount(app.EventService.getEventsByDate())).toBe(count)
})

// Each number is a start, in days from today: -4 makes today the fifth day of that period, -5 the
// sixth.
test.each([
  { name: 'four weeks after a start', periods: [-28], can: true },
  { name: 'the day after the estimated end of a period', periods: [-5], can: false },
  { name: 'a day within a period', periods: [-4], can: false },
])('$name: a new period can have begun is $can', async ({ periods, can }) => {
  const app = await startTestApp({ history: { periods } })
  expect(mayBeFirstDay(app.PeriodService, Date.now(), app.MemberService.getCurMemberKey())).toBe(can)
})
