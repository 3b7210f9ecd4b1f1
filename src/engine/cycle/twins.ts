/**
 * Two phones may both have entered the same period or phase. After a sync, both records stand on the same days. She is
 * shown one, as if the later record had been entered on the phone that had the earlier one. Her next command on it
 * makes one of them: the oldest record takes the change, and the others are deleted. What she begins within it takes the
 * place of them all.
 */
import type { PeriodRecord, PhaseRecord } from '@/domain/records'
import { withEndOf } from '@/engine/versions/settleDays'
import { HOUR_MS, MINUTE_MS } from '@/framework/dates/DateTimeUtil'

import { byCreation } from '../CreationClock'
import type { CycleHistory } from './CycleHistory'
import { dateOf, dayOf } from './days'
import { type CycleEntry, firstOf, hasMadeRoom, kindOf, lastOf } from './displacement'
import { withEarlierStart } from './periods/periodChanges'
import { isEndRecorded } from './periods/periods'
import { isOpen, isPregnancy } from './phases/phases'

export interface Joined<T> {
  /** In the order of their first days, one kind after the other. */
  entries: readonly T[]
  /** By the key of each record that shares its days: all of those records, the oldest first. */
  twins: ReadonlyMap<string, readonly T[]>
}

/** `join` makes one entry of records that share days, the oldest first. Entries that only touch stay apart. */
export function joinTwins<T extends CycleEntry>(records: readonly T[], join: (records: readonly T[]) => T): Joined<T> {
  const groups: { entry: T; records: readonly T[] }[] = []
  const inOrder = [...records].sort((a, b) => firstOf(a) - firstOf(b) || byCreation(a, b))
  for (const kind of new Set(records.map(kindOf))) {
    for (const record of inOrder.filter((each) => kindOf(each) === kind)) {
      const latest = groups.at(-1)
      if (latest && kindOf(latest.entry) === kind && firstOf(record) <= lastOf(latest.entry)) {
        latest.records = [...latest.records, record].sort(byCreation)
        latest.entry = join(latest.records)
      } else groups.push({ entry: record, records: [record] })
    }
  }
  const shared = groups.filter((group) => group.records.length > 1)
  return {
    entries: groups.map(({ entry }) => entry),
    twins: new Map(shared.flatMap((group) => group.records.map(({ recordKey }) => [recordKey, group.records]))),
  }
}

/** The stored records of an entry, the oldest first. It has that one's key. */
export function listRecords<T extends CycleEntry>({ twins }: Pick<CycleHistory, 'twins'>, entry: T): readonly T[] {
  // Twins are of one kind.
  return (twins.get(entry.recordKey) ?? [entry]) as readonly T[]
}

/** A screen may still name a record that has been joined with an older one since. */
export function getShownKey({ twins }: CycleHistory, recordKey: string): string {
  return twins.get(recordKey)?.[0]?.recordKey ?? recordKey
}

export function joinPeriods(records: readonly PeriodRecord[]): PeriodRecord {
  const joined = records.reduce(startAgain)
  const ended = findEnded(
    records.filter((period) => !isEndEstimated(period)),
    isEndRecorded,
  )
  if (!ended) return joined
  const { extra, ...period } = withEndOf(joined, ended)
  return { ...period, extra: { ...extra, displaced: ended.extra.displaced } }
}

/**
 * The record whose end counts: the one that she has recorded last, or else the first that made room for another entry.
 * Where neither is known, the latest end.
 */
function findEnded<T extends CycleEntry>(ended: readonly T[], isRecorded: (entry: T) => boolean): T | undefined {
  const byEnd = [...ended].sort((a, b) => lastOf(b) - lastOf(a))
  const [recorded] = byEnd.filter(isRecorded).sort((a, b) => b.updateTime - a.updateTime)
  return recorded ?? byEnd.findLast(hasMadeRoom) ?? byEnd[0]
}

/** What a start makes of a period that is there already: it is refused, or moves the period's start to an earlier day. */
function startAgain(period: PeriodRecord, { beginDate, endDate, createTime, extra }: PeriodRecord): PeriodRecord {
  if (beginDate >= period.beginDate) return period
  const day = dateOf(dayOf(createTime))
  const isRunning = period.endDate > day
  const estimatedEnd = endDate > day ? endDate : day
  return withEarlierStart(period, {
    beginDate,
    beginTime: extra.beginTime,
    endDate: isRunning ? estimatedEnd : period.endDate,
  })
}

/**
 * Until she ends a period, its end keeps the clock time of the tap that started it. Earlier versions do not note in any
 * other way that she has ended it.
 */
export function isEndEstimated(period: PeriodRecord): boolean {
  const { endTime, importSource } = period.extra
  if (!endTime || importSource || isEndRecorded(period)) return false
  // In whole hours, for the clocks may have changed between the two.
  const hours = (endTime - period.createTime) / HOUR_MS
  return Math.abs(hours - Math.round(hours)) * HOUR_MS < MINUTE_MS / 60
}

/** A phase that lasts already is not started again, but any phone may have ended it. */
export function joinPhases(records: readonly PhaseRecord[]): PhaseRecord {
  const [oldest] = records as [PhaseRecord]
  const ended = findEnded(records.filter(isEnded), ({ extra }) => !!(extra.deliveryType || extra.recoverType))
  if (!ended || ended === oldest) return oldest
  const { endTime, deliveryType, recoverType, notes, displaced } = ended.extra
  const extra = { ...oldest.extra, endTime, deliveryType, recoverType, notes, displaced }
  return { ...oldest, endDate: ended.endDate, extra }
}

/** All are of one kind. */
export const joinEntries = (records: readonly CycleEntry[]): CycleEntry =>
  records.every((entry) => 'beginDate' in entry) ? joinPeriods(records) : joinPhases(records as readonly PhaseRecord[])

/** A pregnancy has a planned end from the start. */
function isEnded(phase: PhaseRecord): boolean {
  return isPregnancy(phase) ? !!(phase.extra.endTime || phase.extra.deliveryType) : !isOpen(phase)
}
