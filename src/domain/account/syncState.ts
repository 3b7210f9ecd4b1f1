export type SyncMode = 'none' | 'initial' | 'incremental'

/** How the current or last sync session stands. */
export interface SyncRunningState {
  sessionId: number
  mode: SyncMode
  lastMode: SyncMode
  status: 'idle' | 'syncing' | 'retrying' | 'success' | 'failed'
  startTime: number
  endTime: number
  retryCount: number
  error: string | null
  isExplained?: boolean
  failureStreamKey: string
}

export function getDefaultSyncRunningState(): SyncRunningState {
  return {
    sessionId: 0,
    mode: 'none',
    lastMode: 'none',
    status: 'idle',
    startTime: 0,
    endTime: 0,
    retryCount: 0,
    error: null,
    failureStreamKey: '',
  }
}

/** The rounds that have failed since the last quiet one. */
export interface SyncRetryState {
  count: number
  lastTime: number
  /** From the first of them to the last. */
  totalPostTime: number
  lastReportTime: number
  error?: string | null
  /** Whether `error` was written for her. */
  isExplained?: boolean
  streamKey?: string
}

export interface SyncAuditState {
  /** The rows that all of the stream's audits have queued. */
  pushCount: number
  /** When the last audit finished. */
  lastTime: number
  startTime: number
}

/** What sync remembers of its failures, and of each stream's audits. */
export interface SyncGuard {
  retryState: SyncRetryState
  auditStates: Record<string, SyncAuditState>
}

/** The automatic backup of earlier versions. It is `upgraded` once sync has taken its place. */
export interface AutoBackupStatus {
  inited: boolean
  enable: boolean
  interval: number
  lastBackupTime: number
  upgraded?: boolean
  upgradeTime?: number
}

/** The members that a first sync brought back. */
export interface SyncRecovery {
  sessionId: number
  hadLocalMembers: boolean
  restoredMemberKeys: readonly string[]
  completed: boolean
}

/** When each backup alert was raised, and how many there were on the latest day. */
export interface BackupAlertTimes {
  [milestone: `periodCount${number}` | `eventDay${number}`]: number | undefined
  'daily-cons-date'?: string
  'daily-cons-count'?: number
}

type HealthSyncTopic = 'period' | 'temper' | 'weight' | 'height' | 'sleep' | 'symptom'
export type HealthSync = { connected: boolean; connectTime: number } & Record<HealthSyncTopic, { on: boolean }>

export function getDefaultHealthSync(): HealthSync {
  return {
    connected: false,
    connectTime: 0,
    period: { on: true },
    temper: { on: true },
    weight: { on: true },
    height: { on: true },
    sleep: { on: true },
    symptom: { on: true },
  }
}
