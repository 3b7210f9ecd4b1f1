import type { SettingFieldInfo } from '@/framework/modules/fields'

import { getDftNotifySetting, type StoredNotifySetting } from './rules/notifySetting'
import type { NotifyQuickSettings } from './rules/quickSettings'

interface NotifyTimes {
  /** The fire times of what is scheduled. */
  times: readonly number[]
  resetTime: number
  /** Not everything found room. */
  hasMore: boolean
  /** From when on a start of the application schedules the next ones: once half have been delivered. */
  refreshAfter: number | null
}

declare module '@/framework/catalogue' {
  interface SettingValues {
    notifySetting: StoredNotifySetting
    notifyQuickSettings: Partial<NotifyQuickSettings>
    /** iOS. An empty list until the first rebuild. */
    notifyTimes: NotifyTimes | readonly never[]
    /** Android: the application's own calendar. */
    calendarId: string | null
    /** Android: her answer to the application's own question, which comes before the system's. Stored with one "t". */
    calendarPermit: { time: number; permited: boolean } | null
    /** The system's last known answer; null until it has been asked. */
    notifyPermission: { hasPermission: boolean } | null
  }
}

const synced = { isGlobal: false, needSync: true, needMerge: true }
const perDevice = { initValue: null, isGlobal: true, needSync: false, needMerge: false }

export const reminderSettingFields: SettingFieldInfo[] = [
  { key: 'notifySetting', initValue: getDftNotifySetting, ...synced },
  { key: 'notifyQuickSettings', initValue: () => ({ presets: [], hiddenBuiltInKeys: [] }), ...synced },
  { key: 'notifyTimes', initValue: () => [], isGlobal: false, needSync: false, needMerge: false },
  { key: 'calendarId', ...perDevice },
  { key: 'calendarPermit', ...perDevice },
  { key: 'notifyPermission', ...perDevice },
]
