import type { BaseRecord } from '@/framework/catalogue'
import { log } from '@/framework/util/log'
import { parseJson } from '@/framework/util/parseJson'
import type { SqlRow, SqlValue } from '@/platform/sqlite/types'

export interface Column {
  /** As it stands in the create statement. Files in use carry these words, misspellings included. */
  type: string
  /** The column holds JSON text; this gives the value that stands for an empty one. */
  json?: () => unknown
  /** Written by a batch for a record that does not supply the field. */
  batchDefault?: SqlValue
}

export interface Table<T extends BaseRecord> {
  name: string
  /** By field name, in table order. The field `userId` lies in the column `user_id`. */
  columns: { [Field in keyof T & string]?: Column }
  /**
   * Makes a record's fields from the cells of one row. With this, the table is read as JSON text, which is several
   * times quicker for thousands of rows. It needs a JSON column, and no fractions in the others: JSON rounds those.
   */
  unpack?: (cells: readonly SqlValue[]) => Record<keyof T, unknown>
  /** The column with the record's date, for a table that can be read in parts. */
  dateColumn?: string
  /** Gives a record the fields that no column holds. */
  complete?: (record: T) => void
}

export interface MappedColumn extends Column {
  field: string
  name: string
}

export function listColumns<T extends BaseRecord>(table: Table<T>): MappedColumn[] {
  return Object.entries<Column | undefined>(table.columns).flatMap(([field, column]) =>
    column ? { ...column, field, name: field.replace(/(?!^)[^a-z]/g, (letter) => `_${letter.toLowerCase()}`) } : [],
  )
}

export function getCreateSql(tableName: string, columns: readonly MappedColumn[]): string {
  const definitions = columns.map(({ name, type }) => `${name} ${type}`).join(', ')
  return (
    `CREATE TABLE IF not exists ${tableName} (${definitions});` +
    `CREATE UNIQUE INDEX if not exists ${tableName}_idx on ${tableName} (user_id, record_key);`
  )
}

export function toRow(columns: readonly MappedColumn[], record: object): SqlValue[] {
  // A record is read by the names of its columns' fields.
  const fields = record as Record<string, unknown>
  return columns.map((column) => {
    const value = fields[column.field]
    const isSupplied = value !== undefined || column.field in fields
    return isSupplied ? toColumnValue(column, value) : (column.batchDefault ?? null)
  })
}

function toColumnValue(column: Column, value: unknown): SqlValue {
  if (column.json) return JSON.stringify(value ?? null)
  if (typeof value === 'boolean') return Number(value)
  if (typeof value === 'string' || typeof value === 'number') return value
  return value == null ? null : JSON.stringify(value)
}

export function toFields(columns: readonly MappedColumn[], row: SqlRow): Record<string, unknown> {
  const fields: Record<string, unknown> = {}
  for (const { field, name, json } of columns)
    fields[field] = json ? parseColumn(name, row[name], json) : (row[name] ?? null)
  return fields
}

/** One damaged value must not hide the whole table, so it reads as empty. */
export function parseColumn(name: string, text: SqlValue | undefined, empty: () => unknown): unknown {
  if (text == null || text === '') return empty()
  const value = parseJson(text)
  if (value === undefined) log.error(`unreadable JSON in column ${name}`)
  return value ?? empty()
}
