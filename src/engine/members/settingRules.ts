import { PredictionMethod } from '@/domain/cycle/prediction'
import { EventType, PeriodEventTypes } from '@/domain/events/EventType'
import { CalendarMarker, FertilityMarker, PeriodMarker } from '@/domain/members/markers'
import type { MemberSetting, StoredMemberSetting } from '@/domain/members/MemberSetting'
import { DefaultRecordMode, type MemberRecordMode, RecordMode } from '@/domain/members/RecordMode'
import type { MemberRecord } from '@/domain/records'
import type { Time } from '@/framework/dates/DateTimeUtil'
import { isNumber } from '@/framework/util/shapes'
import { Utils } from '@/framework/util/Utils'

/**
 * The setting after some changes. A probability marker is switched off where it means nothing. Answers `current` itself
 * when the changes change nothing.
 */
export function applySettingChanges(
  current: StoredMemberSetting,
  changes: Partial<MemberSetting>,
): StoredMemberSetting {
  const next = { ...current, ...changes }
  if (Utils.deepEqual(current, next)) return current
  const changed = (...keys: (keyof MemberSetting)[]) =>
    keys.some((key) => key in changes && !Utils.deepEqual(current[key], changes[key]))

  // Only the method "ai" knows the chance of a start. So a new method sets the marker, and the marker sets the method.
  if (changed('predictionMethod') && !('periodMarker' in changes)) {
    next.periodMarker = next.predictionMethod === PredictionMethod.AI ? PeriodMarker.Probability : PeriodMarker.None
  }
  if (changed('periodMarker') && next.periodMarker === PeriodMarker.Probability) {
    next.predictionMethod = PredictionMethod.AI
  }

  const tracksPeriods = (next.recordMode ?? DefaultRecordMode) === RecordMode.Period
  const showsFertility = tracksPeriods && !next.isMinor && !next.closedEvents?.includes(EventType.Sex)
  const showsStartChance = tracksPeriods && next.predictionMethod === PredictionMethod.AI
  if (!showsFertility && changed('isMinor', 'closedEvents', 'recordMode', 'fertilityMarker')) {
    next.fertilityMarker = FertilityMarker.None
  }
  if (!showsStartChance && changed('recordMode', 'predictionMethod', 'periodMarker')) {
    next.periodMarker = PeriodMarker.None
  }
  return next
}

/** Notes the time if `next` has another mode than `former`. */
export function withModeChoice(
  former: StoredMemberSetting,
  next: StoredMemberSetting,
  time: Time,
): StoredMemberSetting {
  const { recordMode: mode } = next
  return mode && mode !== former.recordMode ? { ...next, modeChoice: { mode, time } } : next
}

/** Nothing where an earlier version of the application has chosen the mode. */
export function getModeChoice({ recordMode, modeChoice }: StoredMemberSetting): StoredMemberSetting['modeChoice'] {
  return modeChoice && modeChoice.mode === recordMode && isNumber(modeChoice.time) ? modeChoice : undefined
}

/** Call this after merging two versions of a member. What a mode switches is taken from the version whose mode has stayed. */
export function settleMember(merged: MemberRecord, mine: MemberRecord, theirs: MemberRecord): MemberRecord {
  const [own, other] = [mine.setting, theirs.setting]
  if (own.recordMode === other.recordMode) {
    // Two phones may have chosen it, each by itself. If both keep their own of the same time, they never come to rest.
    const choices = [other, own].flatMap((setting) => getModeChoice(setting) ?? [])
    const [modeChoice] = choices.sort((a, b) => b.time - a.time)
    return { ...merged, setting: applySettingChanges(other, { ...merged.setting, ...(modeChoice && { modeChoice }) }) }
  }
  const winner = merged.setting.recordMode === own.recordMode ? own : other
  const { calendarMarker, fertilityMarker, periodMarker } = winner
  const isOfPeriods = (type: EventType) => PeriodEventTypes.includes(type)
  const closedEvents = [
    ...(merged.setting.closedEvents ?? []).filter((type) => !isOfPeriods(type)),
    ...(winner.closedEvents ?? []).filter(isOfPeriods),
  ]
  const ofMode = { calendarMarker, fertilityMarker, periodMarker, closedEvents }
  return { ...merged, setting: applySettingChanges(other, { ...merged.setting, ...ofMode }) }
}

const MARKER_OF_MODE: Record<MemberRecordMode, CalendarMarker> = {
  period: CalendarMarker.None,
  health: CalendarMarker.None,
  pregnancy: CalendarMarker.PregnancyWeekDay,
  noPeriod: CalendarMarker.NoPeriodDay,
}

/** Outside the period mode, everything that is about periods is switched off. */
export function applyRecordMode(current: StoredMemberSetting, mode: MemberRecordMode): StoredMemberSetting {
  const { calendarMarkersByMode: _retired, closedEvents = [], ...kept } = current
  const next = { ...kept, recordMode: mode, calendarMarker: MARKER_OF_MODE[mode] }
  if (mode === RecordMode.Period) {
    return { ...next, closedEvents: closedEvents.filter((type) => !PeriodEventTypes.includes(type)) }
  }
  return {
    ...next,
    closedEvents: [...new Set([...closedEvents, ...PeriodEventTypes])],
    fertilityMarker: FertilityMarker.None,
    periodMarker: PeriodMarker.None,
  }
}
