/** The three tables in which versions before 3.0.0 kept her data. This version never creates them. */
import { appSettingFields } from '@/domain/settings'
import type { Database } from '@/framework/modules/fields'
import { log } from '@/framework/util/log'
import { parseJson } from '@/framework/util/parseJson'
import { isObject, toObject } from '@/framework/util/shapes'
import type { SqlConnection, SqlValue } from '@/platform/sqlite/types'

import { selectPacked } from './database/selectPacked'

interface OldRecord {
  del?: boolean
  createdTime?: number
  updatedTime?: number
  detail?: Record<string, unknown>
  extra?: Record<string, unknown>
}

export interface OldPeriod extends OldRecord {
  beginTime?: number
  endTime?: number
}

export interface OldEvent extends OldRecord {
  eventTime?: number
  eventType: number
}

export type OldSettings = Record<string, unknown>

/** Also the form of a backup from that time. */
export interface OldData {
  settings: OldSettings
  periods: OldPeriod[]
  events: OldEvent[]
}

const SECRETS = ['accessToken', 'authInfo', 'password']

const TABLE_NAMES = { settings: 'setting', periods: 'record', events: 'event' } satisfies Record<keyof OldData, string>

export const OLD_KINDS = ['settings', 'periods', 'events'] as const

/** Only a missing table or one without rows counts as empty; one that cannot be read is a failure. */
export async function hasOldRows(connection: SqlConnection, kind: keyof OldData): Promise<boolean> {
  const name = TABLE_NAMES[kind]
  const tables = await connection.all("select 1 from sqlite_master where type='table' and name=?", [name])
  return tables.length > 0 && (await connection.all(`select 1 from ${name} limit 1`, [])).length > 0
}

export const readOldTable: { [Kind in keyof OldData]: (connection: SqlConnection) => Promise<OldData[Kind]> } = {
  async settings(connection) {
    const rows = await connection.all('select key, value from setting', [])
    const entries = rows.map(({ key, value }) => [String(key), parseJson(value)] as const)
    for (const [key, value] of entries) if (value === undefined) log.error('####Settings getAll error!', key)
    return Object.fromEntries(entries.filter(([, value]) => value !== undefined))
  },

  async periods(connection) {
    const periods = await readRows(connection, 'record', ['begin_time', 'end_time'], (cells) =>
      Object.assign(toOldRecord(cells), { beginTime: Number(cells[1]), endTime: Number(cells[2]) }),
    )
    return periods.sort((a, b) => a.beginTime - b.beginTime)
  },

  async events(connection) {
    const events = await readRows(connection, 'event', ['event_time', 'event_type'], (cells) =>
      Object.assign(toOldRecord(cells), { eventTime: Number(cells[1]), eventType: Number(cells[2]) }),
    )
    return events.sort((a, b) => a.eventTime - b.eventTime)
  },
}

const CREDENTIALS = appSettingFields.filter(({ isCredential }) => isCredential).map(({ key }) => key)

/** What the tables hold, for a debug upload: without credentials, and without a table that cannot be read. */
export async function dumpOldTables(database: Database): Promise<Partial<OldData>> {
  const dump: Partial<OldData> = {}
  for (const kind of OLD_KINDS) {
    await database
      .use(async (connection) => {
        if (await hasOldRows(connection, kind)) Object.assign(dump, { [kind]: await readOldTable[kind](connection) })
      })
      .catch((error: unknown) => log.error(`could not read the previous version's ${kind}`, error))
  }
  for (const key of CREDENTIALS) delete dump.settings?.[key]
  return dump
}

/** Empties the credentials in its settings. If they are still needed, store them elsewhere first. */
export async function emptyOldCredentials(connection: SqlConnection): Promise<void> {
  if (!(await hasOldRows(connection, 'settings'))) return
  const marks = CREDENTIALS.map(() => '?').join(',')
  for (const { key, value } of await connection.all(
    `select key, value from setting where key in (${marks})`,
    CREDENTIALS,
  )) {
    const emptied = JSON.stringify(withoutSecrets(parseJson(value)) ?? null)
    if (emptied !== value) await connection.run('update setting set value=? where key=?', [emptied, key ?? null])
  }
}

function withoutSecrets(value: unknown): unknown {
  if (!isObject(value)) return value
  const entries = Object.entries(value).map(([name, part]) => [
    name,
    SECRETS.includes(name) ? null : withoutSecrets(part),
  ])
  return Object.fromEntries(entries)
}

/** When her data is erased, their copy of her records must go too. */
export async function emptyOldTables(connection: SqlConnection): Promise<void> {
  for (const kind of OLD_KINDS) {
    if (await hasOldRows(connection, kind)) await connection.run(`delete from ${TABLE_NAMES[kind]}`, [])
  }
}

/** The rows that are not deleted. */
function readRows<T>(
  connection: SqlConnection,
  table: string,
  ownColumns: [string, string],
  unpack: (cells: readonly SqlValue[]) => T,
): Promise<T[]> {
  const texts = ['cast(detail as text)', 'cast(extra as text)']
  const cells = ['id', ...ownColumns, 'created_time', 'updated_time', ...texts]
  return selectPacked(connection, { table, where: 'del=0', params: [], cells, texts }, unpack)
}

function toOldRecord(cells: readonly SqlValue[]) {
  return {
    id: cells[0],
    detail: parseObject(cells[5]),
    del: false,
    createdTime: Number(cells[3]),
    updatedTime: Number(cells[4]),
    extra: parseObject(cells[6]),
  }
}

function parseObject(text: SqlValue | undefined): Record<string, unknown> {
  return text === '{}' ? {} : toObject(parseJson(text))
}
