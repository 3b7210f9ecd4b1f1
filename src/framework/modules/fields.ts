import type { SqlConnection } from '@/platform/sqlite/types'

import type {
  BaseRecord,
  RecordFieldKey,
  RecordTypes,
  RunningKey,
  RunningValues,
  SettingKey,
  SettingValues,
} from '../catalogue'
import { log } from '../util/log'
import { isFlag, isList, isNumber, isObject, isText, type Shape } from '../util/shapes'

/** Objects and lists are given as a function, so that every build of the store gets its own. */
export type Initial<T> = T | (() => T)

/** From each member's old key to her new one. A member who is not in it is forgotten. */
export type KeyMap = ReadonlyMap<string, string>

export type SettingFieldInfo = {
  [K in SettingKey]: {
    key: K
    /** Left out for a setting that is absent until it is first saved. */
    initValue?: Initial<SettingValues[K]>
    /** For a default that is drawn by lot: the one that `value` was made of. */
    getFormerDefault?(value: SettingValues[K]): SettingValues[K]
    /** Stored once for the device, not per user. */
    isGlobal: boolean
    needSync: boolean
    /** Copied to the account when the anonymous user signs in. */
    needMerge: boolean
    /** Without it, a stored value need only be of the same kind as the default: a number, a text, a list, … */
    isSound?: Shape<NonNullable<SettingValues[K]>>
    /** Makes the parts of a value agree after it has been merged with the other phone's version, `theirs`. */
    settle?(merged: SettingValues[K], theirs: SettingValues[K]): SettingValues[K]
    /** In a value that names members: gives them their new keys. */
    rekey?(value: SettingValues[K], keys: KeyMap): SettingValues[K]
    /** An access token, a sign-in provider's data or the lock pattern, which no debug upload takes along. */
    isCredential?: true
  }
}[SettingKey]

export function getInitialValue({ initValue }: SettingFieldInfo | RunningFieldInfo): unknown {
  return typeof initValue === 'function' ? initValue() : initValue
}

/** What a stored value counts as. One that is damaged, or that only a later version understands, gives the default. */
export function readSetting(field: SettingFieldInfo, stored: unknown): unknown {
  const initial = getInitialValue(field)
  if (stored === null || stored === undefined) return initial
  const isSound = field.isSound ?? [isFlag, isNumber, isText, isList, isObject].find((is) => is(initial))
  if (isSound?.(stored) ?? true) return stored
  log.error('setting of the wrong shape', field.key)
  return initial
}

export type RunningFieldInfo = { [K in RunningKey]: { key: K; initValue: Initial<RunningValues[K]> } }[RunningKey]

/** A record on its way to its table, which gives it the row id and the times that it lacks. */
export type RecordDraft<T extends BaseRecord> = Omit<T, 'id' | 'createTime' | 'updateTime'> &
  Partial<Pick<BaseRecord, 'id' | 'createTime' | 'updateTime'>>

/** What a new record does when its user already has a row with its key: fail, give way, or replace it. */
export type SaveMode = '' | 'ignore' | 'replace'

export interface Database {
  /** Nothing comes between the statements of `work`. Each of them is committed by itself. */
  use<T>(work: (connection: SqlConnection) => Promise<T>): Promise<T>
  /** The statements of `work` are committed together, or not at all. */
  transaction<T>(work: (connection: SqlConnection) => Promise<T>): Promise<T>
}

export interface MainDatabase extends Database {
  /** Leaves nothing on the disk of what has been removed, nor of a file that she has left behind. */
  compact(): Promise<void>
  /** For a damaged file: from now on an empty one is in use, and the old one stays beside it. */
  beginAnew(): Promise<void>
}

/** What the framework needs of a table. */
export interface RecordTable<T extends BaseRecord = BaseRecord> {
  /** The same table, for use in a running transaction. Any other call would wait until that transaction has ended. */
  within(connection: SqlConnection): RecordTable<T>
  /** A record from elsewhere, with the table's defaults for what it lacks. */
  complete(record: Record<string, unknown>): Record<string, unknown>
  /** The record as it will be read back, but for its id. */
  stamp(userId: number, record: RecordDraft<T>): T
  saveRecord(userId: number, record: RecordDraft<T>): Promise<T>
  /** For records that `stamp` has made. One without an id gets that of its row. */
  saveRecords(stamped: readonly T[], mode: Exclude<SaveMode, 'ignore'>): Promise<void>
  setPatch(userId: number, records: readonly RecordDraft<T>[], mode?: SaveMode): Promise<number>
  getAllRecords(userId?: number): Promise<T[]>
  /** Together with `getRecordsBefore` the same. A table without dates has all its records from any date on. */
  getRecordsFrom(userId: number, date: string): Promise<T[]>
  getRecordsBefore(userId: number, date: string): Promise<T[]>
  /** True when a damaged block may hide rows from those two. `getAllRecords` then still finds them, or fails. */
  isDisordered(): Promise<boolean>
  removeRecords(ids: readonly number[]): Promise<number>
  removeAllRecords(userId?: number): Promise<number>
  /** Everybody who has rows in it. */
  getUserIds(): Promise<number[]>
}

export type RecordFieldInfo = {
  [K in RecordFieldKey]: {
    key: K
    /** The name under which the field's records travel in sync. */
    recordType: string
    needSync: boolean
    dao: RecordTable<RecordTypes[K]>
    /** Whether calculations and screens can rely on the record's type. */
    isSound: Shape<RecordTypes[K]>
  }
}[RecordFieldKey]

/** A record of the wrong shape is kept from the store, wherever it comes from, and logged by its key. */
export function isSoundRecord(field: RecordFieldInfo, record: unknown): record is BaseRecord {
  if (field.isSound(record)) return true
  log.error('record of the wrong shape', field.key, isObject(record) && isText(record.recordKey) && record.recordKey)
  return false
}

/** The data that a module declares; the store is built from these. */
export interface ModuleFields {
  readonly name: string
  readonly settingFields: readonly SettingFieldInfo[]
  readonly runningFields: readonly RunningFieldInfo[]
  readonly recordFields: readonly RecordFieldInfo[]
}
