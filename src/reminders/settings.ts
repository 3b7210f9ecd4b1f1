import { rekeyMembers } from '@/domain/members/rekey'
import type { SettingFieldInfo } from '@/framework/modules/fields'
import {
  between,
  either,
  isList,
  isNumber,
  isObject,
  isText,
  listOf,
  mapOf,
  optional,
  type Shape,
  withFields,
  withOptional,
} from '@/framework/util/shapes'

import type { Reminder } from './catalogue/Reminder'
import { getDftNotifySetting, settleNotifySetting, type StoredNotifySetting } from './rules/notifySetting'
import type { NotifyQuickSettings } from './rules/quickSettings'

export interface NotifyTimes {
  /** The fire times of what is scheduled. */
  times: readonly number[]
  /** What each of them says. Earlier versions did not note it. */
  texts?: readonly string[]
  resetTime: number
  /** What had rung by then, within a day. The clock comes to it again if she sets it back. */
  rung?: readonly { time: number; text: string }[]
  /** More reminders are waiting than iOS takes at once. */
  hasMore: boolean
  /** After this time, when half have rung, the next delivery schedules all anew. Null when no others are waiting. */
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

/** Tables are looked up by it, so the name of something that every object has, such as "constructor", would be found. */
const isName: Shape<string> = (value) => isText(value) && !(value in {})

const rule = withFields<Omit<Reminder, 'on'>>({
  key: isText,
  // A rule that lacks one of these must not cost her all the others.
  eventType: optional(isName),
  offsetType: optional(isName),
  offsetDays: optional(between(0, 10_000)),
  reminderDate: optional(isText),
  name: optional(isText),
  content: optional(isText),
  template: optional(mapOf(isText)),
  times: optional(listOf(isText)),
})
const notifySetting = withOptional<StoredNotifySetting>({
  members: mapOf(withOptional({ times: listOf(withOptional({ time: isText })), remindTypes: listOf(rule) })),
  predict: withOptional({ notifyTime: isText }),
})
const quickSettings = withOptional<Partial<NotifyQuickSettings>>({
  presets: listOf(rule),
  hiddenBuiltInKeys: listOf(isText),
})
const notifyTimes = either(isList, withFields<Pick<NotifyTimes, 'times'>>({ times: listOf(isNumber) }))

export const reminderSettingFields: SettingFieldInfo[] = [
  {
    key: 'notifySetting',
    initValue: getDftNotifySetting,
    isSound: notifySetting,
    settle: settleNotifySetting,
    rekey: (setting, keys) =>
      setting.members ? { ...setting, members: rekeyMembers(setting.members, keys) } : setting,
    ...synced,
  },
  {
    key: 'notifyQuickSettings',
    initValue: () => ({ presets: [], hiddenBuiltInKeys: [] }),
    isSound: quickSettings,
    ...synced,
  },
  { key: 'notifyTimes', initValue: () => [], isSound: notifyTimes, isGlobal: false, needSync: false, needMerge: false },
  { key: 'calendarId', isSound: isText, ...perDevice },
  { key: 'calendarPermit', isSound: isObject, ...perDevice },
  { key: 'notifyPermission', isSound: isObject, ...perDevice },
]
