/*
 * Runs `BaseDao` through `SQLiteProxy` on a `TestPhone` and compares what a save answers with what
 * a later read gives. Where the dao's own answer would not prove enough, the rows are looked up on
 * the phone directly. Every test builds its own phone, so none depends on rows of another. Trouble
 * is staged beneath the dao: statements that match a pattern fail, raw SQL spoils a cell, or the
 * first opening is rejected.
 */
import { describe, expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import type { PeriodRecord } from '@/domain/records'
import type { BaseRecord } from '@/framework/catalogue'
import type { RecordDraft } from '@/framework/modules/fields'
import { TestPhone } from '@/shell/testing/TestPhone'

import { eventsTable, membersTable, periodsTable } from '../tables'
import { BaseDao } from './BaseDao'
import { SQLiteProxy } from './SQLiteProxy'

function open() {
  const phone = new TestPhone()
  const database = new SQLiteProxy(phone)
  return { phone, database, dao: new BaseDao(database, periodsTable) }
}

/**
 * Has no id and no times, so a save takes it for a new record and `stamp` fills in the times. The
 * `userId` of 0 gives way to the user who saves.
 */
const period = (recordKey: string, more: Partial<PeriodRecord> = {}): RecordDraft<PeriodRecord> => ({
  userId: 0,
  ownerId: 0,
  status: 1,
  recordKey,
  memberKey: 'me',
  beginDate: '2026-03-01',
  endDate: '2026-03-05',
  extra: {},
  ...more,
})

async function saveAll<T extends BaseRecord>(
  dao: BaseDao<T>,
  userId: number,
  drafts: readonly RecordDraft<T>[],
  mode: '' | 'replace',
): Promise<T[]> {
  // `saveRecords` writes the new ids into the very objects it is given, so these copies, not the
  // drafts, are returned.
  const stamped = drafts.map((draft) => dao.stamp(userId, draft))
  await dao.saveRecords(stamped, mode)
  return stamped
}

const keys = (records: { recordKey: string }[]) => records.map(({ recordKey }) => recordKey)

describe('saving one record', () => {
  test('what is answered is what is read back, and the argument stays as it was', async () => {
    const { dao } = open()
    // Frozen, so any assignment to the draft itself would throw. The quote in the key would end an
    // SQL string if keys were not passed as bound values.
    const draft = Object.freeze(period("x'); drop table periods_v2; --", { extra: { beginTime: 5 } }))
    const stored = await dao.saveRecord(7, draft)
    expect(stored).toMatchObject({ id: 1, userId: 7, beginDate: '2026-03-01', extra: { beginTime: 5 } })
    expect(stored.createTime).toBeGreaterThan(0)
    expect(await dao.getRecord(7, draft.recordKey)).toEqual(stored)
  })

  test('an update keeps the row and both of its times', async () => {
    const { dao, phone } = open()
    const stored = await dao.saveRecord(0, period('a', { createTime: 10, updateTime: 20 }))
    await dao.saveRecord(0, { ...stored, endDate: '2026-03-07' })
    expect(phone.rows('periods_v2')).toMatchObject([
      { id: 1, end_date: '2026-03-07', create_time: 10, update_time: 20 },
    ])
  })

  test('a record whose row is gone gets a new row, and can be saved again', async () => {
    const { dao, phone } = open()
    // The update of id 99 changes no row, so `write` goes on to an insert, which leaves the id out
    // and lets SQLite choose one.
    const stored = await dao.saveRecord(0, period('a', { id: 99 }))
    await dao.saveRecord(0, { ...stored, status: 0 })
    expect(phone.rows('periods_v2')).toMatchObject([{ id: stored.id, status: 0 }])
  })

  test('a second new record with the same key is refused', async () => {
    const { dao } = open()
    await dao.saveRecord(0, period('a'))
    await expect(dao.saveRecord(0, period('a'))).rejects.toThrow('UNIQUE')
  })
})

test('a user reads and removes her own rows; device-wide rows are read by all and stay', async () => {
  const { dao } = open()
  await dao.saveRecord(5, period('hers', { status: 0 }))
  // -1 is the one user that `stamp` leaves in place; any other would become 5 here.
  await dao.saveRecord(5, period('device', { userId: -1 }))
  await dao.saveRecord(6, period('other'))
  expect(keys(await dao.getAllRecords(5))).toEqual(['hers', 'device'])
  await dao.removeAllRecords(5)
  expect(keys(await dao.getAllRecords())).toEqual(['device', 'other'])
})

describe('saving many', () => {
  // `periods_v2` has at least nine columns, so 6000 bound values carry at most 666 rows, and 4500
  // rows take seven inserts or more.
  const many = Array.from({ length: 4500 }, (_, index) => period(`k${index}`))

  test.each([
    { mode: 'replace', endDate: '2026-03-09', written: 2 },
    { mode: 'ignore', endDate: '2026-03-05', written: 1 },
  ] as const)(
    'mode $mode decides between a new record and the row with its key',
    async ({ mode, endDate, written }) => {
      const { dao } = open()
      await dao.saveRecord(0, period('a'))
      // Replacing counts as one change, although the old row goes: `a` and `b` make 2. With
      // `ignore`, `a` is passed over and only `b` counts.
      expect(await dao.setPatch(0, [period('a', { endDate: '2026-03-09' }), period('b')], mode)).toBe(written)
      expect(await dao.getRecord(0, 'a')).toMatchObject({ endDate })
    },
  )

  test('a failure in the middle stores nothing, and the next save works', async () => {
    const { dao, phone } = open()
    // The first slice gets in and the second fails, so there is something to roll back. The table,
    // created in the same transaction, goes too, and the next save must create it again.
    phone.failStatements(/^insert/, { skip: 1, times: 1 })
    await expect(saveAll(dao, 0, many, '')).rejects.toThrow('full')
    await dao.saveRecord(0, period('c'))
    expect(keys(await dao.getAllRecords())).toEqual(['c'])
  })

  test('more rows than one statement can carry are written and removed', async () => {
    const { dao } = open()
    const known = await dao.saveRecord(3, many[7]!)
    const stored = await saveAll(dao, 3, many.with(7, known), 'replace')
    // `known` has id 1 already and is written by id; the others follow from 2 in their order. So
    // it comes first here, though it was given in place 7.
    expect(await dao.getAllRecords(3)).toEqual([known, ...stored.toSpliced(7, 1)])
    expect(await dao.removeRecords(stored.map(({ id }) => id))).toBe(4500)
    expect(await dao.getAllRecords()).toEqual([])
  })
})

test('empty and damaged JSON columns read as empty, and hide neither the row nor the table', async () => {
  const { database, phone } = open()
  const dao = new BaseDao(database, membersTable)
  // Creates the table, which the raw insert needs.
  await dao.getAllRecords()
  phone.database.exec(`insert into members_v2 (record_key, member_type, name, setting, create_time, update_time)
    values ('m', 'local', 'Ada', '{"cut', 1, 1)`)
  expect(await dao.getAllRecords(0)).toMatchObject([
    { name: 'Ada', setting: {}, members: [], extra: {}, avatarKey: null },
  ])
})

test('a packed table reads back any text, time and id, also beside a cell that JSON cannot hold', async () => {
  const { database, phone } = open()
  const dao = new BaseDao(database, eventsTable)
  const values = [{ time: 1_773_540_000_123, value: '"quoted" \\ \n\0 今天 🌙' }]
  const event = { userId: 7, ownerId: 8, status: 1, memberKey: 'me', eventDate: '2026-03-15', extra: {} } as const
  // At both ends of a slice, and far beyond.
  const drafts = [1, 2, 500, 501, 9_000_000].map((id) => ({
    ...event,
    id,
    recordKey: `key ${id}`,
    eventType: EventType.Diary,
    detail: { values: id === 1 ? values : [{ time: 1, value: 'plain' }] },
    createTime: 1_773_540_000_123,
    updateTime: 1_773_540_000_456,
  }))
  const stored = await saveAll(dao, 7, drafts, '')
  await dao.saveRecord(8, { ...drafts[0]!, id: 0 })
  // With reading cell by cell blocked, an equal result can only come from the packed way. Slices
  // start at 1, 501 and 9000000; the row with Chinese text leaves just its id there and is fetched
  // by a second statement.
  const allowCells = phone.failStatements(/^select \* from events_v2/)
  expect(await dao.getAllRecords(7)).toEqual(stored)
  allowCells()

  // `json_array` refuses a blob, so the whole read falls back to cells, where the spoilt `extra`
  // reads as empty, just as it was saved.
  phone.database.exec("update events_v2 set extra = x'ffff' where id = 501")
  expect(await dao.getAllRecords(7)).toEqual(stored)
})

test('a file that would not open is tried again by the next statement', async () => {
  const phone = new TestPhone()
  let attempts = 0
  const sqlite = {
    ...phone.sqlite,
    open: (name: string) => (attempts++ ? phone.sqlite.open(name) : Promise.reject(new Error('locked'))),
  }
  const dao = new BaseDao(new SQLiteProxy({ sqlite, keyValueStore: phone.keyValueStore }), periodsTable)
  await expect(dao.getAllRecords(0)).rejects.toThrow('locked')
  expect(await dao.getAllRecords(0)).toEqual([])
})
