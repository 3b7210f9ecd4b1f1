/**
 * Periods and phases that were entered apart from each other, on two phones or before and after a backup, may run on over
 * one another. When they meet, they make room as if all had been entered on one phone.
 */
import { PhaseType } from '@/domain/cycle/phases'
import { type MemberRecordMode, RecordMode } from '@/domain/members/RecordMode'

import type { CycleHistory } from './CycleHistory'
import { type CycleEntry, firstOf, isCountedFrom, kindOf, listBeside } from './displacement'
import { findActivePhase, firstDayOf, listPhases } from './phases/phases'

const isPause = (entry: CycleEntry) => kindOf(entry) === PhaseType.NoPeriod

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
  const isImported = 'beginDate' in start && !!start.extra.importSource
  if (isImported || inOrderOfStart(start, other)[1] !== start) return false
  return isPause(other) || (other.updateTime < start.createTime && !isCountedFrom(other, start))
}

/** The mode after a meeting. When its phase is over, it is that of the phase that goes on, or else the period mode. */
export function followPhases(before: CycleHistory, after: CycleHistory): MemberRecordMode {
  const listActive = (history: CycleHistory): MemberRecordMode[] =>
    Object.values(PhaseType).filter((type) => findActivePhase(history, type))
  const { recordMode } = before.setting
  const [active = RecordMode.Period] = listActive(after)
  const hasEnded = listActive(before).includes(recordMode) || (recordMode === PhaseType.Pregnancy && isOutlived(after))
  return hasEnded && !listActive(after).includes(recordMode) ? active : recordMode
}

/** A time without periods that has begun after her last pregnancy, or at its end, goes on. */
function isOutlived(history: CycleHistory): boolean {
  const last = listPhases(history, PhaseType.Pregnancy).at(-1)
  const pause = findActivePhase(history, PhaseType.NoPeriod)
  return !!last && !!pause && firstDayOf(last) < firstDayOf(pause)
}
