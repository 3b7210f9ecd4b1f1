import type { DatabaseSync } from 'node:sqlite'

import type { SqlConnection, SqlRow, SqlValue } from './types'

/** Node binds every number as a float; whole numbers go as integers, as they do on a phone. */
const bind = (params: readonly SqlValue[]) =>
  params.map((value) => (typeof value === 'number' && Number.isSafeInteger(value) ? BigInt(value) : value))

/** SQLite under Node, for tests, benchmarks and prepared database files. */
export function createNodeConnection(database: DatabaseSync): SqlConnection {
  return {
    exec: async (sql) => database.exec(sql),

    async run(sql, params) {
      const { lastInsertRowid, changes } = database.prepare(sql).run(...bind(params))
      return { lastInsertRowId: Number(lastInsertRowid), changes: Number(changes) }
    },

    // No table has a blob column, and no integer is beyond a safe number.
    all: async (sql, params) => database.prepare(sql).all(...bind(params)) as SqlRow[],

    async each(sql, params, take) {
      const statement = database.prepare(sql)
      for (const row of statement.iterate(...bind(params))) take(row as SqlRow)
    },

    close: async () => database.close(),
  }
}
