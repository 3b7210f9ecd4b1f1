import type { BaseRecord } from '@/framework/catalogue'
import { GlobalUserId } from '@/framework/constants'
import type { Database, RecordDraft, RecordTable, SaveMode } from '@/framework/modules/fields'
import { log } from '@/framework/util/log'
import type { SqlConnection, SqlResult, SqlValue } from '@/platform/sqlite/types'

import { insertRows } from './insertRows'
import { canPackAll, selectPacked } from './selectPacked'
import { getCreateSql, listColumns, type MappedColumn, type Table, toFields, toRow } from './table'

const MAX_BOUND_VALUES = 6000
const INSERT = { '': 'insert', ignore: 'insert or ignore', replace: 'insert or replace' } satisfies Record<
  SaveMode,
  string
>

type Fields = Record<string, unknown>

/** SQLite takes a column that may not be null at its word, and would not look with "is null". */
const isEmptied = (column: string) => `typeof(${column}) = 'null'`
const quote = ({ name }: MappedColumn) => `\`${name}\``

/** The accessor of one table, which it creates at first use. It never filters by status and never changes its arguments. */
export class BaseDao<T extends BaseRecord> implements RecordTable<T> {
  private readonly columns: MappedColumn[]
  private readonly writtenColumns: MappedColumn[]
  private readonly jsonColumns: MappedColumn[]

  constructor(
    private readonly database: Database,
    private readonly table: Table<T>,
    private createdIn?: SqlConnection,
  ) {
    this.columns = listColumns(table)
    this.writtenColumns = this.columns.filter(({ name }) => name !== 'id')
    this.jsonColumns = this.columns.filter(({ json }) => json)
  }

  within(connection: SqlConnection): BaseDao<T> {
    const use = <R>(work: (connection: SqlConnection) => Promise<R>) => work(connection)
    // If the transaction fails, a table that it created is gone again. So only the copy remembers it.
    return new BaseDao({ use, transaction: use }, this.table, this.createdIn)
  }

  complete(record: Fields): Fields {
    const fields = { ...record }
    for (const { field, json, batchDefault } of this.columns) {
      const missing = fields[field] == null ? (json?.() ?? batchDefault) : undefined
      if (missing !== undefined) fields[field] = missing
    }
    return fields
  }

  /** The record as it is stored: missing times and JSON are filled, and the user is set unless it is device-wide. */
  stamp(userId: number, record: RecordDraft<T>): T {
    const fields: Fields = { ...record }
    if (fields.userId !== GlobalUserId) fields.userId = userId
    if (!fields.createTime || !fields.updateTime) {
      const now = Date.now()
      fields.createTime ||= now
      fields.updateTime ||= now
    }
    for (const { field, json } of this.jsonColumns) fields[field] ??= json?.()
    return this.toRecord(fields)
  }

  /** For a short table: it goes through the rows, which may be whole although the index is not. */
  async getRecord(userId: number, recordKey: string): Promise<T | null> {
    const [record] = await this.select('not indexed where user_id=? and record_key=?', [userId, recordKey])
    return record ?? null
  }

  /** A user's records together with the device-wide ones; without a user, everybody's. */
  async getAllRecords(userId?: number): Promise<T[]> {
    const selection = this.selectOf(userId)
    // The check comes second: SQLite makes it while the script takes over the records.
    const [records, isDisordered] = await Promise.all([this.read(...selection), this.isDisordered()])
    return isDisordered ? this.readCells(...selection) : records
  }

  getRecordsFrom(userId: number, date: string): Promise<T[]> {
    const { dateColumn } = this.table
    return dateColumn ? this.read(...this.selectOf(userId, `${dateColumn} >= ?`, date)) : this.getAllRecords(userId)
  }

  async getRecordsBefore(userId: number, date: string): Promise<T[]> {
    const { dateColumn } = this.table
    if (!dateColumn) return []
    return this.read(...this.selectOf(userId, `(${dateColumn} < ? or ${isEmptied(dateColumn)})`, date))
  }

  async isDisordered(): Promise<boolean> {
    const { name, unpack } = this.table
    if (!unpack) return false
    return !(await this.use((connection) => canPackAll(connection, name)).catch(() => false))
  }

  /** Updates the row with the record's id, or inserts one when there is none. Answers the record as it is stored. */
  saveRecord(userId: number, record: RecordDraft<T>): Promise<T> {
    const stamped = this.stamp(userId, record)
    return this.use(async (connection) => ({ ...stamped, id: await this.write(connection, stamped) }))
  }

  /** Saves whole rows, all or none. The records are `stamp`'s own copies: one without an id gets that of its row. */
  async saveRecords(stamped: readonly T[], mode: '' | 'replace'): Promise<void> {
    const [known, added] = [stamped.filter(({ id }) => id), stamped.filter(({ id }) => !id)]
    await this.transaction(async (connection) => {
      for (const slice of toSlices(known, this.columns.length))
        await this.insert(connection, 'replace', this.columns, slice)
      for (const slice of toSlices(added, this.columns.length)) {
        const { lastInsertRowId } = await this.insert(connection, mode, this.writtenColumns, slice)
        // The rows of one statement get consecutive ids.
        slice.forEach((record, place) => (record.id = lastInsertRowId - slice.length + 1 + place))
      }
    })
  }

  /** Writes many records as new rows, all or none, whatever ids they bring. Answers how many were written. */
  setPatch(userId: number, records: readonly RecordDraft<T>[], mode: SaveMode = 'replace'): Promise<number> {
    return this.changeInSlices(toSlices(records, this.columns.length), (connection, slice) => {
      const stamped = slice.map((record) => this.stamp(userId, record))
      return this.insert(connection, mode, this.writtenColumns, stamped)
    })
  }

  removeRecords(ids: readonly number[]): Promise<number> {
    return this.changeInSlices(toSlices(ids, 1), (connection, slice) =>
      connection.run(`delete from ${this.table.name} where id in (${slice.map(() => '?').join(',')})`, slice),
    )
  }

  /** Removes one user's rows, or everybody's when no user is named. Device-wide rows belong to `GlobalUserId`. */
  async removeAllRecords(userId?: number): Promise<number> {
    const [condition, params] = userId === undefined ? ['', []] : ['where user_id=?', [userId]]
    const result = await this.use((connection) => connection.run(`delete from ${this.table.name} ${condition}`, params))
    return result.changes
  }

  async getUserIds(): Promise<number[]> {
    const sql = `select distinct user_id from ${this.table.name}`
    return (await this.use((connection) => connection.all(sql, []))).map((row) => Number(row.user_id))
  }

  /** True when a damaged block of the file has emptied rows. */
  async hasEmptiedRows(): Promise<boolean> {
    const sql = `select 1 from ${this.table.name} not indexed where ${isEmptied('record_key')} limit 1`
    return (await this.use((connection) => connection.all(sql, []))).length > 0
  }

  private use<R>(work: (connection: SqlConnection) => Promise<R>): Promise<R> {
    return this.database.use(async (connection) => {
      if (this.createdIn !== connection) await connection.exec(getCreateSql(this.table.name, this.columns))
      this.createdIn = connection
      return work(connection)
    })
  }

  private transaction<R>(work: (connection: SqlConnection) => Promise<R>): Promise<R> {
    return this.database.transaction((connection) => this.within(connection).use(work))
  }

  /** A condition for these rows of the user, and its values. */
  private selectOf(userId: number | undefined, condition = 'true', ...values: SqlValue[]): [string, SqlValue[]] {
    // The plus keeps SQLite from using the index: reading the rows in their own order is quicker than sorting them.
    // A row that a damaged block has emptied no longer says whose it was. It comes too, because she has to hear of it.
    const [whose, users] =
      userId === undefined
        ? ['true', []]
        : [`(+user_id in (?,?) or ${isEmptied('record_key')})`, [userId, GlobalUserId]]
    return [`${condition} and ${whose}`, [...values, ...users]]
  }

  private async read(where: string, params: SqlValue[]): Promise<T[]> {
    // Asked for at once, so that the tables are read in the order in which they were asked for.
    const packed = this.table.unpack && (await this.selectPacked(where, params))
    return packed ?? this.readCells(where, params)
  }

  private readCells(where: string, params: SqlValue[]): Promise<T[]> {
    return this.select(`where ${where} order by id asc`, params)
  }

  private async select(clause: string, params: SqlValue[]): Promise<T[]> {
    const rows = await this.use((connection) => connection.all(`select * from ${this.table.name} ${clause}`, params))
    return rows.map((row) => this.toRecord(toFields(this.columns, row)))
  }

  /** Answers nothing when the table has no `unpack`, or when JSON fails on a damaged cell, such as a blob. */
  private async selectPacked(where: string, params: SqlValue[]): Promise<T[] | undefined> {
    const { name: table, unpack } = this.table
    if (!unpack) return undefined
    const cells = this.columns.map(quote)
    const texts = this.jsonColumns.map(quote)
    return this.use((connection) =>
      selectPacked(connection, { table, where, params, cells, texts }, (row) => this.toRecord(unpack(row))),
    ).catch(() => undefined)
  }

  private changeInSlices<Item>(
    slices: Item[][],
    run: (connection: SqlConnection, slice: Item[]) => Promise<SqlResult>,
  ): Promise<number> {
    return this.transaction(async (connection) => {
      let changes = 0
      for (const slice of slices) changes += (await run(connection, slice)).changes
      return changes
    })
  }

  /** Answers the row id. Columns that the record does not supply keep their values. */
  private async write(connection: SqlConnection, record: T): Promise<number> {
    const columns = this.writtenColumns.filter(({ field }) => field in record)
    try {
      if (record.id) {
        const assignments = columns.map((column) => `${quote(column)}=?`).join(',')
        const values = [...toRow(columns, record), record.id]
        const updated = await connection.run(`update ${this.table.name} set ${assignments} where id=?`, values)
        if (updated.changes) return record.id
      }
      return (await this.insert(connection, '', columns, [record])).lastInsertRowId
    } catch (error) {
      log.error('BaseDao.saveRecord error', this.table.name, record.userId, record.recordKey)
      throw error
    }
  }

  private insert(connection: SqlConnection, mode: SaveMode, columns: readonly MappedColumn[], records: readonly T[]) {
    const names = columns.map(quote).join(',')
    const rows = records.map((record) => toRow(columns, record))
    return insertRows(connection, `${INSERT[mode]} into ${this.table.name} (${names})`, rows)
  }

  private toRecord(fields: Fields): T {
    // The table's columns are the fields of its record type.
    const record = fields as unknown as T
    this.table.complete?.(record)
    return record
  }
}

/** Each slice has as many items as one statement can carry. */
function toSlices<Item>(items: readonly Item[], valuesPerItem: number): Item[][] {
  const size = Math.floor(MAX_BOUND_VALUES / valuesPerItem)
  return Array.from({ length: Math.ceil(items.length / size) }, (_, at) => items.slice(at * size, (at + 1) * size))
}
