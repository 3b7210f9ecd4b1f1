/*
 * Exercises the event service through a started test app, whose database rows can be counted and
 * whose statements can be made to fail. Tests log values through the service, then read them back
 * from the running app or after a restart, which shows what really reached the store. The clock
 * starts at the same minute as `day`, so expected times and record keys can be worked out exactly.
 * The groups cover writing, then reading, then the upgrades that run when the data has loaded.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'

import { EventGroup, EventType } from '@/domain/events/EventType'
import type { DayEventRecord, EventValue } from '@/domain/records'
import { startTestApp } from '@/shell/testing/startTestApp'

import { replaceValue, valuesOf } from './eventValues'
import { newEventRecord } from './testing/newEventRecord'

const { Abdomen, BodySymptom, CustomFood, Diary, Feeling, Flow, Height, Sex, Temper, Weight } = EventType
/**
 * Anchored at the start, so reads of the table still succeed while `skip` and `times` pick out one
 * write to fail.
 */
const EVENT_WRITES = /^(insert|update).* events_v2/

/**
 * A text with a clock time and no zone is read as local time, but a date alone is read as midnight
 * UTC.
 */
const at = (text: string) => new Date(text).getTime()
const day = at('2026-03-10T09:00')
/**
 * Values made without a time all claim the same millisecond, so most tests also rely on the
 * service spreading them out.
 */
const logged = (value: EventValue['value'], time = day): EventValue => ({ time, value })
const dates = (records: readonly DayEventRecord[]) => records.map(({ eventDate }) => eventDate)

// Vitest calls a function returned from `beforeEach` as cleanup, and a spy is a function; `void`
// keeps it from being returned.
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))

async function start() {
  const app = await startTestApp({ now: '2026-03-10T09:00' })
  const events = app.EventService
  const valuesOn = (type: EventType) => valuesOf(events.getEventByType(type, day))
  return { app, events, members: app.MemberService, valuesOn }
}

describe('writing', () => {
  test('values of one day and type share a record, in the order of their times, across a restart', async () => {
    const { app, events } = await start()
    // The later value is logged first, so the order expected below can only come from the times,
    // not from the order of the calls.
    await events.addEventValue(Weight, day, logged(61, day + 5))
    await events.addEventValue(Weight, day, logged(60))
    expect((await app.restart()).EventService.getEventsByDate(day)).toMatchObject([
      { eventDate: '2026-03-10', detail: { values: [logged(60), logged(61, day + 5)] } },
    ])
  })

  test('her change of a record from the end of time is still there after a restart', async () => {
    const { app, events } = await start()
    const record = (await events.addEventValue(Weight, day, logged(60)))!
    // 8.64e15 is the highest time a `Date` can hold. The next edit is stamped with the present,
    // far below it, and must still win after the restart.
    await events.command((change) => change.saveAll('events', [{ ...record, updateTime: 8.64e15 }], false))
    await events.addEventValue(Weight, day, logged(61, day + 5))
    expect((await app.restart()).EventService.getEventValues(Weight, day)).toHaveLength(2)
  })

  test('writes started together lose nothing and make one record for each type', async () => {
    const { app, events, valuesOn } = await start()
    // The choice between adding and removing is made inside the callback, on what is stored when
    // the write's turn comes. Made beforehand, both taps on 2 would see an empty day and both
    // would add.
    const toggle = (code: number) =>
      events.changeEventValues(Feeling, day, (stored) =>
        stored.some(({ value }) => value === code)
          ? stored.filter(({ value }) => value !== code)
          : [...stored, logged(code)],
      )
    // All six writes start before any has ended. Taken in turn, the taps give 1, then 1 2, then 1
    // 2 3, and the second 2 leaves 1 3.
    await Promise.all([
      ...[1, 2, 3, 2].map(toggle),
      ...[60, 61].map((kg) => events.addEventValue(Weight, day, logged(kg))),
    ])
    expect(valuesOn(Feeling).map(({ value }) => value)).toEqual([1, 3])
    expect(valuesOn(Weight)).toHaveLength(2)
    expect(app.phone.rows('events_v2')).toHaveLength(2)
  })

  test('a value that meets a taken time moves on, and can be changed and removed alone', async () => {
    const { events, valuesOn } = await start()
    // 60 keeps `day`; 62 wants the same time, finds `day + 1` held by 61 and ends at `day + 2`.
    // The 63 added next also asks for `day` and gets `day + 3`.
    await events.updateEventValues(Weight, day, [logged(60), logged(62), logged(61, day + 1)])
    await events.addEventValue(Weight, day, logged(63))
    expect(valuesOn(Weight)).toEqual([60, 61, 62, 63].map((kg, ms) => logged(kg, day + ms)))

    await events.removeEventValue(Weight, day, logged(61, day + 1))
    // Only 09:00 is taken from the May date, which is `day` again. 60 holds that time, so 63 goes
    // to `day + 1`, free since 61 was removed.
    await events.updateEventValueTime(Weight, day, logged(63, day + 3), at('2026-05-01T09:00'))
    await events.changeEventValues(Weight, day, (stored) => replaceValue(stored, logged(60), () => [logged(59)]))
    expect(valuesOn(Weight)).toEqual([logged(59), logged(63, day + 1), logged(62, day + 2)])
  })

  test('of two values that an earlier version stored with one time, only the one she means goes', async () => {
    const { events, members, valuesOn } = await start()
    const record = newEventRecord(Weight, day, members.getCurMemberKey())
    // Saving the record directly skips the spreading of times that a normal edit goes through, so
    // both values really share `day`. The removal must therefore compare the value as well as the
    // time.
    await events.saveRecord('events', { ...record, detail: { values: [logged(60), logged(61)] } })
    await events.removeEventValue(Weight, day, logged(61))
    expect(valuesOn(Weight)).toEqual([logged(60)])
  })

  test('changing a value that is not there saves nothing', async () => {
    const { app, events } = await start()
    // With no match the edit answers undefined, and `putValues` returns before it builds a record.
    // An empty list instead would leave an empty row behind.
    await events.removeEventValue(Weight, day, logged(60))
    await events.changeEventValues(Weight, day, (stored) => replaceValue(stored, logged(60), () => [logged(61)]))
    await events.updateEventValueTime(Weight, day, logged(60), day + 1)
    expect(app.phone.rows('events_v2')).toEqual([])
  })

  test('a failed write reaches its caller, changes nothing and does not hold up the next', async () => {
    const { app, events, valuesOn } = await start()
    // The first write passes, the second fails and the third passes again, so 62 has to build on
    // 60 alone.
    app.phone.failStatements(EVENT_WRITES, { skip: 1, times: 1 })
    const results = await Promise.allSettled([60, 61, 62].map((kg) => events.addEventValue(Weight, day, logged(kg))))
    expect(results.map(({ status }) => status)).toEqual(['fulfilled', 'rejected', 'fulfilled'])
    expect(valuesOn(Weight).map(({ value }) => value)).toEqual([60, 62])
  })

  test('nothing is written beside records that could not be read', async () => {
    const { app } = await start()
    // Set before the restart, so that the load of the new services runs into it. `findSlot` then
    // throws before a record is built.
    app.phone.failStatements(/select .* from events_v2/)
    const { EventService: blind } = await app.restart()
    await expect(blind.addEventValue(Weight, day, logged(60))).rejects.toThrow('events not loaded')
  })

  test('outside the period mode flow can be edited and removed, but not started', async () => {
    const { events, members, valuesOn } = await start()
    await events.addEventValue(Flow, day, logged(1))
    await members.changeRecordMode(members.getMe(), 'pregnancy')

    // The mode check lets this through because the day's record still holds a value.
    await events.updateEventValues(Flow, day, [logged(2)])
    // Removal skips the mode check and leaves the record in place without values. An empty record
    // does not count as something logged, so the next add is refused.
    await events.removeEventValue(Flow, day, logged(2))
    await expect(events.addEventValue(Flow, day, logged(3))).rejects.toMatchObject({
      code: 'recordModeEventWriteBlocked',
      eventType: Flow,
      recordMode: 'pregnancy',
    })
    expect(valuesOn(Flow)).toEqual([])
  })

  test('a type hidden from a minor is not read, and gets no second record', async () => {
    const { events, members } = await start()
    await events.addEventValue(Sex, day, logged(1))
    await members.updateMemberSetting(null, 'isMinor', true)
    // The write looks up the stored record without the filter for minors, finds the first one and
    // adds to it. Through the filtered lookup it would see nothing and create another.
    await events.addEventValue(Sex, day, logged(2))
    expect(events.getEventByType(Sex, day)).toBeUndefined()
    expect(events.getSortedEventTypes()).not.toContain(Sex)
    expect(events.getMemberEvents().map((record) => valuesOf(record).length)).toEqual([2])
  })

  test('renaming an item rewrites her own records as they are by then, and no other account’s', async () => {
    const { events, members, valuesOn } = await start()
    // The owner differs from the app's user, and that alone bars the record from the rename
    // although the member is her own.
    const theirs = { ...newEventRecord(CustomFood, at('2026-03-09'), members.getCurMemberKey()), ownerId: 9 }
    const stored = await events.saveRecord('events', { ...theirs, detail: { values: [logged('Soup')] } })
    await events.addEventValue(CustomFood, day, logged('Soup'))
    const found = events.getMyEventsByValue(CustomFood, 'Soup')
    // `found` is now out of date. The rename takes only the keys from it and reads the records
    // afresh; saving the old copies would lose Tea.
    await events.addEventValue(CustomFood, day, logged('Tea'))

    await events.replaceEventsValue([...found, stored], 'Soup', 'Broth')
    expect(valuesOn(CustomFood)).toEqual([logged('Broth'), logged('Tea', day + 1)])
    // Compared by identity: the other account's record is not even replaced by an equal copy.
    expect(events.getMemberEvents()[0]).toBe(stored)
  })
})

describe('reading', () => {
  test('a day leaves out other members, and on request closed types and records without a value', async () => {
    const { events, members } = await start()
    const ann = await members.saveMember(members.newMember('local', 'Ann'))
    await events.addEventValue(Temper, day, logged(36.5), ann.recordKey)
    await events.addEventValue(Weight, day, logged(60))
    await events.updateEventValues(Height, day, [])
    // The first entry is blank and the second has text, yet the record is expected to count as
    // having no value.
    await events.updateEventValues(Diary, day, [logged('  '), logged('later', day + 1)])
    await members.updateMemberSetting(undefined, 'closedEvents', [Weight])

    const types = (hideClosed: boolean, onlyWithValue: boolean) =>
      events.getEventsByDate(day, undefined, hideClosed, onlyWithValue).map(({ eventType }) => eventType)
    expect(types(true, false)).toEqual([Height, Diary])
    expect(types(false, true)).toEqual([Weight])
    expect(types(true, true)).toEqual([])
    expect(events.getEventsByDate(day, ann.recordKey, true, true)).toMatchObject([{ eventType: Temper }])
  })

  test('ranges and latest records ascend by date, whatever the order of logging', async () => {
    const { events } = await start()
    for (const date of ['03-01', '01-28', '03-09', '01-29', '02-28']) {
      await events.addEventValue(Weight, at(`2026-${date}T12:00`), logged(60))
    }
    // Leaves a record of the newest date without values, which the latest-record queries below
    // must pass over in favour of 9 March.
    await events.updateEventValues(Weight, day, [])

    // Whole days count, not the clock times of the bounds: the noon records of 29 January and 1
    // March both lie outside the exact times but are included.
    expect(dates(events.getEventsByRange(at('2026-01-29T23:00'), at('2026-03-01T00:00')))).toEqual([
      '2026-01-29',
      '2026-02-28',
      '2026-03-01',
    ])
    expect(dates(events.getLastEvents(Weight, 2))).toEqual(['2026-03-01', '2026-03-09'])
    expect(events.getLastEvent(Weight)?.eventDate).toBe('2026-03-09')
    expect(dates(events.getLastEventsByMonths(Weight, 2))[0]).toBe('2026-01-29')
  })

  test('her order moves the named types among their own places, and outlives a restart', async () => {
    const { app, events } = await start()
    await events.saveSortedEventTypes(undefined, [Sex, Flow, Weight, Temper])
    const { EventService: again } = await app.restart()
    // The four named types share out the places they already held, and all others stay put. Sex
    // takes the first of these, position 0, and Flow the second, position 9 rather than 1.
    expect([again.getSortedEventTypes()[0], again.getSortedEventTypes()[9]]).toEqual([Sex, Flow])
    expect(again.getSortedEventTypes(undefined, EventGroup.Indicator).slice(0, 3)).toEqual([Weight, Temper, Height])
  })

  // A chosen unit shows only where the language offers it, and kg stands in otherwise: jin under
  // en and lb under zh-TW both fall back.
  test.each([
    ['en', 'jin', 'kg'],
    ['en', 'lb', 'lb'],
    ['zh', 'jin', 'jin'],
    ['zh-TW', 'lb', 'kg'],
  ] as const)('in %s a weight unit of %s shows as %s', async (language, chosen, shown) => {
    const { events } = await start()
    await events.saveSetting('runningLang', language)
    await events.saveSetting('weightUnit', chosen)
    expect(events.getEventUnitKey(Weight)).toBe(shown)
  })
})

describe('data of earlier versions', () => {
  test('abdomen symptoms move to a body record whose key follows from theirs', async () => {
    const { app, events } = await start()
    await events.updateEventValues(Abdomen, day, [logged(2), logged(4, day + 7)])
    // With the clock a minute on, a key made from the present would differ. The expected `day + 1`
    // is the old record's creation time plus one.
    vi.setSystemTime(day + 60_000)
    expect((await app.restart()).EventService.getEventsByDate(day)).toMatchObject([
      { eventType: Abdomen, detail: { values: [logged(2)] } },
      { eventType: BodySymptom, recordKey: `${day + 1}@0`, detail: { values: [logged(14, day + 7)] } },
    ])
  })

  test.each([0, 1])('with write %i of the move failing, no value is lost and none doubled', async (skip) => {
    const { app, events, valuesOn } = await start()
    await events.addEventValue(Abdomen, day, logged(4))
    await events.addEventValue(BodySymptom, day, logged(5))
    // The body record is saved before the abdomen record is cut down, so 0 fails the adding and 1
    // fails the removing.
    app.phone.failStatements(EVENT_WRITES, { skip, times: 1 })
    await expect(events.upgradeEventType()).rejects.toThrow('full')
    expect(valuesOn(Abdomen)).toEqual([logged(4)])

    // The second run adds only what the body record lacks, so 14 appears once. Since 5 already
    // holds `day`, it lands on `day + 1`.
    await events.upgradeEventType()
    expect(valuesOn(Abdomen)).toEqual([])
    expect(valuesOn(BodySymptom)).toEqual([logged(5), logged(14, day + 1)])
  })

  test('an old order loses its three measurements', async () => {
    const { app, members } = await start()
    // Weight, Temper and Height are dropped while Sex and Flow keep their relative order. The
    // upgrade also notes its time, which equals `day` because the clock has not moved.
    await members.saveMember({ ...members.getMe(), setting: { sortedEvents: [Weight, Sex, Temper, Height, Flow] } })
    expect((await app.restart()).MemberService.getMe().setting).toEqual({
      sortedEvents: [Sex, Flow],
      upgradeEventSortTime: day,
    })
  })
})
