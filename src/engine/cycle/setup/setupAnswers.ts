/** What her answers in the setup make of a member's setting. */
import { getEventGroup } from '@/domain/events/eventCatalogue'
import { EventGroup, EventType, PeriodEventTypes } from '@/domain/events/EventType'
import type { InitSetting } from '@/domain/members/InitSetting'
import type { StoredMemberSetting } from '@/domain/members/MemberSetting'
import { RecordMode } from '@/domain/members/RecordMode'

import { applyRecordMode } from '../../members/settingRules'

/** A question she was not asked has no answer. */
export type SetupAnswers = Partial<InitSetting>

const MEASUREMENTS: readonly EventType[] = [EventType.Weight, EventType.Temper, EventType.Height, EventType.Sleep]

/** The value of an answer, unless she did not know it or skipped the question. */
function getKnownValue(answer: SetupAnswers['lastStartTime']): number | undefined {
  return answer?.value && !answer.unknown && !answer.skip ? answer.value : undefined
}

export function getLastPeriodStart({ mode, lastStartTime }: SetupAnswers): number | undefined {
  return mode === RecordMode.Period ? getKnownValue(lastStartTime) : undefined
}

export function applyPeriodAnswers(setting: StoredMemberSetting, answers: SetupAnswers): StoredMemberSetting {
  const periodDays = getKnownValue(answers.periodDays)
  const durationDays = getKnownValue(answers.durationDays)
  return {
    // An earlier try in the health mode has switched off all that is about periods.
    ...(setting.recordMode === RecordMode.Health ? applyRecordMode(setting, RecordMode.Period) : setting),
    ...(periodDays && { periodDays }),
    ...(durationDays && { durationDays }),
    isMinor: answers.isMinor,
    recordMode: RecordMode.Period,
  }
}

export function applyHealthAnswers(setting: StoredMemberSetting, answers: SetupAnswers): StoredMemberSetting {
  const { eventTypes = [], eventGroups = [] } = answers
  const closed = new Set(setting.closedEvents)
  const switchTypes = (types: readonly EventType[], on: boolean) =>
    types.forEach((type) => (on ? closed.delete(type) : closed.add(type)))
  const typesOf = (...groups: EventGroup[]) =>
    groups.flatMap((group) => getEventGroup(group)?.events ?? []).filter((type) => !MEASUREMENTS.includes(type))

  for (const type of MEASUREMENTS) switchTypes([type], eventTypes.includes(type))
  switchTypes(typesOf(EventGroup.Medicine), eventGroups.includes(EventGroup.Medicine))
  // The setup offers these two groups as one choice.
  switchTypes(typesOf(EventGroup.Status, EventGroup.Symptom), eventGroups.includes(EventGroup.Symptom))
  switchTypes(PeriodEventTypes, false)
  return { ...setting, closedEvents: [...closed], recordMode: RecordMode.Health }
}
