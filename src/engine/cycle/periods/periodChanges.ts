/** What each period command makes of the records: a changed copy to save, or a refusal. */
import type { MovedBoundary, PeriodRecord } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'
import type { Time } from '@/framework/dates/DateTimeUtil'

import type { CycleHistory } from '../CycleHistory'
import { atClockOf, dateOf, dayOfDate, type Day } from '../days'
import { getNextPhaseStart } from '../phases/phases'
import {
  beginOf,
  beginsSoonAfter,
  buildPeriod,
  endOf,
  findPeriodAfter,
  findPeriodOn,
  getPeriodContext,
  getUsualEnd,
  mayStillEndOn,
} from './periods'

/** So many moves of a start or an end can be undone, one after the other. */
const MOST_MOVES = 10

/** Leaves out the oldest moves: a record must not grow with every tap. */
function withLatest({ before, ...move }: MovedBoundary, count = MOST_MOVES): MovedBoundary {
  return before && count > 1 ? { ...move, before: withLatest(before, count - 1) } : move
}

/** The day before the next period or phase. */
function getLastFreeDay(history: CycleHistory, begin: Day): Day {
  const next = findPeriodAfter(history.periods, begin)
  return Math.min(next ? beginOf(next) : Infinity, getNextPhaseStart(history, begin)) - 1
}

/** Her usual end, or an earlier one that leaves a free day before the next period. */
function getFittingEnd(history: CycleHistory, begin: Day): Day {
  const next = findPeriodAfter(history.periods, begin)
  const usualEnd = getUsualEnd(begin, history.setting)
  return Math.max(begin, Math.min(usualEnd, getLastFreeDay(history, begin), next ? beginOf(next) - 2 : Infinity))
}

/** A running period ends on her usual day, but neither before today nor within a phase that is to come. */
function estimateEnd(history: CycleHistory, begin: Day): Day {
  const { setting, today } = history
  return Math.max(today, Math.min(getUsualEnd(begin, setting), getNextPhaseStart(history, today) - 1))
}

/** An end that comes back leaves the days to what has begun on them since. */
function fitFormerEnd(history: CycleHistory, period: PeriodRecord, begin: Day, formerEnd: string): string {
  const lastFreeDay = getLastFreeDay(history, begin)
  return dateOf(Math.min(dayOfDate(formerEnd), Math.max(endOf(period), lastFreeDay)))
}

/** Whether the period begins so soon after the day that a start there is probably its real one. */
export function canBeginEarlier(history: CycleHistory, period: PeriodRecord, day: Day): boolean {
  return beginsSoonAfter(period, day) && getNextPhaseStart(history, day) > beginOf(period)
}

function requirePeriodOn({ periods }: CycleHistory, day: Day): PeriodRecord {
  const period = findPeriodOn(periods, day)
  if (!period) throw new Error('not in duration')
  return period
}

function requirePeriodBeginningOn(history: CycleHistory, day: Day): PeriodRecord {
  const period = requirePeriodOn(history, day)
  if (beginOf(period) !== day) throw new Error('not start date')
  return period
}

function withEnd(period: PeriodRecord, end: Day, clockTime: number): PeriodRecord {
  return { ...period, endDate: dateOf(end), extra: { ...period.extra, endTime: atClockOf(end, clockTime) } }
}

export function canStartOn({ periods, today }: CycleHistory, day: Day): boolean {
  return day <= today && !findPeriodOn(periods, day)
}

/** Starts a period. If the next one begins soon after the day, its start is moved to the day, unless `force` is set. */
export function startPeriod(history: CycleHistory, day: Day, force: boolean): PeriodRecord {
  const { periods, today, now } = history
  if (!canStartOn(history, day)) throw new Error(day > today ? 'in the future' : 'in duration')
  const next = findPeriodAfter(periods, day)
  if (force || !next || !canBeginEarlier(history, next, day)) {
    return buildPeriod(history, { start: day, end: getFittingEnd(history, day) })
  }
  const runs = endOf(next) > today
  const endDate = runs ? dateOf(estimateEnd(history, day)) : next.endDate
  return withEarlierStart(next, { beginDate: dateOf(day), beginTime: atClockOf(day, now), endDate })
}

interface EarlierStart {
  beginDate: string
  beginTime: Time | undefined
  endDate: string
}

/** Notes what it changes, so that she can undo it. */
export function withEarlierStart(period: PeriodRecord, { beginDate, beginTime, endDate }: EarlierStart): PeriodRecord {
  const end = { date: period.endDate, movedTo: endDate }
  const { beginTime: time, formerStart: before } = period.extra
  const formerStart = withLatest({ date: period.beginDate, time, movedTo: beginDate, end, before })
  return { ...period, beginDate, endDate, extra: { ...period.extra, beginTime, formerStart } }
}

/** The period that an end on this day belongs to: the one covering it, or one that stopped shortly before. */
export function findPeriodToEnd(history: CycleHistory, day: Day): PeriodRecord | undefined {
  const { pre, cur } = getPeriodContext(history.periods, day)
  if (cur || !pre) return cur ?? undefined
  return mayStillEndOn(pre, day, history.setting) && getNextPhaseStart(history, endOf(pre)) > day ? pre : undefined
}

export function stopPeriod(history: CycleHistory, day: Day): PeriodRecord {
  const period = findPeriodToEnd(history, day)
  if (!period) throw new Error('not in duration, nor in post duration')
  const stopped = withEnd(period, day, history.now)
  const { endTime: time, formerEnd: before } = period.extra
  const formerEnd = withLatest({ date: period.endDate, time, movedTo: stopped.endDate, before })
  return { ...stopped, extra: { ...stopped.extra, formerEnd } }
}

/**
 * Deletes the period. If its start had only been moved to this day, the start moves back instead, unless the period has
 * been ended before that day.
 */
export function cancelPeriod(history: CycleHistory, day: Day): PeriodRecord {
  const period = requirePeriodBeginningOn(history, day)
  const { formerStart, ...extra } = period.extra
  if (formerStart?.movedTo !== period.beginDate || formerStart.date > period.endDate) {
    return { ...period, status: RecordStatus.Deleted }
  }
  const { date: beginDate, time: beginTime, end, before } = formerStart
  const isEndMoved = end?.movedTo === period.endDate
  const endDate = isEndMoved ? fitFormerEnd(history, period, dayOfDate(beginDate), end.date) : period.endDate
  return { ...period, beginDate, endDate, extra: { ...extra, beginTime, formerStart: before } }
}

export function setStartTime(history: CycleHistory, day: Day, time: Time): PeriodRecord {
  const period = requirePeriodBeginningOn(history, day)
  return { ...period, extra: { ...period.extra, beginTime: atClockOf(day, time) } }
}

export function setStopTime(history: CycleHistory, day: Day, time: Time): PeriodRecord {
  const period = requirePeriodOn(history, day)
  if (endOf(period) !== day) throw new Error('not stop date')
  return withEnd(period, day, time)
}

/** Fits the estimated end of the running period to her period length; nothing when there is nothing to change. */
export function refitRunningPeriod(history: CycleHistory): PeriodRecord | undefined {
  const { periods, today } = history
  const period = findPeriodOn(periods, today)
  if (!period || endOf(period) <= today) return undefined
  const end = estimateEnd(history, beginOf(period))
  if (end === endOf(period)) return undefined
  const { endTime } = period.extra
  return endTime ? withEnd(period, end, endTime) : { ...period, endDate: dateOf(end) }
}

/**
 * Gives the period back the end that it had before she ended it. If that end is not known, the period gets its usual
 * end. One that she ended today, after at least its usual length, runs on until tomorrow.
 */
export function undoStop(history: CycleHistory, recordKey: string): PeriodRecord {
  const { periods, today, now } = history
  const period = periods.find((stored) => stored.recordKey === recordKey)
  if (!period) throw new Error('not in duration')
  const { formerEnd, ...extra } = period.extra
  if (formerEnd?.movedTo === period.endDate && formerEnd.date >= period.beginDate) {
    return {
      ...period,
      endDate: fitFormerEnd(history, period, beginOf(period), formerEnd.date),
      extra: { ...extra, endTime: formerEnd.time, formerEnd: formerEnd.before },
    }
  }
  const usualEnd = getFittingEnd(history, beginOf(period))
  const runsOn = endOf(period) === today && today >= usualEnd
  return withEnd(period, runsOn ? Math.min(today + 1, getLastFreeDay(history, beginOf(period))) : usualEnd, now)
}
