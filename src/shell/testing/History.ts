import type { EventType } from '@/domain/events/EventType'
import type { MemberSetting } from '@/domain/members/MemberSetting'
import type { MemberRecordMode } from '@/domain/members/RecordMode'
import type { EventValue, PhaseRecord } from '@/domain/records'
import type { SettingValues } from '@/framework/catalogue'

/** A date, "2026-03-01", or a number of days from today: -1 is yesterday. */
export type Day = string | number

/** Entries of the same day and type become one record. Without `at`, their times are 08:00, 08:01 and so on. */
export interface EventEntry extends Partial<Pick<EventValue, 'systolic' | 'diastolic' | 'type' | 's' | 'e'>> {
  day: Day
  event: EventType
  value: EventValue['value']
  /** "HH:MM" */
  at?: string
}

export interface MemberHistory {
  name?: string
  /** A pregnancy or no-period mode needs its open phase in `phases` as well. */
  mode?: MemberRecordMode
  setting?: Partial<MemberSetting>
  /** First and last day. A first day alone lasts the member's period length. */
  periods?: (Day | [first: Day, last: Day])[]
  phases?: { type: PhaseRecord['phaseType']; start: Day; end?: Day; extra?: PhaseRecord['extra'] }[]
  events?: EventEntry[]
  /** Makes her a member of another account, who shares her with this phone. */
  sharedBy?: { userName: string; writable: boolean }
}

/** What a phone that is past the first-run setup holds. Its own fields are those of "me"; `{}` is a valid history. */
export interface History extends MemberHistory {
  /** The people she records for besides herself. With `current`, the application opens on that one. */
  members?: (MemberHistory & { name: string; current?: boolean })[]
  settings?: Partial<SettingValues>
  /**
   * Signed in to the phone's server, by default as "ada" with WeChat and with sync off. The records are on the phone
   * alone until it has synced. Phones of one account have the same "me", and no other record in common.
   */
  account?: { name?: string; provider?: 'apple' | 'google' | 'wechat'; sync?: boolean }
}
