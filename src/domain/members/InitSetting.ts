import { DefaultDurationDays, DefaultPeriodDays } from '../cycle/limits'
import { EventGroup, EventType } from '../events/EventType'
import type { PeriodRecord } from '../records'
import { DefaultRecordMode, type RecordMode } from './RecordMode'

interface Answer {
  value: number
  /** She does not know; `value` then means nothing. */
  unknown: boolean
}

/** Her answers in the first-run setup, or for a member she adds. */
export interface InitSetting {
  mode: RecordMode
  periodDays: Answer
  durationDays: Answer
  /** `untouched` while the wheel stands where she has found it: on today. */
  lastStartTime: Answer & { skip?: boolean; untouched?: boolean }
  isMinor: boolean
  /** Of the shared member she wants to follow. */
  inviteCode: string
  /** The measurements and the groups that the health mode records. */
  eventTypes: readonly EventType[]
  eventGroups: readonly EventGroup[]
  isAddMember?: boolean
  memberName?: string
  /** Both set when the answers are stored. */
  finished?: boolean
  initTime?: number
  /** As it was made of an untouched answer. */
  guessedPeriod?: Pick<PeriodRecord, 'createTime' | 'beginDate' | 'extra'>
  /** Her account had nothing better. Only a backup may have. */
  isGuessTaken?: boolean
}

export function getDefaultInitSetting(): InitSetting {
  return {
    mode: DefaultRecordMode,
    periodDays: { value: DefaultPeriodDays, unknown: false },
    durationDays: { value: DefaultDurationDays, unknown: false },
    lastStartTime: { value: Date.now(), unknown: false, untouched: true },
    isMinor: false,
    inviteCode: '',
    eventTypes: [EventType.Weight, EventType.Temper, EventType.Height, EventType.Sleep],
    eventGroups: [EventGroup.Symptom, EventGroup.Medicine],
  }
}
