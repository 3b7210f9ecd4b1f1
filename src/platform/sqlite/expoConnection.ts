import { openDatabaseAsync } from 'expo-sqlite'

import type { SqlConnection, SqlRow } from './types'

export async function openExpoConnection(fileName: string, folder?: string): Promise<SqlConnection> {
  const database = await openDatabaseAsync(fileName, undefined, folder)
  return {
    exec: (sql) => database.execAsync(sql),
    run: (sql, params) => database.runAsync(sql, [...params]),
    all: (sql, params) => database.getAllAsync<SqlRow>(sql, [...params]),
  }
}
