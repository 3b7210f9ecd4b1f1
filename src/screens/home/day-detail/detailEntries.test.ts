/*
 * Checks which rows a day's time line gets and at what clock time, using a test app whose cycle
 * data is set up per test. Days are given relative to day 0, which also serves as today. The cases
 * centre on stored times that belong to another date and on ends that must not be listed yet.
 */
import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { atHour, day, startCycle } from '@/engine/cycle/testing/startCycle'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { TestApp } from '@/shell/testing/startTestApp'
import { getFixedT } from '@/texts/AppI18n'

import { getDetailEntries } from './detailEntries'

/**
 * Reduces each entry to its clock and value name, in the order returned, so a wrong sort fails as
 * well.
 */
const rows = (app: TestApp, on: number) =>
  getDetailEntries(app, getFixedT('en'), day(on), day(0)).map(
    ({ eventTime, valueName }) => `${DateTimeUtil.getFormatTime(eventTime, true, true, false)} ${valueName}`,
  )

test('values and boundaries form one time line, with the types she has switched off', async () => {
  const { app } = await startCycle({
    setting: { closedEvents: [EventType.Weight] },
    periods: [0],
    phases: [
      // Its time was written while the phase ended on another day.
      { type: 'noPeriod', start: -50, end: 0, extra: { endTime: atHour(-5, 11) } },
      { type: 'pregnancy', start: 0, end: 279, extra: { beginTime: atHour(0, 6) } },
    ],
    events: [
      { day: 0, event: EventType.Diary, value: 'twelve units', at: '22:00' },
      { day: 0, event: EventType.Weight, value: 55, at: '07:30' },
    ],
  })
  // The resumed period shows 11:00 although that time was stored for day -5: only its clock is
  // used. The diary row gives the length of its text, 12 characters, not the text itself.
  expect(rows(app, 0)).toEqual([
    '06:00 Preg Start',
    '07:30 55 kg',
    '09:00 Start',
    '11:00 Period Resumes',
    '22:00 12chars',
  ])
})

test('what she logs for yesterday stands at its clock time, as the rest of that day does', async () => {
  const { app } = await startCycle({ events: [{ day: -1, event: EventType.Weight, value: 55, at: '20:00' }] })
  // The value carries today's time but is logged for yesterday. Sorted by its raw time it would
  // come after the 20:00 row.
  await app.EventService.addEventValue(EventType.HeartRate, day(-1), { time: Date.now(), value: 70 })
  expect(rows(app, -1)).toEqual(['09:00 70 bpm', '20:00 55 kg'])
})

test('the end of a period is listed once its day has come', async () => {
  const { app } = await startCycle({
    periods: [
      [-30, -26],
      [-1, 3],
    ],
  })
  // Day -26 is a past end, day -27 lies inside the period without being a boundary, and day 3 is
  // an end still ahead.
  expect([-26, -27, 3].map((on) => rows(app, on))).toEqual([['09:00 End'], [], []])
})

test('a pregnancy has no end before she records one', async () => {
  const { app, cycle } = await startCycle({ phases: [{ type: 'pregnancy', start: -279, end: 0 }] })
  // The record's end falls on this very day, yet it gives no row until an end is recorded.
  expect(rows(app, 0)).toEqual([])
  await cycle.updatePhaseEndDate(null, cycle.getRecords('phases')[0]!.recordKey, day(0))
  expect(rows(app, 0)).toEqual(['09:00 Preg End'])
})

test('a period of one day never ends before it starts', async () => {
  const { app, cycle } = await startCycle({ periods: [[0, 0]] })
  // The start moves past the clock of the end, so the end is shown one minute after it.
  await cycle.updatePeriodStartTime(day(0), atHour(0, 14))
  expect(rows(app, 0)).toEqual(['14:00 Start', '14:01 End'])
})
