import type { MemberRecord } from '@/domain/records'
import { settleMerged } from '@/engine/members/settingRules'
import { mergeValues } from '@/engine/versions/mergeValues'
import type { BaseRecord } from '@/framework/catalogue'
import { toObject } from '@/framework/util/shapes'

import { isMember, isSetting } from './streamKeys'
import { isSameVersion, type SyncRecord } from './syncRecords'

/**
 * The pulled record with what has been changed here since the `known` versions, or the pulled one itself if that adds
 * nothing. `settle` brings a setting's value in line with itself.
 */
export function mergeVersions(
  known: readonly BaseRecord[],
  mine: BaseRecord,
  pulled: SyncRecord,
  settle: (value: unknown) => unknown,
): BaseRecord {
  const theirs = pulled.record
  const { id, userId, updateTime } = mine
  const content = toObject(mergeValues(known.map(contentOf), contentOf(mine), contentOf(theirs)))
  // Its fields are those of the two.
  const merged = { ...content, id, userId, updateTime } as BaseRecord
  const record = { ...pulled, record: merged }
  if (isMember(record) && isMember(pulled)) {
    // The local record of a member is one too.
    record.record.setting = settleMerged(record.record.setting, (mine as MemberRecord).setting, pulled.record.setting)
  } else if (isSetting(record)) record.record.value = settle(record.record.value)

  if (!isSound(merged) || isSameVersion(contentOf(merged), contentOf(theirs))) return theirs
  return { ...merged, updateTime: Math.max(updateTime, theirs.updateTime + 1) }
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
