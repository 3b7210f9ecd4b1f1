/** The commands that decide where a phase begins. */
import {
  PhaseCommandCode as Code,
  PhaseType,
  PREGNANCY_DAYS,
  PregnancyStartSource,
  type PregnancyStartInfo,
} from '@/domain/cycle/phases'
import type { PhaseRecord } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

import type { CycleHistory } from '../CycleHistory'
import { atClockOf, dateOf, dayOf, startOf, type Day } from '../days'
import { firstOf, makeRoom } from '../displacement'
import { beginOf, covers } from '../periods/periods'
import { getPlannedEnd } from './phaseDays'
import { acceptStart, refuse, type PhasePlan } from './phasePlan'
import {
  findActivePhase,
  findPhaseOn,
  firstDayOf,
  getLatestEnd,
  getNeighbours,
  getPhaseContext,
  hasEnded,
  isOpen,
  isPregnancy,
  lastDayOf,
  toEndDate,
} from './phases'

export type PhaseStartOptions = Partial<PregnancyStartInfo>

function buildPhase(
  history: CycleHistory,
  type: PhaseType,
  startTime: number,
  options: PhaseStartOptions,
): PhaseRecord {
  const { memberKey, userId, now } = history
  const start = dayOf(startTime)
  const pregnant = type === PhaseType.Pregnancy
  const phase: PhaseRecord = {
    id: 0,
    userId,
    recordKey: `${type}_${now}@${userId}`,
    ownerId: userId,
    status: RecordStatus.Normal,
    memberKey,
    phaseType: type,
    startDate: dateOf(start),
    endDate: toEndDate(Math.min(getLatestEnd(history, type, start), pregnant ? getPlannedEnd(start) : Infinity)),
    extra: {
      ...(pregnant && { dueDate: options.dueDate || DateTimeUtil.addDays(startTime, PREGNANCY_DAYS) }),
      startSource: options.startSource || PregnancyStartSource.Explicit,
      ...(pregnant && options.lmpDate ? { lmpDate: options.lmpDate } : {}),
    },
    createTime: now,
    updateTime: now,
  }
  return pregnant ? phase : withRoomMade(history, phase)
}

/**
 * What ends a time without periods gives it the days back when it goes, also if it was recorded before. All that begins
 * later counts as recorded since.
 */
function withRoomMade({ periods, phases, now }: CycleHistory, pause: PhaseRecord): PhaseRecord {
  const later = [...periods, ...phases].filter((entry) => firstOf(entry) > firstDayOf(pause))
  const [next] = later.sort((a, b) => firstOf(a) - firstOf(b))
  if (!next) return pause
  const updateTime = Math.min(...later.map(({ createTime }) => createTime))
  const [ended = pause] = makeRoom({ ...next, updateTime }, [{ ...pause, endDate: null }], now)
  return ended as PhaseRecord
}

/** Whether the day is that of the bleeding with which a pregnancy has ended: the next one is counted from it. */
function canFollow({ periods, today }: CycleHistory, phase: PhaseRecord, day: Day): boolean {
  const isOver = isPregnancy(phase) && hasEnded(phase, today - 1)
  return isOver && periods.some((period) => beginOf(period) === day && covers(period, lastDayOf(phase)))
}

export function startPhase(
  history: CycleHistory,
  type: PhaseType,
  startTime: number,
  options: PhaseStartOptions,
): PhasePlan {
  // A second tap may find the phase already over: a later period ends it as soon as it begins.
  const record = findActivePhase(history, type) ?? findPhaseOn(history, type, dayOf(startTime))
  // Asking for what is already so is no failure.
  if (record && !canFollow(history, record, dayOf(startTime))) {
    return { result: { ok: true, code: Code.AlreadyActive, data: { record, startDate: startOf(firstDayOf(record)) } } }
  }
  const phase = buildPhase(history, type, startTime, options)
  const { dueDate } = phase.extra
  return acceptStart(Code.Started, phase, { startDate: startTime, ...(dueDate ? { dueDate } : {}) })
}

/** Adds a phase before a later one of its type. It ends before that one begins. */
export function addEarlierPhase(
  history: CycleHistory,
  type: PhaseType,
  day: Day,
  expectedNextKey: string | null | undefined,
  options: PhaseStartOptions,
): PhasePlan {
  const { cur, next } = getPhaseContext(history, type, day)
  if (cur) return refuse(Code.AlreadyActive, { record: cur })
  if (!next || (expectedNextKey && expectedNextKey !== next.recordKey)) return refuse(Code.RecordNotFound)
  const phase = buildPhase(history, type, startOf(day), options)
  return acceptStart(Code.Started, phase, { startDate: startOf(day), endDate: startOf(lastDayOf(phase)) })
}

function moveExtra(phase: PhaseRecord, start: Day, options: PhaseStartOptions): PhaseRecord['extra'] {
  const extra = { ...phase.extra }
  if (extra.beginTime) extra.beginTime = atClockOf(start, extra.beginTime)
  if (!isPregnancy(phase)) return extra

  extra.dueDate = options.dueDate || DateTimeUtil.addDays(startOf(start), PREGNANCY_DAYS)
  if (options.startSource) extra.startSource = options.startSource
  if (options.lmpDate) extra.lmpDate = options.lmpDate
  else if (extra.lmpDate && dayOf(extra.lmpDate) === firstDayOf(phase)) extra.lmpDate = startOf(start)
  return extra
}

/** A planned end moves with the start, and keeps the days that she has added to it. A recorded end stays. */
function moveLastDay(phase: PhaseRecord, start: Day): Day {
  const { deliveryType, endTime } = phase.extra
  if (!isPregnancy(phase) || deliveryType || endTime) return lastDayOf(phase)
  return getPlannedEnd(start) + Math.max(0, lastDayOf(phase) - getPlannedEnd(firstDayOf(phase)))
}

export function moveStart(
  history: CycleHistory,
  record: PhaseRecord,
  start: Day,
  options: PhaseStartOptions,
): PhasePlan {
  const { previous } = getNeighbours(history, record)
  const startDate = startOf(start)
  if (start > lastDayOf(record)) return refuse(Code.EndBeforeStart, { record, startDate })
  if (previous && !isOpen(previous) && start <= lastDayOf(previous)) {
    return refuse(Code.AlreadyActive, { record, activeRecord: previous })
  }
  const latestEnd = getLatestEnd(history, record.phaseType, start, record)
  // Something recorded between the two starts would end the phase there, before its present first day.
  if (latestEnd < firstDayOf(record)) return refuse(Code.AlreadyActive, { record })
  const moved = {
    ...record,
    startDate: dateOf(start),
    endDate: toEndDate(Math.min(latestEnd, moveLastDay(record, start))),
    extra: moveExtra(record, start, options),
  }
  return acceptStart(Code.Updated, moved, { startDate })
}

export function deletePhase(record: PhaseRecord): PhasePlan {
  return acceptStart(Code.Deleted, { ...record, status: RecordStatus.Deleted })
}
