import type { MemberSetting } from '@/domain/members/MemberSetting'
import type { PeriodRecord } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'

import type { CycleHistory } from '../CycleHistory'
import { atClockOf, dateOf, dayOfDate, type Day, type DaySpan } from '../days'
import { getLongestPeriod, getPeriodLength } from './lengths'

/** The periods around a day. */
export interface ContextPeriods {
  pre: PeriodRecord | null
  cur: PeriodRecord | null
  next: PeriodRecord | null
}

/** A start so soon before a period is probably the real start of that one. */
export const MERGE_DAYS = 5
const LATE_END_DAYS = 10

export const beginOf = (period: PeriodRecord): Day => dayOfDate(period.beginDate)
export const endOf = (period: PeriodRecord): Day => dayOfDate(period.endDate)

/** True for an end that she has recorded herself, at least with this version. */
export const isEndRecorded = ({ endDate, extra }: PeriodRecord): boolean => extra.formerEnd?.movedTo === endDate

export function covers(period: PeriodRecord, day: Day): boolean {
  return beginOf(period) <= day && day <= endOf(period)
}

export function findPeriodOn(periods: readonly PeriodRecord[], day: Day): PeriodRecord | undefined {
  return periods.find((period) => covers(period, day))
}

export function findPeriodAfter(periods: readonly PeriodRecord[], day: Day): PeriodRecord | undefined {
  return periods.find((period) => beginOf(period) > day)
}

export function getPeriodContext(periods: readonly PeriodRecord[], day: Day): ContextPeriods {
  const at = (index: number) => periods[index] ?? null
  const index = periods.findIndex((period) => covers(period, day) || beginOf(period) > day)
  const found = at(index)
  if (!found) return { pre: at(periods.length - 1), cur: null, next: null }
  return covers(found, day)
    ? { pre: at(index - 1), cur: found, next: at(index + 1) }
    : { pre: at(index - 1), cur: null, next: found }
}

/** The period begins so soon after the day that a start on that day is probably its real start. */
export function beginsSoonAfter(period: PeriodRecord, day: Day): boolean {
  return day < beginOf(period) && beginOf(period) <= day + MERGE_DAYS
}

/** It stopped shortly before the day, or her longest period would reach it. */
export function mayStillEndOn(period: PeriodRecord, day: Day, setting: MemberSetting): boolean {
  const latestEnd = Math.max(endOf(period) + LATE_END_DAYS, beginOf(period) + getLongestPeriod(setting) - 1)
  return endOf(period) < day && day <= latestEnd
}

/** The last day of a period of her usual length. */
export function getUsualEnd(begin: Day, setting: MemberSetting): Day {
  return begin + getPeriodLength(setting) - 1
}

export function buildPeriod({ memberKey, userId, now }: CycleHistory, { start, end }: DaySpan): PeriodRecord {
  return {
    id: 0,
    userId,
    recordKey: `${now}@${userId}`,
    ownerId: userId,
    status: RecordStatus.Normal,
    memberKey,
    beginDate: dateOf(start),
    endDate: dateOf(end),
    extra: { beginTime: atClockOf(start, now), endTime: atClockOf(end, now) },
    createTime: now,
    updateTime: now,
  }
}
