/*
 * Checks what the value pages open with and how a sleep moves to another day. The expected times
 * are built from local clock times around one fixed moment, so the tests do not depend on the
 * current date.
 */
import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'

import { moveSleep, newEventValue, openSexValue, openSleepValue } from './openingValues'

/**
 * A date and time without a zone is read as local time.
 */
const at = (text: string) => new Date(`2026-03-${text}`).getTime()
const time = at('10T21:40')

// Weight repeats the last reading or starts at 0, while temperature ignores the last 38 and takes
// its default.
test.each([
  { type: EventType.Weight, last: { time: 1, value: 55.5 }, fields: { value: 55.5 } },
  { type: EventType.Weight, last: undefined, fields: { value: 0 } },
  { type: EventType.Temper, last: { time: 1, value: 38 }, fields: { value: 36.5 } },
  { type: EventType.BloodPressure, last: undefined, fields: { value: 1, systolic: 120, diastolic: 80 } },
])('a new value of type $type starts at $fields', ({ type, last, fields }) => {
  expect(newEventValue(type, time, last)).toEqual({ time, ...fields })
})

test('a new sleep is the night before; an old bare duration stays one', () => {
  const night = { s: at('09T22:00'), e: at('10T06:00') }
  expect(openSleepValue(time)).toEqual({ time, value: 8, type: 'span', ...night })
  expect(openSleepValue(time, { time: 5, value: 7.3 })).toEqual({ time: 5, value: 7.3, type: 'hours', ...night })
})

test('an intimacy without a span is offered the last half hour', () => {
  const span = { type: 'none', s: at('10T21:10'), e: time }
  expect(openSexValue(time)).toEqual({ time, value: 2, ...span })
  expect(openSexValue(time, { time: 5, value: 1 })).toEqual({ time: 5, value: 1, ...span })
})

// The target is given as noon, yet the result keeps midnight, 21:40, 22:00 and 06:00.
test('a night keeps its clock times on another record day', () => {
  expect(moveSleep({ day: at('10T00:00'), vv: openSleepValue(time) }, at('08T12:00'))).toEqual({
    day: at('08T00:00'),
    vv: { time: at('08T21:40'), value: 8, type: 'span', s: at('07T22:00'), e: at('08T06:00') },
  })
})
