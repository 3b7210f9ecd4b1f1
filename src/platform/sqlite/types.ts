export type SqlValue = string | number | null
export type SqlRow = Record<string, SqlValue>

export interface SqlResult {
  lastInsertRowId: number
  changes: number
}

/** An open database file. Values are always bound, never written into a statement. */
export interface SqlConnection {
  /** Runs statements that have neither parameters nor an answer. */
  exec(sql: string): Promise<void>
  run(sql: string, params: readonly SqlValue[]): Promise<SqlResult>
  all(sql: string, params: readonly SqlValue[]): Promise<SqlRow[]>
  /** For rows that take long to read: the database prepares the next row while `take` handles one. */
  each(sql: string, params: readonly SqlValue[], take: (row: SqlRow) => void): Promise<void>
  close(): Promise<void>
}

export interface Sqlite {
  open(fileName: string): Promise<SqlConnection>
  /** Fails while the file is open, or if there is none. */
  remove(fileName: string): Promise<void>
}

export interface DeviceSqlite extends Sqlite {
  /** Calls `listener` if an opening has to wait because another window has the file. Returns how to stop that. */
  onOpenElsewhere(listener: () => void): () => void
  /** Called before a failed opening is tried again, for drivers that cannot recover by themselves. */
  recover(): void
}
