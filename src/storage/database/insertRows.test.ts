/*
 * Runs `insertRows` on an in-memory SQLite, with rows that share all, some or none of their
 * values, since that decides the form of the statement.
 */
import { DatabaseSync } from 'node:sqlite'

import { expect, test } from 'vitest'

import { createNodeConnection } from '@/platform/sqlite/nodeConnection'
import type { SqlValue } from '@/platform/sqlite/types'

import { insertRows } from './insertRows'

const row = (...values: SqlValue[]) => values

test.each([
  ['one row', [row(1, 'a', null)]],
  ['equal rows', [row(1, 'a', null), row(1, 'a', null)]],
  ['a shared column between others', [row(2, '痛', 0.1 + 0.2), row(1, '痛', null)]],
  ['a column that differs only in a middle row', [row(7, 'a', 1), row(7, 'a', '1'), row(7, 'a', 1)]],
  ['nothing shared', [row(null, 'b', 3), row(1, 'a', 4)]],
])('rows are stored as given and in their order: %s', async (_name, rows) => {
  using database = new DatabaseSync(':memory:')
  const connection = createNodeConnection(database)
  // The columns `a`, `b` and `c` have no type, so SQLite converts nothing: 1 and '1' stay
  // different, as the case with the odd middle row needs.
  await connection.exec('create table t (id integer primary key, a, b, c)')

  const result = await insertRows(connection, 'insert into t (a, b, c)', rows)

  expect(result).toEqual({ lastInsertRowId: rows.length, changes: rows.length })
  const stored = await connection.all('select a, b, c from t order by id', [])
  expect(stored.map((cells) => Object.values(cells))).toEqual(rows)
})
