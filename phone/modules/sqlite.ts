/*
 * Runs the application's SQL on Node's SQLite. `prepareSync` only puts the text on a statement;
 * `runSync` prepares and runs it, returns the first row and keeps the rest for `stepSync` and
 * `getAllSync`. Databases are kept by their path beyond the life of the application, so a new
 * start finds their content again.
 */
import { DatabaseSync, type SQLInputValue } from 'node:sqlite'

import type { System } from '../bundle/build'
import { done, expoModule, type Fake } from '../native/Fake'
import { DOCUMENTS } from './fileSystem'

export const databases = () => new Map<string, DatabaseSync>()

/** Gives each "…Sync" method its "…Async" twin. */
function withAsync(prototype: object): void {
  // The names are listed once, so this has to run after the class is complete.
  for (const name of Object.getOwnPropertyNames(prototype).filter((each) => each.endsWith('Sync'))) {
    Reflect.set(prototype, name.replace(/Sync$/, 'Async'), async function (this: object, ...args: unknown[]) {
      // Within an async function, an exception of the twin becomes a rejection.
      return Reflect.apply(Reflect.get(this, name), this, args)
    })
  }
}

type Bind = (value: SQLInputValue) => SQLInputValue

/** On iOS every number is bound as a fraction, so that a column of texts would get "5.0". */
const BINDINGS: Record<System, Bind> = {
  // Node binds a number as a fraction and a BigInt as an integer, so 5 becomes 5n, while 1.5 stays
  // as it is.
  android: (value) => (Number.isSafeInteger(value) ? BigInt(Number(value)) : value),
  ios: (value) => value,
}

class NativeStatement {
  sql = ''
  private names: string[] = []
  private rows: unknown[] = []

  runSync({ database, bind }: { database: DatabaseSync; bind: Bind }, params: Record<number, SQLInputValue>) {
    const statement = database.prepare(this.sql)
    // Whole-number keys come out in ascending order, whatever the order in which they were set.
    const values = Object.values(params).map(bind)
    this.names = statement.columns().map(({ name }) => name)
    // Without result columns there are no rows to fetch. An INSERT with RETURNING has columns and
    // takes the other path.
    if (this.names.length === 0) {
      const { lastInsertRowid, changes } = statement.run(...values)
      return { lastInsertRowId: Number(lastInsertRowid), changes, firstRowValues: [] }
    }
    statement.setReturnArrays(true)
    this.rows = statement.all(...values)
    // The first row leaves the list, so of three rows two remain for stepping.
    return { lastInsertRowId: 0, changes: 0, firstRowValues: this.rows.shift() ?? [] }
  }

  stepSync() {
    return this.rows.shift() ?? null
  }

  getAllSync() {
    // Empties the list as well, so a second call gets no rows.
    return this.rows.splice(0)
  }

  getColumnNamesSync() {
    return this.names
  }

  resetSync() {}
  finalizeSync() {}
}
withAsync(NativeStatement.prototype)

/** Real SQLite. The application finds its records only if it looks for them directly in the documents folder. */
export default (({ os, kit, keep }) => {
  class NativeDatabase {
    readonly bind = BINDINGS[os]
    readonly database: DatabaseSync

    constructor(path: string) {
      const isMain = path === `${DOCUMENTS}main.v1.db`
      // A kept database comes first. Otherwise only the exact main path leads to the kit's
      // database, and other paths get an empty one in memory.
      this.database = keep(databases).get(path) ?? (isMain ? kit.database : new DatabaseSync(':memory:'))
      keep(databases).set(path, this.database)
    }

    initSync() {}

    execSync(sql: string) {
      this.database.exec(sql)
    }

    prepareSync(statement: NativeStatement, sql: string) {
      // Nothing is compiled yet, so faulty SQL throws only in `runSync`.
      statement.sql = sql
    }

    /** A database in memory would lose its content. */
    closeSync() {}
  }
  withAsync(NativeDatabase.prototype)

  return {
    ExpoSQLite: expoModule({
      defaultDatabaseDirectory: `${DOCUMENTS}SQLite`,
      ensureDatabasePathExistsAsync: done,
      ensureDatabasePathExistsSync: done,
      NativeDatabase,
      NativeStatement,
    }),
  }
}) satisfies Fake
