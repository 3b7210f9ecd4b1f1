import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite'

/** The server's one SQLite file. Each area makes its own tables in it. */
export class Database {
  private readonly sqlite: DatabaseSync
  private readonly statements = new Map<string, StatementSync>()
  private rollbackSteps: (() => void)[] = []

  constructor(file: string) {
    this.sqlite = new DatabaseSync(file, { timeout: 5000 })
    // `secure_delete` overwrites the rows of a deleted account.
    this.exec('pragma foreign_keys = on; pragma secure_delete = on')
  }

  exec(sql: string): void {
    this.sqlite.exec(sql)
  }

  /** Answers the id of the row that was inserted last. */
  run(sql: string, ...values: SQLInputValue[]): number {
    return Number(this.prepare(sql).run(...values).lastInsertRowid)
  }

  all<Row>(sql: string, ...values: SQLInputValue[]): Row[] {
    // The caller knows the columns of its query.
    return this.prepare(sql).all(...values) as Row[]
  }

  get<Row>(sql: string, ...values: SQLInputValue[]): Row | undefined {
    return this.all<Row>(sql, ...values)[0]
  }

  /** All of `work` or nothing. It is synchronous, so no other request comes between its statements. */
  transaction<T>(work: () => T): T {
    this.rollbackSteps = []
    this.exec('begin immediate')
    try {
      const result = work()
      this.exec('commit')
      return result
    } catch (error) {
      if (this.sqlite.isTransaction) this.exec('rollback')
      for (const step of this.rollbackSteps) step()
      throw error
    }
  }

  /** For writes that must stay even when the current request is refused. */
  afterRollback(step: () => void): void {
    this.rollbackSteps.push(step)
  }

  close(): void {
    this.sqlite.close()
  }

  private prepare(sql: string): StatementSync {
    const statement = this.statements.get(sql) ?? this.sqlite.prepare(sql)
    this.statements.set(sql, statement)
    return statement
  }
}
