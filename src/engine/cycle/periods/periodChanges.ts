/** What each period command makes of the records: a changed copy to save, or a refusal. */
import type { PeriodRecord } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'

import type { CycleHistory } from '../CycleHistory'
import { atClockOf, dateOf, type Day } from '../days'
import {
  beginOf,
  beginsSoonAfter,
  buildPeriod,
  endOf,
  findPeriodAfter,
  findPeriodOn,
  findPeriodToEnd,
  getUsualEnd,
} from './periods'

/** Leaves a free day before the following period, unless that would leave no period at all. */
function getUsualEndBefore(history: CycleHistory, begin: Day, following: PeriodRecord | undefined): Day {
  const end = getUsualEnd(begin, history.setting)
  return following ? Math.max(begin, Math.min(end, beginOf(following) - 2)) : end
}

function findCloseFollower({ periods }: CycleHistory, day: Day): PeriodRecord | undefined {
  const next = findPeriodAfter(periods, day)
  return next && beginsSoonAfter(next, day) ? next : undefined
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

export function startsNewPeriod(history: CycleHistory, day: Day, force: boolean): boolean {
  return !findPeriodOn(history.periods, day) && (force || !findCloseFollower(history, day))
}

/** Moves the start of a period that follows closely, unless `force` asks for a period of its own. */
export function startPeriod(history: CycleHistory, day: Day, force: boolean): PeriodRecord {
  if (findPeriodOn(history.periods, day)) throw new Error('in duration')
  const follower = findCloseFollower(history, day)
  if (force || !follower) return buildPeriod(history, { start: day, end: getUsualEndBefore(history, day, follower) })

  const endIsEstimate = endOf(follower) > history.today
  return {
    ...follower,
    beginDate: dateOf(day),
    endDate: endIsEstimate ? dateOf(getUsualEnd(day, history.setting)) : follower.endDate,
    extra: { ...follower.extra, beginTime: atClockOf(day, history.now) },
  }
}

export function stopPeriod(history: CycleHistory, day: Day): PeriodRecord {
  const period = findPeriodToEnd(history, day)
  if (!period) throw new Error('not in duration, nor in post duration')
  return withEnd(period, day, history.now)
}

export function cancelPeriod(history: CycleHistory, day: Day): PeriodRecord {
  return { ...requirePeriodBeginningOn(history, day), status: RecordStatus.Deleted }
}

export function setStartTime(history: CycleHistory, day: Day, time: number): PeriodRecord {
  const period = requirePeriodBeginningOn(history, day)
  return { ...period, extra: { ...period.extra, beginTime: atClockOf(day, time) } }
}

export function setStopTime(history: CycleHistory, day: Day, time: number): PeriodRecord {
  const period = requirePeriodOn(history, day)
  if (endOf(period) !== day) throw new Error('not stop date')
  return withEnd(period, day, time)
}

/** Fits the estimated end of the running period to her period length; nothing when there is nothing to change. */
export function refitRunningPeriod({ periods, setting, today }: CycleHistory): PeriodRecord | undefined {
  const period = findPeriodOn(periods, today)
  if (!period || endOf(period) <= today) return undefined
  const usualEnd = getUsualEnd(beginOf(period), setting)
  if (usualEnd === endOf(period)) return undefined
  const end = Math.max(today, usualEnd)
  const { endTime } = period.extra
  return endTime ? withEnd(period, end, endTime) : { ...period, endDate: dateOf(end) }
}

/** Gives the period its usual end back; one that has already lasted that long today runs on until tomorrow. */
export function undoStop(history: CycleHistory, recordKey: string): PeriodRecord {
  const { periods, today, now } = history
  const period = periods.find((stored) => stored.recordKey === recordKey)
  if (!period) throw new Error('not in duration')
  const usualEnd = getUsualEndBefore(history, beginOf(period), findPeriodAfter(periods, beginOf(period)))
  return withEnd(period, endOf(period) === today && today >= usualEnd ? today + 1 : usualEnd, now)
}
