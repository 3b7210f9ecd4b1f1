/*
 * Plays a series of taps on one type against a test app, starts the app again and compares what
 * the day then holds. This covers `applyTap` together with the queueing of writes that `saveTap`
 * relies on.
 */
import { expect, test } from 'vitest'

import { getEventInfo } from '@/domain/events/eventCatalogue'
import { EventType } from '@/domain/events/EventType'
import { valuesOf } from '@/engine/events/eventValues'
import { startTestApp } from '@/shell/testing/startTestApp'

import { saveTap } from './tapRule'

// `taps` are the tapped values in order and `left` those that remain. For 2, 3, 3 the day holds
// [2], then [3], then nothing.
test.each([
  { name: 'a single choice replaces the one before', type: EventType.Flow, taps: [2, 3], left: [3] },
  { name: 'a single choice is taken back by a second tap', type: EventType.Flow, taps: [2, 3, 3], left: [] },
  { name: 'several choices add up', type: EventType.Feeling, taps: [1, 2], left: [1, 2] },
  { name: 'one of several is taken back alone', type: EventType.Feeling, taps: [1, 2, 1], left: [2] },
  { name: 'a medicine is logged once more each time', type: EventType.PainKiller, taps: [0, 0, 1], left: [0, 0, 1] },
])('$name, even when no tap waits for the one before', async ({ type, taps, left }) => {
  const app = await startTestApp({ now: '2026-03-15T10:00', history: {} })
  const time = Date.now()

  // `map` starts all the saves before the first is awaited, so each has to build on the ones ahead
  // of it.
  await Promise.all(taps.map((value) => saveTap(app.EventService, getEventInfo(type)!, time, { time, value })))

  // Reads from the restarted app, not from the service that took the taps.
  const { EventService } = await app.restart()
  expect(valuesOf(EventService.getEventByType(type)).map(({ value }) => value)).toEqual(left)
})
