/** What an import makes of her periods: the changed copies and the new ones to save, oldest first. */
import type { PeriodRecord } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'

import type { CycleHistory } from '../CycleHistory'
import { atClockOf, dateOf, type DaySpan } from '../days'
import { listRecords } from '../twins'
import { getLongestPeriod } from './lengths'
import { beginOf, buildPeriod, endOf } from './periods'

export interface ImportChange {
  period: PeriodRecord
  /** It contains at least one of the imported spans. */
  isImported: boolean
}

interface OverlapGroup extends DaySpan {
  existing: PeriodRecord[]
  isImported: boolean
}

/** Her longest period in whole days. */
export function getLongestImport({ setting }: CycleHistory): number {
  return Math.max(1, Math.floor(getLongestPeriod(setting)))
}

export function mergeImport(history: CycleHistory, spans: readonly DaySpan[]): ImportChange[] {
  const { today, periods } = history
  const maxDays = getLongestImport(history)
  const imported = spans
    .map(({ start, end }) => ({ start, end: Math.min(end, today, start + maxDays - 1) }))
    .filter(({ start, end }) => start <= end)
  if (!imported.length) return []

  return groupOverlapping([
    ...periods.map((period) => ({ start: beginOf(period), end: endOf(period), existing: [period], isImported: false })),
    ...imported.map((span) => ({ ...span, existing: [], isImported: true })),
  ]).flatMap((group) => mergeGroup(history, group))
}

/** Entries that follow each other without a shared day stay apart. */
function groupOverlapping(entries: OverlapGroup[]): OverlapGroup[] {
  const groups: OverlapGroup[] = []
  for (const entry of entries.sort((a, b) => a.start - b.start || a.end - b.end)) {
    const group = groups.at(-1)
    if (group && entry.start <= group.end) {
      group.end = Math.max(group.end, entry.end)
      group.existing.push(...entry.existing)
      group.isImported ||= entry.isImported
    } else {
      groups.push(entry)
    }
  }
  return groups
}

/** The period that was recorded first takes the whole span, however long that is. */
function mergeGroup(history: CycleHistory, group: OverlapGroup): ImportChange[] {
  if (!group.isImported) return []
  const [oldest] = group.existing.sort((a, b) => a.createTime - b.createTime)
  const merged = oldest ? withSpan(oldest, group, history.now) : buildPeriod(history, group)
  const others = group.existing
    .flatMap((period) => listRecords(history, period))
    .filter(({ recordKey }) => recordKey !== oldest?.recordKey)
  return [
    { period: { ...merged, extra: { ...merged.extra, importSource: 'imageRecognition' } }, isImported: true },
    ...others.map((period) => ({ period: { ...period, status: RecordStatus.Deleted }, isImported: false })),
  ]
}

/** Both ends keep their time of day. */
function withSpan(period: PeriodRecord, { start, end }: DaySpan, now: number): PeriodRecord {
  const extra = { ...period.extra }
  extra.beginTime = atClockOf(start, extra.beginTime || period.createTime || now)
  extra.endTime = atClockOf(end, extra.endTime || period.createTime || now)
  return { ...period, beginDate: dateOf(start), endDate: dateOf(end), extra }
}
