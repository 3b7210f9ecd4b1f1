import { DefaultUserId, GlobalFontSize, KnownLang, LangType } from '@/framework/constants'
import { DAY_MS } from '@/framework/dates/DateTimeUtil'
import type { RunningFieldInfo, SettingFieldInfo } from '@/framework/modules/fields'
import type { LoginStatus } from '@/framework/server/wire'

import { DefaultPassLock, type LockHistoryEntry, type PassLock } from './account/lock'
import { type LoginTypeInfos, newLoginStatus, newLoginTypeInfo } from './account/login'
import type { UserInfo } from './account/profile'
import {
  type AutoBackupStatus,
  type BackupAlertTimes,
  getDefaultHealthSync,
  getDefaultSyncRunningState,
  type HealthSync,
  type SyncGuard,
  type SyncRecovery,
  type SyncRunningState,
} from './account/syncState'
import type { HeightUnitKey, TemperUnitKey, WeightUnitKey } from './events/eventUnits'
import { getDefaultHomeTabFilter, settleHomeTabFilter, type HomeTabFilter } from './home/homeTabs'
import { CalendarLang } from './languages'
import type { InitSetting } from './members/InitSetting'
import { rekeyDrafts } from './members/rekey'
import { settingShapes } from './settingShapes'
import { DftStatFilter, type StatFilter } from './StatFilter'
import { getDefaultTheme, getDefaultThemeOf, type ThemeConfig } from './theme/ThemeConfig'

/** Monday; Sunday is 0. */
const DefaultWeekStart = 1
const DefaultShowDiscoveryBadge = true

interface UpgradeProgress {
  done?: boolean
}

/** When she was last asked to rate the application, and what she answered. */
export interface PraiseState {
  inited: boolean
  initTime: number
  okTime: number
  okVersion: string
  cancelTime: number
}

/** `over` is the note that she was changing. Earlier versions kept the text alone. */
export type NoteDraft = string | { text: string; over: string }

declare module '@/framework/catalogue' {
  interface SettingValues {
    /** The version of the privacy policy that she has seen. */
    scAcceptState: { privacyVersion?: string } | null
    dbUpgradeState: {
      v1v2?: UpgradeProgress & Partial<Record<'settings' | 'periods' | 'events', UpgradeProgress>>
    } | null
    /** The red dots, by badge key. */
    badgeStates: Record<string, Partial<PraiseState> & { clickTime?: number }> | null
    newAppCheckState: { skippedUpdateKey?: string; ignore?: boolean } | null
    /** Empty until she has answered the first-run setup. */
    initSetting: Partial<InitSetting>
    backupTipOffset: number
    weekStart: number
    /** Relative to the documents folder. */
    avatarLocalUri: string | null
    /** Which of her avatars the copy at "avatarLocalUri" shows. */
    avatarCopied: string | null
    notifySetAlertIgnore: boolean
    notifySetAlertTimes: number
    loginStatus: LoginStatus
    loginTypeInfo: LoginTypeInfos
    /** The server no longer knows her account, but its records are still here. "told" once she keeps them. */
    accountEnd: 'new' | 'told' | null
    /** Digests of the sign-ins that may open the lock of records whose account has ended. */
    formerSignIns: readonly string[]
    userInfo: UserInfo | null
    hasShownWechatTips: boolean
    autoBackupStatus: AutoBackupStatus
    syncGuard: SyncGuard | null
    backupTipsCloseTime: number
    backupAlertTimes: BackupAlertTimes
    useRealtimeSync: boolean
    statFilter: StatFilter
    showPeriodOnTime: boolean
    curMemberKey: string | null
    /** Her order of the members that others share with her; `sort` in their records is their owners'. */
    sharedMemberSorts: Readonly<Record<string, number>>
    /** Members of others whom she has left while the server could not be told. */
    untoldLeaves: readonly string[]
    /** Members of others whom she has joined, until the server is known to name her in their records. */
    openJoins: readonly string[]
    theme: ThemeConfig
    passLock: PassLock
    lockActions: readonly LockHistoryEntry[]
    showDiscoveryBadge: boolean
    homeTabFilter: HomeTabFilter
    hideDiscoveryTab: boolean
    /** The home pattern of the previous data version, until it has been carried into the theme. */
    oldHomeIconKey: string | null
    onlyMonthDay: boolean
    calendarLang: CalendarLang
    healthSync: HealthSync
    weightUnit: WeightUnitKey
    heightUnit: HeightUnitKey
    temperUnit: TemperUnitKey
    customStatus: readonly string[]
    customFood: readonly string[]
    customMedicine: readonly string[]
    customSymptom: readonly string[]
    customSport: readonly string[]
    widgetSetting: { style: number }
    /** The two sections of the fertility page; each is open until she closes it. */
    fertilityPrincipleOpen: boolean | undefined
    fertilityNotesOpen: boolean | undefined
    /** How many damaged records she has been told of. */
    toldOfLeftOut: number
    /** What she has typed into notes but neither saved nor dropped, by member and date. */
    noteDrafts: Readonly<Record<string, NoteDraft>>
  }

  interface RunningValues {
    syncProgress: SyncRunningState
    syncRecovery: SyncRecovery | null
    /** When the store was built. */
    initTime: number
    lockState: { locked: boolean; pending: boolean }
    /** The member who stays current until the next start, although another phone has chosen one of the others. */
    heldMember: { key: string; insteadOf: readonly unknown[] } | null
    /** Her file is damaged, and has refused a sign-in or the like, as it will refuse the next one. */
    isFileInTheWay: boolean
    /** By user, the number of wrong patterns, until "passLock" has been saved with it. */
    unsavedErrorCounts: Readonly<Record<number, number>>
    /** What the setting "noteDrafts" will soon hold. Null for a draft that has been saved or dropped. */
    typedNotes: Readonly<Record<string, string | null>>
  }
}

/** One value for every user of the device. */
const device = { isGlobal: true, needSync: false, needMerge: false }
/** Stays with its user, on this device. */
const local = { isGlobal: false, needSync: false, needMerge: false }
/** Stays on this device, but follows her into the account when she signs in. */
const carried = { isGlobal: false, needSync: false, needMerge: true }
/** Follows her into the account, and to her other devices. */
const synced = { isGlobal: false, needSync: true, needMerge: true }

const declaredSettings: readonly SettingFieldInfo[] = [
  { key: 'scAcceptState', initValue: null, ...device },
  { key: 'dbUpgradeState', initValue: null, ...device },
  { key: 'userId', initValue: DefaultUserId, ...device },
  { key: 'userUUID', initValue: null, ...local },
  { key: 'badgeStates', initValue: null, ...local },
  { key: 'newAppCheckState', initValue: null, ...local },
  { key: 'initSetting', initValue: () => ({}), ...device },
  { key: 'toldOfLeftOut', initValue: 0, ...local },
  { key: 'backupTipOffset', initValue: 0, ...carried },
  { key: 'weekStart', initValue: DefaultWeekStart, ...synced },
  { key: 'dayStartMinutes', initValue: 0, ...synced },
  { key: 'language', initValue: LangType.System, ...synced },
  { key: 'runningLang', initValue: KnownLang.zh, ...carried },
  { key: 'avatarLocalUri', initValue: null, ...device },
  { key: 'avatarCopied', initValue: null, ...local },
  { key: 'globalFontSize', initValue: GlobalFontSize.M, ...device, needMerge: true },
  { key: 'useSystemFont', initValue: false, ...device, needMerge: true },
  { key: 'notifySetAlertIgnore', initValue: false, ...carried },
  { key: 'notifySetAlertTimes', initValue: 0, ...local },
  { key: 'loginStatus', initValue: newLoginStatus, isCredential: true, ...local },
  { key: 'loginTypeInfo', initValue: () => newLoginTypeInfo(), isCredential: true, ...local },
  { key: 'accountEnd', initValue: null, ...local },
  { key: 'formerSignIns', initValue: () => [], isCredential: true, ...local },
  { key: 'userInfo', initValue: null, ...synced },
  { key: 'hasShownWechatTips', initValue: false, ...local },
  {
    key: 'autoBackupStatus',
    initValue: () => ({ inited: false, enable: false, interval: DAY_MS, lastBackupTime: 0 }),
    ...local,
  },
  { key: 'syncState', initValue: () => ({ on: false, lastSyncTime: 0 }), ...local },
  { key: 'syncGuard', initValue: null, ...local },
  { key: 'backupTipsCloseTime', initValue: -1, ...local },
  { key: 'backupAlertTimes', initValue: () => ({}), ...local },
  { key: 'useRealtimeSync', initValue: false, ...local },
  { key: 'statFilter', initValue: () => ({ ...DftStatFilter }), ...carried },
  { key: 'showPeriodOnTime', initValue: true, ...synced },
  { key: 'curMemberKey', initValue: null, rekey: (key, keys) => (key && keys.get(key)) || null, ...synced },
  { key: 'sharedMemberSorts', initValue: () => ({}), ...synced },
  { key: 'untoldLeaves', initValue: () => [], ...local },
  { key: 'openJoins', initValue: () => [], ...local },
  { key: 'theme', initValue: getDefaultTheme, getFormerDefault: getDefaultThemeOf, ...synced },
  { key: 'passLock', initValue: () => ({ ...DefaultPassLock }), isCredential: true, ...synced },
  { key: 'lockActions', initValue: () => [], ...synced },
  { key: 'showDiscoveryBadge', initValue: DefaultShowDiscoveryBadge, ...synced },
  { key: 'homeTabFilter', initValue: getDefaultHomeTabFilter, settle: settleHomeTabFilter, ...synced },
  { key: 'hideDiscoveryTab', initValue: false, ...synced },
  { key: 'oldHomeIconKey', initValue: null, ...synced },
  { key: 'onlyMonthDay', initValue: true, ...synced },
  { key: 'calendarLang', initValue: CalendarLang.EN, ...synced },
  { key: 'healthSync', initValue: getDefaultHealthSync, ...synced },
  { key: 'weightUnit', initValue: 'kg', ...synced },
  { key: 'heightUnit', initValue: 'cm', ...synced },
  { key: 'temperUnit', initValue: 'c', ...synced },
  { key: 'customStatus', initValue: () => [], ...synced },
  { key: 'customFood', initValue: () => [], ...synced },
  { key: 'customMedicine', initValue: () => [], ...synced },
  { key: 'customSymptom', initValue: () => [], ...synced },
  { key: 'customSport', initValue: () => [], ...synced },
  { key: 'widgetSetting', initValue: () => ({ style: 1 }), ...carried },
  { key: 'fertilityPrincipleOpen', ...carried },
  { key: 'fertilityNotesOpen', ...carried },
  { key: 'noteDrafts', initValue: () => ({}), rekey: rekeyDrafts, ...local },
]

/** Every setting of the module "app" but those of the reminders, which declare their own. */
export const appSettingFields = declaredSettings.map(
  // `settingShapes` gives each key a shape of its own type.
  (field) => ({ isSound: settingShapes[field.key], ...field }) as SettingFieldInfo,
)

export const appRunningFields: readonly RunningFieldInfo[] = [
  { key: 'syncProgress', initValue: getDefaultSyncRunningState },
  { key: 'setupInProgress', initValue: false },
  { key: 'syncRecovery', initValue: null },
  { key: 'initTime', initValue: () => Date.now() },
  { key: 'crossDateCounter', initValue: 0 },
  { key: 'globalLoading', initValue: true },
  { key: 'lockState', initValue: () => ({ locked: false, pending: false }) },
  { key: 'heldMember', initValue: null },
  { key: 'isFileInTheWay', initValue: false },
  { key: 'unsavedErrorCounts', initValue: () => ({}) },
  { key: 'typedNotes', initValue: () => ({}) },
]
