import type { BaseRecord } from '../catalogue'

export type ByModule<T> = Readonly<Record<string, T>>
export type Values = Readonly<Record<string, unknown>>
export type RecordLists = Readonly<Record<string, readonly BaseRecord[]>>

export interface RecordSlice {
  readonly loaded: boolean
  /** Rises with every change of any list, the setting rows included. */
  readonly changeCounter: number
  /** Every status included, in the order of the last save. A list that could not be read is absent. */
  readonly lists: ByModule<RecordLists>
  /** The field keys of the lists that could not be read. */
  readonly unreadable: readonly string[]
}

export interface StoreState {
  readonly setting: ByModule<Values>
  readonly running: ByModule<Values>
  readonly record: RecordSlice
}

/** Names one record list. */
export interface FieldAddress {
  module: string
  fieldKey: string
}

export type StoreAction =
  | ({
      type: 'SaveRecord'
      records: readonly [BaseRecord]
      /** The row id that the record had before this save; none for a new record. */
      earlierId: number | undefined
      needSync: boolean
    } & FieldAddress)
  | ({ type: 'BatchSaveRecords'; records: readonly BaseRecord[]; needSync: boolean } & FieldAddress)
  | ({ type: 'LoadRecords'; records: readonly BaseRecord[] } & FieldAddress)
  | ({ type: 'RemoveRecords'; recordIds: readonly number[] } & FieldAddress)
  | { type: 'LoadAllData'; data: ByModule<RecordLists>; unreadable: readonly string[] }
  | { type: 'ClearAllData' }
  | ({ type: 'UpdateRunningState'; value: unknown } & FieldAddress)
