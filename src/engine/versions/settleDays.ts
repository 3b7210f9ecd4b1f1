/** What two phones' versions of a period or of a day's events need beyond merging them value by value. */
import { getEventInfo } from '@/domain/events/eventCatalogue'
import type { DayEventRecord, PeriodRecord, PhaseRecord } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'

import { hasMadeRoom } from '../cycle/displacement'
import { isEndRecorded } from '../cycle/periods/periods'

/** Of an event that takes one value a day, such as a note, the value written last stays. */
export function settleEvent(merged: DayEventRecord, ...versions: readonly DayEventRecord[]): DayEventRecord {
  const values = merged.detail.values ?? []
  const isSingle = versions.every(({ detail }) => (detail.values ?? []).length <= 1)
  const takesMany = getEventInfo(merged.eventType)?.isMultiValue ?? true
  if (values.length < 2 || !isSingle || takesMany) return merged
  return { ...merged, detail: { ...merged.detail, values: values.slice(-1) } }
}

export function withEndOf(
  period: PeriodRecord,
  { endDate, extra: { endTime, formerEnd } }: PeriodRecord,
): PeriodRecord {
  return { ...period, endDate, extra: { ...period.extra, endTime, formerEnd } }
}

/**
 * Until she records the end of a period, the application estimates it. An estimate by one phone must not undo the end
 * that she has recorded on the other. Answers the versions to merge.
 */
export function respectRecordedEnd(
  known: readonly PeriodRecord[],
  mine: PeriodRecord,
  theirs: PeriodRecord,
): { known: readonly PeriodRecord[]; mine: PeriodRecord } {
  const isNews = (period: PeriodRecord) =>
    isEndRecorded(period) && !known.some((version) => isEndRecorded(version) && version.endDate === period.endDate)
  const isMineLater = isNews(mine) && mine.updateTime > theirs.updateTime
  if (isNews(theirs) && !isMineLater) return { known, mine: withEndOf(mine, theirs) }
  const [base] = known
  return base && isNews(mine) ? { known: [...known, withEndOf(base, theirs)], mine } : { known, mine }
}

/** In the order of time. A deleted record has no day left, so it comes before all others; an open one comes last. */
const lastDateOf = ({ status, endDate }: PeriodRecord | PhaseRecord): string =>
  status === RecordStatus.Deleted ? '' : (endDate ?? 'open')

/**
 * Both phones may have ended a record, and at least one of them to make room for another. Then the earlier end counts.
 * Answers the versions that `theirs` may have started from.
 */
export function respectRoomMade<T extends PeriodRecord | PhaseRecord>(
  known: readonly T[],
  mine: T,
  theirs: T,
): readonly T[] {
  const [base] = known
  const isNews = known.every((version) => lastDateOf(version) !== lastDateOf(mine))
  const isMineEarlier = lastDateOf(mine) < lastDateOf(theirs)
  if (!base || !isMineEarlier || !isNews || ![mine, theirs].some(hasMadeRoom)) return known
  const { endTime, displaced } = theirs.extra
  return [...known, { ...base, endDate: theirs.endDate, extra: { ...base.extra, endTime, displaced } }]
}
