import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import type { EventValue } from '@/domain/records'
import { DftStatFilter } from '@/domain/StatFilter'
import { startTestApp } from '@/shell/testing/startTestApp'

import { replaceValue, valuesOf } from './eventValues'
import { newEventRecord } from './testing/newEventRecord'

const day = new Date('2026-03-10T10:00').getTime()
const { Weight } = EventType
const [mine, theirs, added] = [55, 56, 57].map((value) => ({ time: day + value, value })) as [
  EventValue,
  EventValue,
  EventValue,
]

/** The other phone's record is the older one, and arrives later. */
async function startWithTwo() {
  const { EventService: events } = await startTestApp({ now: '2026-03-10T12:00', history: {} })
  const own = (await events.addEventValue(Weight, day, mine))!
  const pulled = { ...own, id: 0, recordKey: 'theirs', createTime: day, detail: { values: [theirs] } }
  await events.saveRecord('events', pulled)
  const held = () => ['theirs', own.recordKey].map((key) => valuesOf(events.getRecordByKey('events', key)))
  return { events, held, ownKey: own.recordKey }
}

test('the older record is preferred, whatever the row ids, for as long as it holds a value', async () => {
  const { events, ownKey } = await startWithTwo()
  expect(events.getEventByType(Weight, day)?.recordKey).toBe('theirs')
  expect(events.getEventValues(Weight, day)).toEqual([mine, theirs])

  await events.removeEventValue(Weight, day, theirs)
  expect(events.getEventByType(Weight, day)?.recordKey).toBe(ownKey)
})

type Two = Awaited<ReturnType<typeof startWithTwo>>

test.each<[string, (two: Two) => Promise<unknown>, EventValue[][]]>([
  ['adding', ({ events }) => events.addEventValue(Weight, day, added), [[theirs, added], [mine]]],
  [
    'changing',
    ({ events }) => events.changeEventValues(Weight, day, (all) => replaceValue(all, mine, () => [added])),
    [[theirs], [added]],
  ],
  ['removing', ({ events }) => events.removeEventValue(Weight, day, mine), [[theirs], []]],
  ['a choice in place of both', ({ events }) => events.changeEventValues(Weight, day, () => [added]), [[added], []]],
  ['rewriting', ({ events }) => events.updateEventValues(Weight, day, [added]), [[added], [mine]]],
  [
    'rewriting the second',
    ({ events, ownKey }) => events.updateEventValues(Weight, day, [added], undefined, ownKey),
    [[theirs], [added]],
  ],
])('%s acts on the record that holds the value', async (_name, change, expected) => {
  const two = await startWithTwo()
  await change(two)
  expect(two.held()).toEqual(expected)
})

test('the fertility page, the statistics and a range of days count what both hold', async () => {
  const statFilter = { ...DftStatFilter, eventType: EventType.Sex }
  const history = { periods: ['2026-03-01'], settings: { statFilter } }
  const app = await startTestApp({ now: '2026-03-10T12:00', history })
  const me = app.MemberService.getCurMemberKey()
  const acts = [1, 2].map((value, hour) => ({ time: day + hour, value }))
  for (const act of acts) {
    await app.EventService.saveRecord('events', {
      ...newEventRecord(EventType.Sex, day + act.value, me),
      detail: { values: [act] },
    })
  }

  const inRange = app.EventService.getEventsByRange(day, day).map(valuesOf)
  const onFertilityPage = app.PeriodService.getFertilityListCycles(me, day, day)
    .flatMap(({ days }) => days.map(({ sexValues }) => sexValues))
    .filter(({ length }) => length > 0)
  expect({ inRange, onFertilityPage }).toEqual({ inRange: [acts], onFertilityPage: [acts] })
  expect(app.StatService.getEventsStat().records).toMatchObject([{ values: [{ value: 2, noProtect: true }] }])
})
