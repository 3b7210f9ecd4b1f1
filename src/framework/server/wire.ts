// The shapes that travel between the application and its server.
import type { LoginType } from '../constants'

export type UserActionName =
  | 'TrapException'
  | 'AppIndexLoaded'
  | 'UploadDebugInfo'
  | 'SyncStreamError'
  | 'SyncStreamFailed'
  | 'PushRecordError'
  | 'LoginError'
  | 'ReloginClearPassword'
  | 'ForgetPassword'
  | 'ForceUnlock'
  | 'ClickVeltoAppStore'

export interface LoginStatus {
  isLogin: boolean
  accessToken: string | null
  loginTime: number
  logoutTime: number
  userId?: number
  veltoId?: string
  /** Set by the phone, not the server: she has just come into this account, and its sync must still be switched on. */
  opensSync?: boolean
}

/** Her sign-in with one provider. */
export interface LoginTypeInfo {
  loginType?: LoginType
  isLogin: boolean
  loginTime: number
  logoutTime: number
  authInfo: Record<string, unknown>
  userInfo: Record<string, unknown>
}

/** The server sends a provider's two records as JSON texts; one that does not parse is handed on as it came. */
export type AnsweredProvider = Omit<LoginTypeInfo, 'authInfo' | 'userInfo'> &
  Partial<Record<'authInfo' | 'userInfo', Record<string, unknown> | string>>

export interface UserLoginInfo {
  loginStatus: LoginStatus
  loginTypeInfo: AnsweredProvider[]
}

export interface ClientVersion {
  platform: string
  versionName: string
  versionCode: string | number
  buildChannel: string
  installerPackage: string
  brand: string
  language: string
  supportsI18n: boolean | number
}

export interface UpdateInfo {
  targetVersion?: string
  targetVersionCode?: string | number
  mode?: string
  updateUrl?: string
  storePackages?: string | string[]
  title?: string
  content?: string
  i18n?: Record<string, { title?: string; content?: string }>
  appName?: string
}

export interface NewAppInfo {
  appName: string
  packageName: string
  appId: string
}

export interface SyncData {
  module: string
  recordType: string
  /** The version of the application that wrote the record. */
  appVer: string
  recordKey: string
  /** The whole record as JSON text. */
  data: string
}

export interface StreamState {
  lastSyncTime: number
  needPull: boolean
}

/** Names one version of a record. */
export interface RecordVersion {
  module: string
  recordType: string
  recordKey: string
  updateTime: number
}

export interface BackupInfo {
  id: number
  createTime: number
  device: string
  /** JSON text with the record counts `periods` and `events`. */
  digest: string
}

export interface InviteCodeInfo {
  inviteCode: string
  /** The time until which the code can be used. */
  validTime: number
}

export interface Review {
  contentId: number
  content: string
  status: 'none' | 'reviewing' | 'passed' | 'rejected'
}

export interface ApiUsage {
  usageCount: number
  limitCount: number
}
