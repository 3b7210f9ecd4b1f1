import type { BaseRecord } from '@/framework/catalogue'
import { toObject } from '@/framework/util/shapes'
import { Utils } from '@/framework/util/Utils'

import { mergeValues } from './mergeValues'

/** Brings a merged record in line with itself. */
type Settle<T> = (merged: T, mine: T, theirs: T) => T

/** `theirs` with what has been changed here since the `known` versions, or `theirs` itself if that adds nothing. */
export function mergeRecords<T extends BaseRecord>(
  known: readonly T[],
  mine: T,
  theirs: T,
  settle: Settle<T> = (merged) => merged,
): T {
  const { id, userId, updateTime } = mine
  const content = toObject(mergeValues(known.map(contentOf), contentOf(mine), contentOf(theirs)))
  // It has the fields of the two.
  const merged = settle({ ...content, id, userId, updateTime } as T, mine, theirs)
  if (!isSound(merged) || isSameVersion(contentOf(merged), contentOf(theirs))) return theirs
  return { ...merged, updateTime: Math.max(updateTime, theirs.updateTime + 1) }
}

/**
 * The row id and the user are each phone's own, and make no other version. Nor does a null for a field that was absent:
 * that is how a phone sends a record that it has read back from its table.
 */
export function isSameVersion(a: object | undefined, b: object): boolean {
  const fieldsOf = (record?: object) =>
    Object.fromEntries(Object.entries({ ...record, id: 0, userId: 0 }).filter(([, value]) => value !== null))
  return Utils.deepEqual(fieldsOf(a), fieldsOf(b))
}

/** Without what is each phone's own, and without the time, which every edit changes. */
function contentOf({ id: _id, userId: _userId, updateTime: _time, ...content }: BaseRecord): object {
  return content
}

/** Two phones may each have moved one end of a period or phase. */
function isSound(record: BaseRecord & { beginDate?: string; startDate?: string; endDate?: string | null }): boolean {
  const { beginDate, startDate = beginDate, endDate } = record
  return !startDate || !endDate || startDate <= endDate
}
