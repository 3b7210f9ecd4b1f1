/*
 * Wraps an expo-sqlite database as a `SqlConnection`. `all` loads a whole result at once, while
 * `each` steps through a prepared statement and passes on one row at a time.
 */
import { openDatabaseAsync } from 'expo-sqlite'

import type { SqlConnection, SqlRow } from './types'

/** The driver sends a request only after a few promises. A timer would not do: timers stop in the background. */
async function letRequestLeave(): Promise<void> {
  for (let step = 0; step < 10; step++) await Promise.resolve()
}

export async function openExpoConnection(fileName: string, folder?: string): Promise<SqlConnection> {
  const database = await openDatabaseAsync(fileName, undefined, folder)
  return {
    exec: (sql) => database.execAsync(sql),
    run: (sql, params) => database.runAsync(sql, [...params]),
    all: (sql, params) => database.getAllAsync<SqlRow>(sql, [...params]),

    async each(sql, params, take) {
      const statement = await database.prepareAsync(sql)
      try {
        const rows = await statement.executeAsync<SqlRow>([...params])
        let row = await rows.next()
        while (!row.done) {
          const { value } = row
          // Asks for the next row first, then runs `take` on this one while the driver fetches.
          // Waiting for both keeps the rows in order and never lets two calls of `take` overlap.
          const [next] = await Promise.all([rows.next(), letRequestLeave().then(() => take(value))])
          row = next
        }
      } finally {
        await statement.finalizeAsync()
      }
    },

    close: () => database.closeAsync(),
  }
}
