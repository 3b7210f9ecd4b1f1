/**
 * Periods and phases that were entered apart from each other, on two phones or before and after a backup, may run on over
 * one another. When they meet, they make room as if all had been entered on one phone.
 */
import { PhaseType } from '@/domain/cycle/phases'
import { type MemberRecordMode, RecordMode } from '@/domain/members/RecordMode'
import type { MemberRecord, PhaseRecord } from '@/domain/records'
import type { Time } from '@/framework/dates/DateTimeUtil'

import { getModeChoice } from '../members/settingRules'
import type { CycleHistory } from './CycleHistory'
import { dayOf } from './days'
import { type CycleEntry, firstOf, isCountedFrom, kindOf, listBeside } from './displacement'
import { beginOf } from './periods/periods'
import { findActivePhase, firstDayOf, hasEnded } from './phases/phases'

const isPause = (entry: CycleEntry) => kindOf(entry) === PhaseType.NoPeriod
/** An import ends neither a phase nor a mode. */
export const isImported = (entry: CycleEntry) => 'beginDate' in entry && !!entry.extra.importSource

/**
 * Of two entries, the one to which the other has to make room comes second. Whatever begins later ends a time without
 * periods. But a pregnancy can be entered weeks after its start, with bleedings in between.
 */
export function inOrderOfStart(a: CycleEntry, b: CycleEntry): [CycleEntry, CycleEntry] {
  const days = [a, b].some(isPause) ? firstOf(a) - firstOf(b) : 0
  return (days || a.createTime - b.createTime) < 0 ? [a, b] : [b, a]
}

/** The entries that begin within others of another kind, in order, each with those that have not met it before. */
export function listMeetings(entries: readonly CycleEntry[]): { start: CycleEntry; others: CycleEntry[] }[] {
  return entries
    .map((start) => ({ start, others: listBeside(start, entries).filter((other) => isNewTo(start, other)) }))
    .filter(({ others }) => others.length)
    .sort((a, b) => firstOf(a.start) - firstOf(b.start))
}

/** False where both have been on one phone since `start` was entered: what is left of `other` is meant to be. */
function isNewTo(start: CycleEntry, other: CycleEntry): boolean {
  if (isImported(start) || inOrderOfStart(start, other)[1] !== start) return false
  return isPause(other) || (other.updateTime < start.createTime && !isCountedFrom(other, start))
}

/**
 * Since when the last of these versions has its mode. Where an earlier version of the application has chosen it, each has
 * only the time of its own change.
 */
export function getModeTime(versions: readonly MemberRecord[]): Time {
  const latest = versions.at(-1)!
  const choice = getModeChoice(latest.setting)
  if (choice) return choice.time
  const former = versions.findLastIndex(({ setting }) => setting.recordMode !== latest.setting.recordMode)
  return versions[former + 1]!.updateTime
}

/** The phases that go on, the pregnancy first. */
function listRunning(history: CycleHistory): PhaseRecord[] {
  const active = Object.values(PhaseType).flatMap((type) => findActivePhase(history, type) ?? [])
  return active.filter((phase) => !hasEnded(phase, history.today))
}

/** False when the phase of her mode is over or has never begun, and in the health mode. */
export function isModeInUse(history: CycleHistory): boolean {
  const { recordMode } = history.setting
  return recordMode === RecordMode.Period || listRunning(history).some(({ phaseType }) => phaseType === recordMode)
}

/**
 * The mode after a meeting. One in use stays. Another gives way to what has ended its phase, and to what has begun since it
 * was chosen: a period, or after a phase of its own also another phase.
 */
export function followPhases(before: CycleHistory, after: CycleHistory, chosenAt: Time): MemberRecordMode {
  const { recordMode } = after.setting
  if (isModeInUse(after)) return recordMode
  const hasJustEnded = isModeInUse(before)
  const former = after.phases.filter(({ phaseType }) => phaseType === recordMode)
  const isNext = ({ createTime }: PhaseRecord) => hasJustEnded || (former.length > 0 && createTime > chosenAt)
  const next = listRunning(after).find(isNext)
  if (next) return next.phaseType
  const lastDayInUse = Math.max(dayOf(chosenAt), ...former.map(firstDayOf))
  const hasBegun = after.periods.some((period) => beginOf(period) > lastDayInUse && !isImported(period))
  return hasJustEnded || hasBegun ? RecordMode.Period : recordMode
}
