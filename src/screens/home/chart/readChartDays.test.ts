/*
 * Runs readChartDays against a started test app with a given history, and checks which days get a
 * column, which kind each day has and how nights are placed. The days read this way are also fed
 * to getMarkLines and getValueText, so the units are checked from the record through to the label.
 * Days in a history are offsets from today, which is 15 March 2026.
 */
import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { dayOf } from '@/engine/cycle/days'
import type { EventEntry, History } from '@/shell/testing/History'
import { startTestApp } from '@/shell/testing/startTestApp'
import { getFixedT } from '@/texts/AppI18n'

import { getMarkLines, getValueText } from './markLines'
import { readChartDays } from './readChartDays'

const { Weight, Sleep } = EventType
const t = getFixedT('en')
const at = (localTime: string) => new Date(localTime).getTime()
/**
 * The tests that use these look at days only, so one weight serves for all.
 */
const weights = (days: number[]): EventEntry[] => days.map((day) => ({ day, event: Weight, value: 55 }))
/**
 * Both ends are included: range(-6, 0) has seven numbers.
 */
const range = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, step) => from + step)

async function read(history: History, type: EventType = Weight) {
  return readChartDays(await startTestApp({ now: '2026-03-15T10:00', history }), type)
}

// Fewer than six logged days are filled up to six with the days after the last one, and today is
// added if it is not there yet. Three values ending at -2 thus bring -1, 0 and 1, with today
// already among them; 120 values up to yesterday make 121 columns.
test.each([
  { name: 'no value gives the week up to today', logged: [], columns: range(-6, 0) },
  { name: 'a value of more than a year ago is none', logged: [-356], columns: range(-6, 0) },
  { name: 'one value today is followed by five empty days', logged: [0], columns: range(0, 5) },
  { name: 'today joins an old value', logged: [-355], columns: [...range(-355, -350), 0] },
  { name: 'days between values have no column', logged: [-40, -20, -2], columns: [-40, -20, -2, -1, 0, 1] },
  { name: 'six values need no empty day', logged: range(-8, -3), columns: [...range(-8, -3), 0] },
  { name: 'of many, the last 120 and today', logged: range(-150, -1), columns: range(-120, 0) },
])('$name', async ({ logged, columns }) => {
  const days = await read({ events: weights(logged) })
  // Day numbers are compared as offsets, so that 0 is today.
  expect(days.map(({ dateTime }) => dayOf(dateTime) - dayOf(Date.now()))).toEqual(columns)
})

// A kind that is not shown turns into "normal"; its column stays.
test.each<[string, History, string[]]>([
  ['with the fertile days', {}, ['period', 'normal', 'ovulation', 'predictOvulation', 'predictPeriod']],
  ['without them', { setting: { ovulationType: 'none' } }, ['period', 'normal', 'normal', 'normal', 'predictPeriod']],
  ['in the mode of a pregnancy', { mode: 'pregnancy' }, ['period', 'normal', 'normal', 'normal', 'normal']],
  ['in the health mode', { mode: 'health' }, ['normal', 'normal', 'normal', 'normal', 'normal']],
])('the kinds of day %s', async (_name, history, kinds) => {
  const days = await read({ ...history, periods: [-14], events: weights([-14, -8, -2, 0, 14]) })
  // Five logged days are followed by one empty day, which is cut off here.
  expect(days.slice(0, 5).map(({ dayType }) => dayType)).toEqual(kinds)
})

test('a night stands at its waking time, in hours with a fraction', async () => {
  const span = { type: 'span', s: at('2026-03-14T23:00'), e: at('2026-03-15T06:45') } as const
  // The first night is a plain number, where 7.3 comes out as 7 hours 30 minutes, or 7.5. The
  // second is a span from 23:00 to 06:45, 465 minutes or 7.75 hours; its value of 0 is not used.
  const events: EventEntry[] = [
    { day: -2, event: Sleep, value: 7.3, at: '08:00' },
    { day: -1, event: Sleep, value: 0, at: '23:00', ...span },
  ]
  const days = await read({ events }, Sleep)
  expect(days.flatMap(({ values }) => values)).toMatchObject([
    { time: at('2026-03-13T08:00'), value: 7.5 },
    // It is drawn on the day it was logged for, and still knows its record.
    { time: at('2026-03-14T06:45'), value: 7.75, stored: { time: at('2026-03-14T23:00') } },
  ])

  const sleep = { eventType: Sleep, unitKey: undefined }
  // The average of 7.5 and 7.75 is 7.625, or 7 hours 37.5 minutes, shown as 7:38.
  expect(getMarkLines(t, days, sleep)).toMatchObject([{ value: 7.625, label: 'Avg\n7:38' }])
  expect(getValueText(t, sleep, 7.75)).toBe('7h 45m')
})

test('the lines lie in kilograms and read in her unit', async () => {
  const pounds = { eventType: Weight, unitKey: 'lb' }
  const days = await read({ events: [54, 56].map((value) => ({ day: 0, event: Weight, value })) })
  // The value places the line and stays 55 kilograms; just the label is converted to pounds.
  expect(getMarkLines(t, days, pounds, 50)).toMatchObject([
    { value: 55, label: 'Avg\n121.25' },
    { value: 50, label: 'Target\n110.23' },
  ])
  // A target needs no values to have its line, but a target of 0 counts as none.
  expect(getMarkLines(t, [], pounds, 50)).toMatchObject([{ value: 50 }])
  expect(getMarkLines(t, [], pounds, 0)).toEqual([])
})
