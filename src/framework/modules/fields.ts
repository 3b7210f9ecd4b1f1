import type {
  BaseRecord,
  RecordFieldKey,
  RecordTypes,
  RunningKey,
  RunningValues,
  SettingKey,
  SettingValues,
} from '../catalogue'

/** Objects and lists are given as a function, so that every build of the store gets its own. */
export type Initial<T> = T | (() => T)

export type SettingFieldInfo = {
  [K in SettingKey]: {
    key: K
    /** Left out for a setting that is absent until it is first saved. */
    initValue?: Initial<SettingValues[K]>
    /** Stored once for the device, not per user. */
    isGlobal: boolean
    needSync: boolean
    /** Copied to the account when the anonymous user signs in. */
    needMerge: boolean
  }
}[SettingKey]

export type RunningFieldInfo = { [K in RunningKey]: { key: K; initValue: Initial<RunningValues[K]> } }[RunningKey]

/** A record on its way to its table, which gives it the row id and the times that it lacks. */
export type RecordDraft<T extends BaseRecord> = Omit<T, 'id' | 'createTime' | 'updateTime'> &
  Partial<Pick<BaseRecord, 'id' | 'createTime' | 'updateTime'>>

/** What a new record does when its user already has a row with its key: fail, give way, or replace it. */
export type SaveMode = '' | 'ignore' | 'replace'

/** What the store needs of a table. */
export interface RecordTable<T extends BaseRecord = BaseRecord> {
  saveRecord(userId: number, record: RecordDraft<T>): Promise<T>
  saveRecords(userId: number, records: readonly RecordDraft<T>[], mode: SaveMode): Promise<T[]>
  getAllRecords(userId?: number): Promise<T[]>
  removeRecords(ids: readonly number[]): Promise<number>
  removeAllRecords(userId?: number): Promise<number>
}

export type RecordFieldInfo = {
  [K in RecordFieldKey]: {
    key: K
    /** The name under which the field's records travel in sync. */
    recordType: string
    needSync: boolean
    needMerge: boolean
    dao: RecordTable<RecordTypes[K]>
  }
}[RecordFieldKey]

/** The data that a module declares; the store is built from these. */
export interface ModuleFields {
  readonly name: string
  readonly settingFields: readonly SettingFieldInfo[]
  readonly runningFields: readonly RunningFieldInfo[]
  readonly recordFields: readonly RecordFieldInfo[]
}
