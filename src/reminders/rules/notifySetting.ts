import { DEFAULT_TIME, type Reminder } from '../catalogue/Reminder'

/** A reminder of the coming period as earlier versions kept it. */
export interface LegacyTime {
  /** Days before the period; 0 is its first day. */
  preDays: number
  /** "H:MM" */
  time: string
}

export interface MemberNotify {
  on: boolean
  /** Derived from `remindTypes` once those exist, for the earlier versions on her other devices. */
  times: readonly LegacyTime[]
  /** Once present, even empty, this list alone decides. */
  remindTypes?: readonly Reminder[]
}

export interface NotifySetting {
  /** By the member's record key. */
  members: Readonly<Record<string, MemberNotify>>
  /** Her own single reminder from the time before members. It counts until her member has an entry. */
  predict?: { on: boolean; preDays: number; notifyTime: string } | null
  updateTime: number
  version: number
}

/** A value converted from an old backup holds nothing but `predict` and its version. */
export type StoredNotifySetting = Partial<NotifySetting>

export const DEFAULT_LEGACY_TIME: LegacyTime = { preDays: 1, time: '9:00' }

export function getDftNotifySetting(): NotifySetting {
  return { members: {}, updateTime: 0, version: 3 }
}

export function getDftMemberNotify(): MemberNotify {
  return { on: false, times: [{ ...DEFAULT_LEGACY_TIME }] }
}

export function readPreDays(preDays: number | null | undefined): number {
  return typeof preDays === 'number' && preDays >= 0 ? preDays : 1
}

export function readMemberNotify(
  setting: StoredNotifySetting,
  memberKey: string,
  inheritsPredict: boolean,
): MemberNotify {
  const entry = setting.members?.[memberKey]
  if (entry) return entry.remindTypes?.length ? { ...entry, on: entry.on ?? true } : entry

  const predict = inheritsPredict && setting.predict
  if (!predict) return getDftMemberNotify()
  return { on: predict.on, times: [{ preDays: readPreDays(predict.preDays), time: predict.notifyTime }] }
}

/** All reminders of an entry, also those that the member's present mode does not offer. */
export function remindersOf(entry: MemberNotify): readonly Reminder[] {
  if (entry.remindTypes) return entry.remindTypes
  return (entry.times ?? []).map(({ preDays, time }, index) => {
    const days = readPreDays(preDays)
    return {
      key: index === 0 ? 'predictPeriod' : `legacyPeriod-${index}`,
      on: entry.on !== false,
      name: '',
      eventType: 'menstruation',
      offsetType: days === 0 ? 'nth' : 'before',
      offsetDays: days || 1,
      content: '',
      times: [time || DEFAULT_LEGACY_TIME.time],
    }
  })
}

export function timesOf(reminder: Pick<Reminder, 'times'>): readonly string[] {
  return reminder.times ?? [DEFAULT_TIME]
}

/** The list with `item` in place of the one with the same key, or else at the end. */
export function putByKey<Item extends { key: string }>(list: readonly Item[], item: Item): Item[] {
  const isKnown = list.some(({ key }) => key === item.key)
  return isKnown ? list.map((other) => (other.key === item.key ? item : other)) : [...list, item]
}

/** The setting with the member's entry replaced, or for null taken out. */
export function withMemberNotify(
  setting: StoredNotifySetting,
  memberKey: string,
  entry: MemberNotify | null,
  isMe: boolean,
): StoredNotifySetting {
  const members = { ...setting.members }
  if (entry) members[memberKey] = withDerivedFields(entry)
  else delete members[memberKey]
  return { ...setting, members, ...(isMe && setting.predict && { predict: null }) }
}

/** Call this after merging two phones' versions rule by rule: it derives `on` and `times` again. */
export function settleNotifySetting(setting: StoredNotifySetting): StoredNotifySetting {
  const members = Object.entries(setting.members ?? {}).map(([key, entry]) => [key, withDerivedFields(entry)] as const)
  return { ...setting, members: Object.fromEntries(members) }
}

function withDerivedFields(entry: MemberNotify): MemberNotify {
  if (!entry.remindTypes) return entry
  const switchedOn = entry.remindTypes.filter(({ on }) => on)
  return { ...entry, on: switchedOn.length > 0, times: switchedOn.flatMap(toLegacyTimes) }
}

function toLegacyTimes(reminder: Reminder): LegacyTime[] {
  const { eventType, offsetType, offsetDays } = reminder
  const isFirstDay = offsetType === 'nth' && offsetDays === 1
  if (eventType !== 'menstruation' || !(isFirstDay || offsetType === 'before')) return []
  return timesOf(reminder).map((time) => ({ preDays: isFirstDay ? 0 : offsetDays, time }))
}

export function withEverythingOff(setting: StoredNotifySetting): StoredNotifySetting {
  const members: Record<string, MemberNotify> = {}
  for (const [memberKey, entry] of Object.entries(setting.members ?? {})) {
    const remindTypes = entry.remindTypes?.map((reminder) => ({ ...reminder, on: false }))
    members[memberKey] = { ...entry, on: false, ...(remindTypes && { remindTypes }) }
  }
  return { ...setting, members, predict: null }
}
