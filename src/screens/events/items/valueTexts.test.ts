/*
 * Checks the two texts of a listed entry together, in English and seen from 10 March 2026.
 */
import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import type { EventValue } from '@/domain/records'
import { getFixedT } from '@/texts/AppI18n'

import { getTimeInfo, getValueInfo } from './valueTexts'

const t = getFixedT('en')
/**
 * Takes the day and time, as in '09T23:00'. Without a zone the string is read as local time, so
 * the expected clock times do not depend on where the test runs.
 */
const at = (text: string) => new Date(`2026-03-${text}`).getTime()
const span = (s: string, e: string) => ({ type: 'span', s: at(s), e: at(e) }) as const

// The second case stores 8 but expects 6h 30m, as the span wins over the value. The fourth has
// both ends of a span but another `type`, so no time is shown.
test.each<[EventType, Omit<EventValue, 'time'>, string, string]>([
  [EventType.Sleep, { value: 8, ...span('09T23:00', '10T07:00') }, '8h 0m', 'Yest23:00 - Today07:00'],
  [EventType.Sleep, { value: 8, ...span('10T01:00', '10T07:30') }, '6h 30m', '01:00 - 07:30'],
  [EventType.Sex, { value: 2, ...span('10T23:50', '11T00:10') }, 'Condom', 'Today23:50 - Tom00:10'],
  [EventType.Sex, { value: 2, ...span('10T23:50', '11T00:10'), type: 'none' }, 'Condom', ''],
  [EventType.BloodPressure, { value: 1, systolic: 120, diastolic: 80 }, '120/80 mmHg', '09:05'],
])('a value of type %i, %j, is listed as "%s" and "%s"', (type, fields, value, time) => {
  // This time shows only for types whose entries are not listed by span.
  const vv = { time: at('10T09:05'), ...fields }
  expect([getValueInfo(t, type, vv), getTimeInfo(t, type, vv, at('10T00:00'))]).toEqual([value, time])
})
