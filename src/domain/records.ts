import type { BaseRecord } from '@/framework/catalogue'

import type { PhaseCommandCode, PhaseType, PregnancyStartSource } from './cycle/phases'
import type { EventType, SexTimeType, SleepTimeType } from './events/EventType'
import type { StoredMemberSetting } from './members/MemberSetting'

// Fields named "…Date" are local dates, "YYYY-MM-DD", unless they are numbers; every time is in milliseconds.

/** What a start or an end was before a command moved it, so that she can undo that. */
export interface FormerBoundary<D = string> {
  date: D
  time?: number
  /** Where the command put it. If it is no longer there, a later edit has moved it, and that edit stands. */
  movedTo: string
}

export interface MovedBoundary extends FormerBoundary {
  /** The period's end, if the command that moved the start has moved it too. */
  end?: FormerBoundary
  /** The move before this one, so that she can undo both. */
  before?: MovedBoundary
}

/** The end of a record that had to make room for another one. */
export interface Displacement<D = string> extends Omit<FormerBoundary<D>, 'movedTo'> {
  /** The key of the other record, and the `updateTime` of the record that was the first to displace this end. */
  by: string
  since: number
  /** Null when no day was left, and the record was deleted. */
  movedTo: string | null
}

export interface PeriodRecord extends BaseRecord {
  memberKey: string
  beginDate: string
  /** The last day, inclusive; an estimate while the period runs. */
  endDate: string
  extra: {
    beginTime?: number
    endTime?: number
    importSource?: 'imageRecognition'
    formerStart?: MovedBoundary
    formerEnd?: MovedBoundary
    /** The latest comes last. */
    displaced?: readonly Displacement[]
  }
  /** Always empty, and has no column. Other devices expect it in a synced period. */
  detail?: readonly never[]
  /** Set on predicted periods, which are never stored. */
  isPredict?: boolean
  /** The chance that the period starts, by date; on the first period that the method "ai" predicts. */
  startProbabilities?: Record<string, number>
}

export interface PhaseRecord extends BaseRecord {
  memberKey: string
  phaseType: PhaseType
  startDate: string
  /** The last day, inclusive; null while the phase is open. */
  endDate: string | null
  extra: {
    dueDate?: number
    startSource?: PregnancyStartSource
    lmpDate?: number
    beginTime?: number
    endTime?: number
    deliveryType?: string
    recoverType?: string
    notes?: string
    /** The `date` of a phase that was open is null. */
    displaced?: readonly Displacement<string | null>[]
  }
}

export interface PhaseCommandResult {
  ok: boolean
  code: PhaseCommandCode
  data?: {
    record?: PhaseRecord
    /** The neighbouring phase that stands in the command's way. */
    activeRecord?: PhaseRecord
    startDate?: number
    endDate?: number
    dueDate?: number
    boundary?: 'start' | 'end'
  }
}

/**
 * One logged value. Which fields it has follows from the event type of its record:
 *
 * | Type           | `value`                                | further fields          |
 * | -------------- | -------------------------------------- | ----------------------- |
 * | a choice       | the code of the catalogue value        |                         |
 * | a measurement  | the number, in the stored unit         |                         |
 * | blood pressure | 1                                      | `systolic`, `diastolic` |
 * | sleep          | hours + minutes / 100 (7.3 is 7:30)    | `type`, `s`, `e`        |
 * | intimacy       | the code of the protection             | `type`, `s`, `e`        |
 * | her own names  | the name                               |                         |
 * | diary          | the text                               |                         |
 */
export interface EventValue {
  /** Also the value's identity within its record. */
  time: number
  value: number | string
  systolic?: number
  diastolic?: number
  type?: SleepTimeType | SexTimeType
  /** Start and end; they count only when `type` is "span". */
  s?: number
  e?: number
}

/** Everything logged for one member, date and event type. It stays when its last value is removed. */
export interface DayEventRecord extends BaseRecord {
  memberKey: string
  eventDate: string
  eventType: EventType
  /** The values ascend by time. */
  detail: { values?: readonly EventValue[] }
  extra: Record<string, unknown>
}

export const MemberType = { Local: 'local', Network: 'network' } as const
export type MemberType = (typeof MemberType)[keyof typeof MemberType]

/** The public face of an account. */
export interface NetworkInfo {
  userId: number
  userName: string
  avatarUri: string | null
}

/** An account with which a member is shared. Earlier versions wrote neither `userId` nor `networkInfo`. */
export interface MemberRelation {
  /** The key of that account's own member. */
  recordKey: string
  userId?: number
  writable: boolean
  networkInfo?: Partial<NetworkInfo>
}

/** A person whose cycle and health are recorded. */
export interface MemberRecord extends BaseRecord {
  /** Says nothing about rights: those follow `ownerId`. */
  memberType: MemberType
  avatarKey?: string | null
  avatarUri?: string | null
  name: string
  sort: number
  /** Of the owner; empty until she signs in. */
  networkInfo: Partial<NetworkInfo>
  setting: StoredMemberSetting
  members: readonly MemberRelation[]
  /** `initKey` marks the member who is the owner herself. */
  extra: { initKey?: 'me' }
}

declare module '@/framework/catalogue' {
  interface RecordTypes {
    periods: PeriodRecord
    events: DayEventRecord
    members: MemberRecord
    phases: PhaseRecord
  }
}
