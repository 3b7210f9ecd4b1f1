/**
 * Two phones may both have entered the same period or phase. After a sync, both records stand on the same days. Her next
 * command on one of them makes one of them: the oldest record takes the change, and the others are deleted.
 */
import type { PeriodRecord } from '@/domain/records'

import { byCreation } from '../CreationClock'
import type { CycleHistory } from './CycleHistory'
import { firstOf, kindOf, lastOf, type CycleEntry } from './displacement'
import { beginOf, endOf } from './periods/periods'

/** The other records of a stored entry: those of its kind that share a day with it. A new entry has none. */
export function getTwins({ periods, phases }: CycleHistory, { id, recordKey }: CycleEntry): CycleEntry[] {
  const entries = [...periods, ...phases]
  const entry = entries.find((stored) => stored.recordKey === recordKey)
  if (!id || !entry) return []
  return entries
    .filter((other) => other !== entry && kindOf(other) === kindOf(entry))
    .filter((other) => firstOf(other) <= lastOf(entry) && firstOf(entry) <= lastOf(other))
}

/** Each phone has to keep the same record: a deletion beats all edits, so otherwise none might be left. */
export function moveToOldest<T extends CycleEntry>(entry: T, twins: readonly CycleEntry[]): T {
  const [oldest = entry] = [entry, ...twins].sort(byCreation)
  const { id, userId, recordKey, ownerId, createTime } = oldest
  return { ...entry, id, userId, recordKey, ownerId, createTime }
}

export function withoutTwins(history: CycleHistory, entry: CycleEntry): CycleHistory {
  const twins = getTwins(history, entry)
  const stays = (other: CycleEntry) => !twins.includes(other)
  return { ...history, periods: history.periods.filter(stays), phases: history.phases.filter(stays) }
}

/** Takes over the days of the twins at each end of the period that the command has left as it was. */
export function joinTwins(history: CycleHistory, period: PeriodRecord): PeriodRecord {
  const former = history.periods.find(({ id }) => id === period.id)
  if (!former) return period
  const twins = getTwins(history, former)
  const joined = { ...period, extra: { ...period.extra } }
  for (const twin of history.periods.filter((other) => twins.includes(other))) {
    if (period.beginDate === former.beginDate && beginOf(twin) < beginOf(joined)) {
      joined.beginDate = twin.beginDate
      joined.extra.beginTime = twin.extra.beginTime
    }
    const keepsEnd = period.endDate === former.endDate && period.extra.endTime === former.extra.endTime
    if (keepsEnd && endOf(twin) > endOf(joined)) {
      joined.endDate = twin.endDate
      joined.extra.endTime = twin.extra.endTime
    }
  }
  return joined
}
