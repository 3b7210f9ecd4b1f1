import type { Database } from '@/framework/modules/fields'
import type { SqlConnection, SqlValue } from '@/platform/sqlite/types'
import { insertRows } from '@/storage/database/insertRows'

const ROWS_PER_INSERT = 500

/** Binds a list of any length as one value: `where id in ${LIST}`, with its JSON text. */
export const LIST = '(select value from json_each(?))'

/**
 * One of sync's own tables. They are created at first use. Reading waits for its turn at the database. Writing is
 * always part of a transaction, and uses the connection of that.
 */
export abstract class SyncTable {
  private createdIn: SqlConnection | undefined

  constructor(
    private readonly database: Database,
    private readonly name: string,
    private readonly definition: string,
  ) {}

  removeRecords(connection: SqlConnection, ids: readonly number[]): Promise<void> {
    return this.write(connection, `delete from ${this.name} where id in ${LIST}`, [JSON.stringify(ids)])
  }

  removeAll(connection: SqlConnection): Promise<void> {
    return this.write(connection, `delete from ${this.name}`, [])
  }

  protected read<Row>(sql: string, params: readonly SqlValue[]): Promise<Row[]> {
    return this.database.use(async (connection) => {
      const rows = await this.readWithin<Row>(connection, sql, params)
      this.createdIn = connection
      return rows
    })
  }

  protected async readWithin<Row>(connection: SqlConnection, sql: string, params: readonly SqlValue[]): Promise<Row[]> {
    await this.createWithin(connection)
    // The statement names its columns after the fields of `Row`.
    return (await connection.all(sql, params)) as Row[]
  }

  protected async write(connection: SqlConnection, sql: string, params: readonly SqlValue[]): Promise<void> {
    await this.createWithin(connection)
    await connection.run(sql, params)
  }

  /**
   * `toValues` runs between the statements, for one slice at a time: ten years of records at once would stop the
   * screen.
   */
  protected async insert<Item>(
    connection: SqlConnection,
    statement: string,
    items: readonly Item[],
    toValues: (item: Item) => SqlValue[],
  ): Promise<void> {
    await this.createWithin(connection)
    for (let from = 0; from < items.length; from += ROWS_PER_INSERT) {
      await insertRows(connection, statement, items.slice(from, from + ROWS_PER_INSERT).map(toValues))
    }
  }

  /** This does not set `createdIn`: if the transaction fails, the table is gone again. */
  private async createWithin(connection: SqlConnection): Promise<void> {
    if (this.createdIn !== connection) await connection.exec(this.definition)
  }
}
