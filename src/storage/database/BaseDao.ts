import type { BaseRecord } from '@/framework/catalogue'
import { GlobalUserId } from '@/framework/constants'
import type { RecordDraft, RecordTable, SaveMode } from '@/framework/modules/fields'
import { log } from '@/framework/util/log'
import type { SqlConnection, SqlValue } from '@/platform/sqlite/types'

import { inTransaction, type SQLiteProxy } from './SQLiteProxy'
import { getCreateSql, listColumns, type MappedColumn, type Table, toColumnValue, toFields } from './table'

const MAX_BOUND_VALUES = 400
const INSERT = { '': 'insert', ignore: 'insert or ignore', replace: 'insert or replace' } satisfies Record<
  SaveMode,
  string
>

type Fields = Record<string, unknown>

/** The accessor of one table, which it creates at first use. It never filters by status and never changes its arguments. */
export class BaseDao<T extends BaseRecord> implements RecordTable<T> {
  private readonly columns: MappedColumn[]
  private readonly writtenColumns: MappedColumn[]
  private created = false

  constructor(
    private readonly database: SQLiteProxy,
    private readonly table: Table<T>,
  ) {
    this.columns = listColumns(table)
    this.writtenColumns = this.columns.filter(({ name }) => name !== 'id')
  }

  async getRecord(userId: number, recordKey: string): Promise<T | null> {
    const [record] = await this.select('where user_id=? and record_key=?', [userId, recordKey])
    return record ?? null
  }

  /** A user's records together with the device-wide ones; without a user, everybody's. */
  getAllRecords(userId?: number): Promise<T[]> {
    if (userId === undefined) return this.select('order by id asc', [])
    // The plus keeps SQLite off the index: walking the rows in their own order is quicker than sorting them.
    return this.select('where +user_id in (?,?) order by id asc', [userId, GlobalUserId])
  }

  /** Updates the row with the record's id, or inserts one when there is none. Answers the record as it is stored. */
  saveRecord(userId: number, record: RecordDraft<T>): Promise<T> {
    const stamped = this.stamp(userId, record, Date.now())
    return this.use(async (connection) => this.toRecord({ ...stamped, id: await this.write(connection, stamped, '') }))
  }

  /** Saves all or none. A new record that gave way to an existing row is missing from the answer. */
  async saveRecords(userId: number, records: readonly RecordDraft<T>[], mode: SaveMode): Promise<T[]> {
    const now = Date.now()
    const stamped = records.map((record) => this.stamp(userId, record, now))
    if (!stamped.length) return []
    return this.use((connection) =>
      inTransaction(connection, async () => {
        const stored: T[] = []
        for (const fields of stamped) {
          const id = await this.write(connection, fields, mode)
          if (id) stored.push(this.toRecord({ ...fields, id }))
        }
        return stored
      }),
    )
  }

  /** Writes many records as new rows, all or none, replacing those with the same key. Answers how many were written. */
  async setPatch(userId: number, records: readonly RecordDraft<T>[]): Promise<number> {
    const now = Date.now()
    const rows = records.map((record) => {
      const fields = this.stamp(userId, record, now)
      return this.writtenColumns.map((column) =>
        column.field in fields ? toColumnValue(column, fields[column.field]) : (column.batchDefault ?? null),
      )
    })
    return this.runInSlices(rows, Math.floor(MAX_BOUND_VALUES / this.columns.length), (slice) =>
      this.getInsertSql('replace', this.writtenColumns, slice.length),
    )
  }

  /** Whether any user has a row; false when the table cannot be read. */
  hasRecords(): Promise<boolean> {
    return this.select(`where id = (select min(id) from ${this.table.name})`, []).then(
      (records) => records.length > 0,
      () => false,
    )
  }

  removeRecords(ids: readonly number[]): Promise<number> {
    return this.runInSlices(
      ids.map((id) => [id]),
      MAX_BOUND_VALUES,
      (slice) => `delete from ${this.table.name} where id in (${slice.map(() => '?').join(',')})`,
    )
  }

  /** Device-wide rows stay, unless their owner is named or no user is. */
  async removeAllRecords(userId?: number): Promise<number> {
    const [condition, params] = userId === undefined ? ['', []] : ['where user_id=?', [userId]]
    const result = await this.use((connection) => connection.run(`delete from ${this.table.name} ${condition}`, params))
    return result.changes
  }

  private use<R>(work: (connection: SqlConnection) => Promise<R>): Promise<R> {
    return this.database.use(async (connection) => {
      if (!this.created) {
        await connection.exec(getCreateSql(this.table.name, this.columns))
        this.created = true
      }
      return work(connection)
    })
  }

  private async select(clause: string, params: SqlValue[]): Promise<T[]> {
    const source = `${this.table.name} ${clause}`
    const rows = await this.use((connection) =>
      this.table.packed ? this.readPacked(connection, source, params) : this.readCells(connection, source, params),
    )
    return rows.map((cells) => this.toRecord(toFields(this.columns, cells)))
  }

  private async readCells(connection: SqlConnection, source: string, params: SqlValue[]): Promise<SqlValue[][]> {
    const rows = await connection.all(`select * from ${source}`, params)
    return rows.map((row) => this.columns.map(({ name }) => row[name] ?? null))
  }

  private async readPacked(connection: SqlConnection, source: string, params: SqlValue[]): Promise<SqlValue[][]> {
    const cells = this.columns.map(({ name }) => `\`${name}\``).join(',')
    // One Chinese note would double the width of the whole text and slow its decoding, so such rows travel apart.
    const isAscii = this.columns
      .flatMap(({ name, json }) => (json ? [`length(\`${name}\`) is octet_length(\`${name}\`)`] : []))
      .join(' and ')
    const pack = (condition: string) => `json_group_array(json_array(${cells})) filter (where ${condition})`
    try {
      const [row] = await connection.all(
        `select ${pack(isAscii)} as narrow, ${pack(`not (${isAscii})`)} as wide from ${source}`,
        params,
      )
      const rows: SqlValue[][] = JSON.parse(String(row?.narrow)).concat(JSON.parse(String(row?.wide)))
      // The first cell is the id.
      return rows.sort((a, b) => Number(a[0]) - Number(b[0]))
    } catch {
      // One damaged cell, such as a blob, is enough for JSON to refuse the whole table.
      return this.readCells(connection, source, params)
    }
  }

  private async runInSlices(
    rows: SqlValue[][],
    size: number,
    getSql: (slice: SqlValue[][]) => string,
  ): Promise<number> {
    if (!rows.length) return 0
    return this.use((connection) =>
      inTransaction(connection, async () => {
        let changes = 0
        for (let start = 0; start < rows.length; start += size) {
          const slice = rows.slice(start, start + size)
          changes += (await connection.run(getSql(slice), slice.flat())).changes
        }
        return changes
      }),
    )
  }

  /** The fields to store: under the calling user unless device-wide, with missing times and JSON fields filled. */
  private stamp(userId: number, record: RecordDraft<T>, now: number): Fields {
    const fields: Fields = { ...record }
    if (fields.userId !== GlobalUserId) fields.userId = userId
    fields.createTime ||= now
    fields.updateTime ||= now
    for (const { field, json } of this.columns) if (json) fields[field] ??= json()
    return fields
  }

  /** Answers the row id, or 0 when an insert gave way. Columns that the record does not supply keep their values. */
  private async write(connection: SqlConnection, fields: Fields, mode: SaveMode): Promise<number> {
    const columns = this.writtenColumns.filter(({ field }) => field in fields)
    const values = columns.map((column) => toColumnValue(column, fields[column.field]))
    const id = Number(fields.id ?? 0)
    try {
      if (id) {
        const assignments = columns.map(({ name }) => `\`${name}\`=?`).join(',')
        const updated = await connection.run(`update ${this.table.name} set ${assignments} where id=?`, [...values, id])
        if (updated.changes) return id
      }
      const inserted = await connection.run(this.getInsertSql(mode, columns, 1), values)
      return inserted.changes ? inserted.lastInsertRowId : 0
    } catch (error) {
      log.error('BaseDao.saveRecord error', this.table.name, fields.userId, fields.recordKey, mode)
      throw error
    }
  }

  private getInsertSql(mode: SaveMode, columns: readonly MappedColumn[], rowCount: number): string {
    const names = columns.map(({ name }) => `\`${name}\``).join(',')
    const row = `(${columns.map(() => '?').join(',')})`
    return `${INSERT[mode]} into ${this.table.name} (${names}) values ${Array<string>(rowCount).fill(row).join(',')}`
  }

  private toRecord(fields: Fields): T {
    // The table's columns are the fields of its record type.
    const record = fields as unknown as T
    this.table.complete?.(record)
    return record
  }
}
