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
import type { SqlConnection } from '@/platform/sqlite/types'

import type { GlobalFontSize, GlobalLoadingType, KnownLang, LangType, RecordStatus } from './constants'
import type { PulledRecord } from './modules/BaseModule'
import type { Change } from './modules/Change'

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

export interface LoginPort {
  isLogin(): boolean
  getUserAccessToken(): string | null
  /** The server does not know that token, or no longer. */
  onUnknownToken(accessToken: string): void
  /** The user whose token this phone has stored last. It is known without the database. */
  getTokenHolder(): number | undefined
}

/** What a lower layer needs of a service above it, which may be absent. */
export interface ServicePorts {
  LoginService: LoginPort
  SyncService: {
    /** At the end of a command: the last form of each record that it has saved for the server, and what they replace. */
    queueRecords(
      change: Change,
      module: string,
      fieldKey: RecordFieldKey,
      records: readonly BaseRecord[],
      replaced: readonly BaseRecord[],
    ): void
    /** After every sign-in. Ends with the first round. */
    openSync(): Promise<unknown>
    /**
     * In the transaction of a change of user: switches the sync of both off. What she has changed and not yet sent waits
     * for her return. A reload follows.
     */
    changeUserWithin(connection: SqlConnection, from: number, to: number): Promise<void>
    /** In that transaction, for records that are written past the store: the versions that they replace. */
    keepReplacedWithin(connection: SqlConnection, userId: number, replaced: readonly PulledRecord[]): Promise<void>
    /** With the rows of somebody who is not current, or about to leave. */
    forgetUserWithin(connection: SqlConnection, userId: number): Promise<void>
    restartTimer(intervalMs: number): void
    forceQueryStreams(streamKey: string): Promise<unknown>
    untilSynced(options: { pullOnly: boolean; onProgress: () => void }): Promise<void>
  }
}

/** The parameters of each route. */
export interface RouteParams {}

export type SettingKey = keyof SettingValues
export type RunningKey = keyof RunningValues
export type RecordFieldKey = keyof RecordTypes
export type RouteName = keyof RouteParams
