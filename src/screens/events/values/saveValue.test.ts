/*
 * Runs saveValue against a started test app with one stored weight, to show that neither a failed
 * write nor a removal in between loses what she entered.
 */
import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { valuesOf } from '@/engine/events/eventValues'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { startTestApp } from '@/shell/testing/startTestApp'

import { saveValue } from './saveValue'

const { Weight } = EventType

/**
 * Starts at 10:00 on 15 March with a weight of 55. move puts it on the 14th as 56, and stored
 * lists each value behind its record's date.
 */
async function startWithWeight() {
  const app = await startTestApp({
    now: '2026-03-15T10:00',
    history: { events: [{ day: 0, event: Weight, value: 55 }] },
  })
  const events = app.EventService
  const old = { day: Date.now(), vv: valuesOf(events.getEventByType(Weight))[0]! }
  const yesterday = DateTimeUtil.addDays(old.vv.time, -1)
  return {
    app,
    old,
    move: () => saveValue(events, Weight, { day: yesterday, vv: { time: yesterday, value: 56 } }, old),
    stored: () =>
      events.getMemberEvents().flatMap((record) => valuesOf(record).map(({ value }) => `${record.eventDate} ${value}`)),
  }
}

// Skipping 0 or 1 matching statements makes the first or the second write fail, so a move left
// half done would show up in stored.
test.each([0, 1])('a move whose write number %i fails changes nothing, and a second try makes it', async (skip) => {
  const { app, move, stored } = await startWithWeight()
  await app.phone.settle()
  const mend = app.phone.failStatements(/^(insert|update).* events_v2/, { skip })

  await expect(move()).rejects.toThrow()
  expect(stored()).toEqual(['2026-03-15 55'])

  mend()
  await move()
  expect(stored()).toEqual(['2026-03-14 56'])
})

// The old value is gone by then, so saveValue finds nothing to replace and appends the edit.
test('an edit is kept although the value was removed while its page was open', async () => {
  const { app, old, stored } = await startWithWeight()
  await app.EventService.removeEventValue(Weight, old.day, old.vv)

  await saveValue(app.EventService, Weight, { ...old, vv: { ...old.vv, value: 54 } }, old)

  expect(stored()).toEqual(['2026-03-15 54'])
})
