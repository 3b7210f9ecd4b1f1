import type { BaseRecord } from '@/framework/catalogue'
import { timeAfter } from '@/framework/dates/endOfTime'
import { toObject } from '@/framework/util/shapes'
import { Utils } from '@/framework/util/Utils'

import { mergeValues } from './mergeValues'

/** Makes the fields of a merged record agree with each other. */
type Settle<T> = (merged: T, mine: T, theirs: T) => T

/**
 * Puts what `mine` has changed since the `known` versions into `theirs`. Answers `theirs` itself if nothing has
 * changed.
 */
export function mergeRecords<T extends BaseRecord>(
  known: readonly T[],
  mine: T,
  theirs: T,
  settle: Settle<T> = (merged) => merged,
): T {
  const { id, userId, updateTime } = mine
  const content = toObject(mergeValues(known.map(contentOf), contentOf(mine), contentOf(theirs)))
  // `content` has the fields of both records.
  const merged = settle({ ...content, id, userId, updateTime } as T, mine, theirs)
  if (!isSound(merged) || isSameVersion(contentOf(merged), contentOf(theirs))) return theirs
  return { ...merged, updateTime: Math.max(updateTime, timeAfter(theirs.updateTime)) }
}

/**
 * Puts what has been changed here since `base` into `theirs`, which is older: in a field that both have changed, the
 * change of this phone stays. Answers `theirs` itself if nothing has changed.
 */
export function withLaterChanges<T extends BaseRecord>(base: T, mine: T, theirs: T, settle?: Settle<T>): T {
  const changed = mergeRecords([base], theirs, mine, settle && ((merged) => settle(merged, mine, theirs)))
  return isSameVersion(contentOf(changed), contentOf(theirs)) ? theirs : { ...changed, updateTime: mine.updateTime }
}

/**
 * Ignores the row id and the user, which differ from phone to phone. A null also equals an absent field: a phone sends
 * nulls for a record that it has read back from its table.
 */
export function isSameVersion(a: object | undefined, b: object): boolean {
  const fieldsOf = (record?: object) =>
    Object.fromEntries(Object.entries({ ...record, id: 0, userId: 0 }).filter(([, value]) => value !== null))
  return Utils.deepEqual(fieldsOf(a), fieldsOf(b))
}

/** The fields that are compared. Ids differ from phone to phone, and every edit changes the time. */
function contentOf({ id: _id, userId: _userId, updateTime: _time, ...content }: BaseRecord): object {
  return content
}

/** Two phones may each have moved one end of a period or phase. */
function isSound(record: BaseRecord & { beginDate?: string; startDate?: string; endDate?: string | null }): boolean {
  const { beginDate, startDate = beginDate, endDate } = record
  return !startDate || !endDate || startDate <= endDate
}
