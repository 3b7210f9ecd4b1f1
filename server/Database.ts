import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite'

export const IN_MEMORY = ':memory:'

/** The server's one SQLite file. Each area makes its own tables in it. */
export class Database {
  private readonly file: string
  private readonly sqlite: DatabaseSync
  private readonly statements = new Map<string, StatementSync>()
  private rollbackSteps: (() => void)[] = []

  constructor(file: string) {
    this.file = file
    this.sqlite = new DatabaseSync(file, { timeout: 5000 })
    // `secure_delete` overwrites the rows of a deleted account.
    this.exec('pragma foreign_keys = on; pragma secure_delete = on')
  }

  exec(sql: string): void {
    this.sqlite.exec(sql)
  }

  /** `sql` makes those tables that are not there yet. The others may be from an earlier version of the server. */
  makeTables(sql: string): void {
    if (this.file !== IN_MEMORY) this.bringUpToDate(sql)
    this.exec(sql)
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

  /** A column that nothing fills any more would refuse every new row. One that is missing cannot be made up. */
  private bringUpToDate(sql: string): void {
    const model = new DatabaseSync(IN_MEMORY)
    model.exec(sql)
    const held = listColumns(this.sqlite)
    for (const [table, columns] of listColumns(model)) {
      const present = held.get(table) ?? columns
      if (columns.some((column) => !present.includes(column))) {
        throw new Error(`${this.file} is too old for this server. Delete it, and the site data of the browser.`)
      }
      const obsolete = present.filter((column) => !columns.includes(column))
      for (const column of obsolete) this.exec(`alter table ${table} drop column ${column}`)
    }
    model.close()
  }

  private prepare(sql: string): StatementSync {
    const statement = this.statements.get(sql) ?? this.sqlite.prepare(sql)
    this.statements.set(sql, statement)
    return statement
  }
}

/** By table. */
function listColumns(sqlite: DatabaseSync): Map<string, string[]> {
  const tables = sqlite.prepare("select name from sqlite_schema where type = 'table'").all()
  const columns = sqlite.prepare('select name from pragma_table_info(?)')
  return new Map(
    tables.map(({ name }) => [String(name), columns.all(String(name)).map((column) => String(column.name))]),
  )
}
