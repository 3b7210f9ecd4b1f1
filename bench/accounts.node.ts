/*
 * Measures two costs of accounts against a plain equivalent: moving ten years of records into an
 * account against inserting the same rows with bare SQL, and changing the user against reloading
 * the data. The databases are real files in one temporary folder, which is removed at the end.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

import { afterAll, test } from 'vitest'

import { moveRecords } from '@/account/switch/moveRecords'
import { switchToUser } from '@/account/switch/switchToUser'
import { DefaultUserId } from '@/framework/constants'
import { startTestApp, type TestApp } from '@/shell/testing/startTestApp'
import { tenYears } from '@/shell/testing/tenYears'

import { medianTimes, report } from './harness/figures'

const TABLES = ['periods_v2', 'events_v2', 'members_v2', 'phases']
const ACCOUNT = 7
const ROUNDS = 7

const folder = mkdtempSync(join(tmpdir(), 'tessamoor-bench-'))
afterAll(() => rmSync(folder, { recursive: true }))

const start = (name: string) => startTestApp({ file: join(folder, `${name}.db`), history: tenYears() })

/** Reads her rows now. The function that it returns inserts them for the account, with nothing but SQLite. */
function prepareBareInsert({ phone }: TestApp): () => void {
  const tables = TABLES.flatMap((table) => {
    // The id is left out and the user replaced, so the copies go in beside the rows that they were
    // read from.
    const rows = phone.rows(table).map(({ id: _id, ...row }) => ({ ...row, user_id: ACCOUNT }))
    // A table without rows has no first row to take the columns from, and `flatMap` drops the
    // empty list.
    if (!rows[0]) return []
    const columns = Object.keys(rows[0])
    const sql = `insert into ${table} (${columns.join()}) values (${columns.map(() => '?').join()})`
    return { insert: phone.database.prepare(sql), rows: rows.map((row) => Object.values(row)) }
  })
  return () => {
    // One transaction for all the rows; otherwise SQLite would commit after each of them, and the
    // commits would be most of the time.
    phone.database.exec('begin')
    for (const { insert, rows } of tables) for (const row of rows) insert.run(...row)
    phone.database.exec('commit')
  }
}

test('moving into an account', async () => {
  // Each round needs a phone on which nothing has moved yet.
  const inserts: (() => void)[] = []
  const apps: TestApp[] = []
  for (let round = 0; round < ROUNDS; round++) {
    inserts.push(prepareBareInsert(await start(`bare-${round}`)))
    apps.push(await start(`move-${round}`))
  }
  const move = ({ manager }: TestApp) =>
    manager.writeTables((connection) => moveRecords(manager, connection, DefaultUserId, ACCOUNT))
  // Each run uses up one prepared phone, so the rounds must not exceed `ROUNDS`: the default of 15
  // would find both lists empty after the seventh.
  const times = await medianTimes({ bare: () => inserts.pop()!(), move: () => move(apps.pop()!) }, ROUNDS)

  report({ name: 'Moving ten years into an account', value: times.move, unit: 'ms' })
  report({ name: '  against a bare insert of its rows', value: times.move / times.bare, unit: '×', atMost: 3 })
})

test('changing the user', async () => {
  const { manager } = await start('switch')
  // The order matters, as the three take turns: `away` leaves the account current, `back` can then
  // really change to the user with the records, and `load` runs while that user is current.
  const times = await medianTimes({
    away: () => switchToUser(manager, { to: ACCOUNT }),
    back: () => switchToUser(manager, { to: DefaultUserId }),
    load: () => manager.replaceData(async () => {}),
  })

  report({ name: 'Changing to a user with ten years', value: times.back, unit: 'ms' })
  report({ name: '  against loading them', value: times.back / times.load, unit: '×', atMost: 1.5 })
})
