/** Counting the days of a phase: pregnancy weeks, day numbers, and the markers of the calendar. */
import {
  getPregnancyStage,
  PhaseType,
  PREGNANCY_DAYS,
  type PhaseDayMarker,
  type PregnancyStage,
} from '@/domain/cycle/phases'
import type { PhaseRecord } from '@/domain/records'

import type { CycleHistory } from '../CycleHistory'
import { dateOf, dayOf, daysOf, startOf, type Day, type DaySpan } from '../days'
import { findPeriodAfter } from '../periods/periods'
import {
  findActivePhase,
  findPhaseOn,
  firstDayOf,
  getNextPhaseStart,
  isPregnancy,
  lastDayOf,
  listPhases,
} from './phases'

const OVERDUE_EXTENSION_DAYS = 7
/** Hardly any pregnancy lasts longer. */
export const LONGEST_PREGNANCY_DAYS = 43 * 7
const MAX_SHOWN_DAY = 999

export interface PregnancyWeekInfo {
  /** 0 on the first day. */
  days: number
  week: number
  dayOfWeek: number
  stage: PregnancyStage
  dueDate: number | null
}

export interface PregnancyReopenInfo {
  /** True: the pregnancy gets its planned end back. False: it has lasted that long already, and runs a week longer. */
  restoreDefault: boolean
  endDate: number
}

/** A pregnancy is planned to last until the day before its due date. */
export const getPlannedEnd = (start: Day): Day => start + PREGNANCY_DAYS - 1

/**
 * The start of the due day. It is stored as a time, which is on another day once she is in another time zone. So a due
 * date beside the usual one stands for that.
 */
export function getDueDate(pregnancy: PhaseRecord): number | null {
  if (!pregnancy.extra.dueDate) return null
  const stored = dayOf(pregnancy.extra.dueDate)
  const usual = firstDayOf(pregnancy) + PREGNANCY_DAYS
  return startOf(Math.abs(stored - usual) === 1 ? usual : stored)
}

function countWeeks(pregnancy: PhaseRecord, day: Day) {
  const days = day - firstDayOf(pregnancy)
  const week = Math.floor(days / 7)
  return { days, week, dayOfWeek: days % 7, stage: getPregnancyStage(week) }
}

/** A pregnancy of which she has not said how it ended: its last day is only the planned one. */
export function isUnended(phase: PhaseRecord): boolean {
  const { endTime, deliveryType } = phase.extra
  const isEndRecorded = !!endTime || !!deliveryType
  return isPregnancy(phase) && !isEndRecorded && lastDayOf(phase) >= getPlannedEnd(firstDayOf(phase))
}

/** After the due date the weeks are counted on, until she or a later record ends the pregnancy. */
function findOverduePregnancy(history: CycleHistory, day: Day): PhaseRecord | undefined {
  const last = listPhases(history, PhaseType.Pregnancy).at(-1)
  if (!last || !isUnended(last)) return undefined
  const end = lastDayOf(last)
  const isOver = getNextPhaseStart(history, end) < Infinity || findPeriodAfter(history.periods, end)
  const isCounted = end < Math.min(day, history.today) && day < firstDayOf(last) + LONGEST_PREGNANCY_DAYS
  return isCounted && !isOver ? last : undefined
}

export function getActivePregnancyWeek(history: CycleHistory, day: Day): PregnancyWeekInfo | null {
  const pregnancy = findActivePhase(history, PhaseType.Pregnancy) ?? findOverduePregnancy(history, day)
  if (!pregnancy || day < firstDayOf(pregnancy)) return null
  return { ...countWeeks(pregnancy, day), dueDate: getDueDate(pregnancy) }
}

export function getPregnancyWeekOn(history: CycleHistory, day: Day): PregnancyWeekInfo | null {
  const pregnancy = findPhaseOn(history, PhaseType.Pregnancy, day) ?? findOverduePregnancy(history, day)
  if (!pregnancy) return null
  const dueDate = getDueDate(pregnancy) ?? startOf(firstDayOf(pregnancy) + PREGNANCY_DAYS)
  return { ...countWeeks(pregnancy, day), dueDate }
}

export function getPregnancyReopenInfo(pregnancy: PhaseRecord): PregnancyReopenInfo {
  const plannedEnd = getPlannedEnd(firstDayOf(pregnancy))
  const restoreDefault = !pregnancy.endDate || lastDayOf(pregnancy) < plannedEnd
  return {
    restoreDefault,
    endDate: startOf(restoreDefault ? plannedEnd : lastDayOf(pregnancy) + OVERDUE_EXTENSION_DAYS),
  }
}

/** 1 on the first day; 0 before it, and without a phase. */
export function getDayNumber(phase: PhaseRecord | undefined, day: Day): number {
  return phase ? Math.max(0, day - firstDayOf(phase) + 1) : 0
}

export function formatNoPeriodDay(dayNumber: number): string {
  if (!Number.isFinite(dayNumber) || dayNumber < 0) return '0'
  return dayNumber > MAX_SHOWN_DAY ? `${MAX_SHOWN_DAY}+` : `${dayNumber}`
}

function markDay(phase: PhaseRecord, day: Day): PhaseDayMarker {
  const closing = isPregnancy(phase) ? 'end' : 'resume'
  const boundary = day === lastDayOf(phase) ? closing : day === firstDayOf(phase) ? 'start' : null
  if (!isPregnancy(phase)) {
    const noPeriodDay = formatNoPeriodDay(getDayNumber(phase, day))
    return { phaseType: phase.phaseType, stage: 'active', boundary, pregnancyWeek: null, noPeriodDay }
  }
  const { days, week, dayOfWeek, stage } = countWeeks(phase, day)
  return {
    phaseType: phase.phaseType,
    stage,
    boundary,
    pregnancyDay: `${days + 1}`,
    pregnancyWeekDay: `${dayOfWeek + 1}`,
    pregnancyWeek: dayOfWeek === 0 ? `${week}` : null,
  }
}

export function getPhaseDays(history: CycleHistory, type: PhaseType, span: DaySpan): Record<string, PhaseDayMarker> {
  const markers: Record<string, PhaseDayMarker> = {}
  for (const day of daysOf(span)) {
    const phase = findPhaseOn(history, type, day)
    if (phase) markers[dateOf(day)] = markDay(phase, day)
  }
  return markers
}
