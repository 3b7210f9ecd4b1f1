/*
 * Compares `EventIndex` with a plain search of the same list after each of a random series of
 * changes. One index follows the whole series, so an error in an incremental update also shows in
 * later answers.
 */
import * as fc from 'fast-check'
import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import type { DayEventRecord } from '@/domain/records'

import { byDate, EventIndex } from './EventIndex'

/**
 * Few members, dates and types make records share groups, and ids up to 120 make later saves
 * replace earlier records. Status 0 stands for a record that `select` must leave out.
 */
const anyRecord = fc
  .record({
    id: fc.nat(120),
    status: fc.constantFrom(0, 1),
    memberKey: fc.constantFrom('ann', 'bea'),
    eventDate: fc.constantFrom('2026-03-09', '2026-03-10'),
    eventType: fc.constantFrom(EventType.Flow, EventType.Weight),
  })
  .map((fields): DayEventRecord => ({
    ...fields,
    recordKey: `${fields.id}@0`,
    userId: 0,
    ownerId: 0,
    detail: {},
    extra: {},
    createTime: 0,
    updateTime: 0,
  }))

/** Saves as the store makes them, or a whole new list as after a reload. */
const anyChange = fc.record({
  saved: fc.uniqueArray(anyRecord, { selector: ({ id }) => id, maxLength: 100, size: 'max' }),
  isReload: fc.boolean(),
})

test('after any changes of the list the index answers what a search of the list would', async () => {
  await fc.assert(
    fc.property(fc.array(anyChange), (changes) => {
      const index = new EventIndex()
      let list: DayEventRecord[] = []
      for (const { saved, isReload } of changes) {
        // A replaced record moves to the end, the order that `follow` relies on. Up to 100 saves
        // at once can exceed its limit of 50 removals, so both of its ways are reached.
        list = [...list.filter(({ id }) => !isReload && !saved.some((record) => record.id === id)), ...saved]
        index.follow(list)

        const normal = list.filter(({ status }) => status === 1).sort(byDate)
        expect(index.select('ann', ({ dates }) => dates.get('2026-03-10'))).toEqual(
          normal.filter(({ memberKey, eventDate }) => memberKey === 'ann' && eventDate === '2026-03-10'),
        )
        expect(index.select(undefined, ({ types }) => types.get(EventType.Flow))).toEqual(
          normal.filter(({ eventType }) => eventType === EventType.Flow),
        )
        // Records of either status count here. The first call builds the key set, and later rounds
        // test how it is kept up to date.
        expect(index.hasRecordKey('1@0')).toBe(list.some(({ id }) => id === 1))
      }
    }),
  )
})
