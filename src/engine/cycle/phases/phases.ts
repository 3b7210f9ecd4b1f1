import { PhaseType } from '@/domain/cycle/phases'
import type { PhaseRecord } from '@/domain/records'

import type { CycleHistory } from '../CycleHistory'
import { dateOf, dayOfDate, type Day } from '../days'
import { beginOf } from '../periods/periods'

/** The phases of one type around a day. */
export interface PhaseContext {
  pre: PhaseRecord | null
  cur: PhaseRecord | null
  next: PhaseRecord | null
}

export const firstDayOf = (phase: PhaseRecord): Day => dayOfDate(phase.startDate)
/** An open phase lasts for ever. */
export const lastDayOf = (phase: PhaseRecord): Day => (phase.endDate ? dayOfDate(phase.endDate) : Infinity)
export const toEndDate = (end: Day): string | null => (end === Infinity ? null : dateOf(end))
export const isOpen = (phase: PhaseRecord): boolean => !phase.endDate
export const isPregnancy = (phase: PhaseRecord): boolean => phase.phaseType === PhaseType.Pregnancy

export function phaseCovers(phase: PhaseRecord, day: Day): boolean {
  return firstDayOf(phase) <= day && day <= lastDayOf(phase)
}

export function isInPhase({ phases }: Pick<CycleHistory, 'phases'>, day: Day): boolean {
  return phases.some((phase) => phaseCovers(phase, day))
}

/** She has recorded how it ended, and that day has come. On its last day the calendar still shows it. */
export function hasEnded(pregnancy: PhaseRecord, today: Day): boolean {
  return !!pregnancy.extra.deliveryType && lastDayOf(pregnancy) <= today
}

/** In the order of their first days; of both types when none is named. */
export function listPhases({ phases }: CycleHistory, type?: PhaseType): PhaseRecord[] {
  return phases.filter((phase) => !type || phase.phaseType === type).sort((a, b) => firstDayOf(a) - firstDayOf(b))
}

/** A pregnancy is given a planned end from the start, so it is active until that day has passed. */
export function findActivePhase({ phases, today }: CycleHistory, type: PhaseType): PhaseRecord | undefined {
  return phases.find(
    (phase) => phase.phaseType === type && (isOpen(phase) || (isPregnancy(phase) && phaseCovers(phase, today))),
  )
}

/** The first day of the next phase of either type; Infinity when none begins after the day. */
export function getNextPhaseStart({ phases }: CycleHistory, day: Day): Day {
  return Math.min(...phases.map(firstDayOf).filter((start) => start > day))
}

/**
 * How long a phase that begins on `start` can last. The next one of its type ends it, and a time without periods is also
 * over when a period or a pregnancy begins. `record` is that phase, if it is stored.
 */
export function getLatestEnd(
  { periods, phases }: CycleHistory,
  type: PhaseType,
  start: Day,
  record?: PhaseRecord,
): Day {
  const others = phases.filter((phase) => phase !== record && (phase.phaseType === type || isPregnancy(phase)))
  const starts = [...others.map(firstDayOf), ...(type === PhaseType.NoPeriod ? periods.map(beginOf) : [])]
  return Math.min(...starts.filter((day) => day > start)) - 1
}

export function findPhaseByKey({ phases }: CycleHistory, recordKey: string): PhaseRecord | undefined {
  return phases.find((phase) => phase.recordKey === recordKey)
}

/** Where phases overlap, the day belongs to the one that started later. */
export function findPhaseOn({ phases }: CycleHistory, type: PhaseType, day: Day): PhaseRecord | undefined {
  return phases
    .filter((phase) => phase.phaseType === type && phaseCovers(phase, day))
    .sort((a, b) => firstDayOf(b) - firstDayOf(a))[0]
}

export function getPhaseContext(history: CycleHistory, type: PhaseType, day: Day): PhaseContext {
  const phases = listPhases(history, type)
  const at = (index: number) => phases[index] ?? null
  const index = phases.findIndex((phase) => day < firstDayOf(phase) || phaseCovers(phase, day))
  const found = at(index)
  if (!found) return { pre: at(phases.length - 1), cur: null, next: null }
  return phaseCovers(found, day)
    ? { pre: at(index - 1), cur: found, next: at(index + 1) }
    : { pre: at(index - 1), cur: null, next: found }
}

/** The phases of the same type before and after this one. */
export function getNeighbours(history: CycleHistory, phase: PhaseRecord) {
  const phases = listPhases(history, phase.phaseType)
  const index = phases.indexOf(phase)
  return { previous: phases[index - 1], next: phases[index + 1] }
}
