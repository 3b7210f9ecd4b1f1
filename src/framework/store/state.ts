import type { BaseRecord } from '../catalogue'

export type ByModule<T> = Readonly<Record<string, T>>
export type Values = Readonly<Record<string, unknown>>
export type RecordLists = Readonly<Record<string, readonly BaseRecord[]>>

export interface RecordSlice {
  /** "latest" while the records from long ago are still to come. */
  readonly loaded: 'nothing' | 'latest' | 'all'
  /** Every status included, in the order of the last save. A list that could not be read is absent. */
  readonly lists: ByModule<RecordLists>
  /** The field keys of the lists that could not be read. */
  readonly unreadable: readonly string[]
  /** How many of her records are missing from the other lists, because they are damaged. */
  readonly leftOut: number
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

/** One step of a command: adds `records` to the end of their list, and takes those with `replacedIds` out. */
export interface SaveAction extends FieldAddress {
  type: 'SaveRecords'
  records: readonly BaseRecord[]
  replacedIds: readonly number[]
}

/** Without its records, the whole list counts as unreadable. */
export interface EarlierList extends FieldAddress {
  records?: readonly BaseRecord[]
  leftOut: number
}

export type StoreAction =
  | SaveAction
  | { type: 'Commit'; draft: StoreState }
  | {
      type: 'LoadAllData'
      userId: number
      data: ByModule<RecordLists>
      unreadable: readonly string[]
      leftOut: number
      loaded: 'latest' | 'all'
    }
  /** Puts the records from long ago before the latest ones. With that, everything is loaded. */
  | { type: 'AddEarlier'; lists: readonly EarlierList[] }
  | { type: 'Unload' }
  | ({ type: 'UpdateRunningState'; value: unknown } & FieldAddress)
