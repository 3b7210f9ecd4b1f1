/**
 * The names under which the application keeps its data and finds its parts, each with its type.
 *
 * The framework declares only its own. The layer that owns a name adds it, so a misspelt name does not compile
 * although the framework imports nothing from above:
 *
 *     declare module '@/framework/catalogue' {
 *       interface SettingValues { weekStart: number }
 *     }
 */
import type { GlobalFontSize, GlobalLoadingType, KnownLang, LangType, RecordStatus } from './constants'

/** The fields of every stored record. */
export interface BaseRecord {
  /** The row id; 0 on a record that has not been stored yet. */
  id: number
  userId: number
  /** Unique per user; also the record's identity in sync. */
  recordKey: string
  ownerId: number
  status: RecordStatus
  createTime: number
  updateTime: number
}

export interface SettingRecord extends BaseRecord {
  module: string
  fieldKey: string
  value: unknown
}

export interface SettingValues {
  userId: number
  userUUID: string | null
  syncState: {
    on: boolean
    /** The largest of the streams' times. Switching sync leaves it. */
    lastSyncTime: number
    /** By stream, the server's time up to which this phone has it. */
    lastSyncTimes?: Readonly<Record<string, number>>
    /** The same for the streams that are still in their first pass. They have no time above. */
    firstPullTimes?: Readonly<Record<string, number>>
    /** Whether a setting or member with a later time than the pulled one is kept in a stream's first pass. */
    trustsOwnTimes?: boolean
  }
  language: LangType
  runningLang: KnownLang
  globalFontSize: GlobalFontSize
  useSystemFont: boolean
  /** Only kept and synced. Nothing reads it: a day begins at midnight. */
  dayStartMinutes: number
}

/** Values that live in the store alone and start afresh at every launch. */
export interface RunningValues {
  globalLoading: GlobalLoadingType
  setupInProgress: boolean
  /** The time of the last change of day. */
  crossDateCounter: number
}

/** The record type of each list. */
export interface RecordTypes {
  settings: SettingRecord
}

/** Every service, by the name it is registered under. */
export interface Services {}

/** The parameters of each route. */
export interface RouteParams {}

export type SettingKey = keyof SettingValues
export type RunningKey = keyof RunningValues
export type RecordFieldKey = keyof RecordTypes
export type RouteName = keyof RouteParams
