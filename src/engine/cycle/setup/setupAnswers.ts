/** What her answers in the setup make of a member's setting. */
import { DefaultDurationDays, DefaultPeriodDays } from '@/domain/cycle/limits'
import { getEventGroup } from '@/domain/events/eventCatalogue'
import { EventGroup, EventType, PeriodEventTypes } from '@/domain/events/EventType'
import type { InitSetting } from '@/domain/members/InitSetting'
import type { StoredMemberSetting } from '@/domain/members/MemberSetting'
import { RecordMode } from '@/domain/members/RecordMode'
import type { PeriodRecord } from '@/domain/records'

import { applyRecordMode } from '../../members/settingRules'
import { type Day, dayOf } from '../days'
import { endOf } from '../periods/periods'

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

/**
 * Leaves out default answers, which she may only have tapped past, and a last period that is not later than hers. The
 * default of the last period is today.
 */
export function keepOnlyNews(
  answers: SetupAnswers,
  setting: StoredMemberSetting,
  periods: readonly PeriodRecord[],
  today: Day,
): SetupAnswers {
  const { periodDays, durationDays, lastStartTime, isMinor } = answers
  const lastStart = dayOf(lastStartTime?.value ?? 0)
  const isNews = periods.every((period) => endOf(period) < lastStart && lastStart < today)
  return {
    ...answers,
    periodDays: periodDays?.value === DefaultPeriodDays ? undefined : periodDays,
    durationDays: durationDays?.value === DefaultDurationDays ? undefined : durationDays,
    lastStartTime: isNews ? lastStartTime : undefined,
    isMinor: isMinor || !!setting.isMinor,
  }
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

/** Switches off what she has unticked. What stays ticked says nothing of an event that her account has switched off. */
export function applyHealthAnswers(setting: StoredMemberSetting, answers: SetupAnswers): StoredMemberSetting {
  const { eventTypes = [], eventGroups = [] } = answers
  const typesOf = (...groups: EventGroup[]) =>
    groups.flatMap((group) => getEventGroup(group)?.events ?? []).filter((type) => !MEASUREMENTS.includes(type))
  const unticked = [
    ...MEASUREMENTS.filter((type) => !eventTypes.includes(type)),
    ...(eventGroups.includes(EventGroup.Medicine) ? [] : typesOf(EventGroup.Medicine)),
    // The setup offers these two groups as one choice.
    ...(eventGroups.includes(EventGroup.Symptom) ? [] : typesOf(EventGroup.Status, EventGroup.Symptom)),
  ]
  const closedEvents = [...new Set([...(setting.closedEvents ?? []), ...unticked, ...PeriodEventTypes])]
  return { ...setting, closedEvents, recordMode: RecordMode.Health }
}
