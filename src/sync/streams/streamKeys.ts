/** The streams on which a record travels: her private one, and one for each member, named by the member's key. */
import type { DayEventRecord, MemberRecord, PeriodRecord, PhaseRecord } from '@/domain/records'
import type { BaseRecord, SettingRecord } from '@/framework/catalogue'
import { RecordStatus } from '@/framework/constants'

import type { SyncRecord } from './syncRecords'

export const getPrivateStreamKey = (userId: number): string => `private@${userId}`

/** The key of a stream ends with the id of the account that owns it. */
export const isOwnStream = (streamKey: string, userId: number): boolean => streamKey.endsWith(`@${userId}`)

export const isMember = (item: SyncRecord): item is SyncRecord & { record: MemberRecord } =>
  item.recordType === 'member'

export const isEvent = (item: SyncRecord): item is SyncRecord & { record: DayEventRecord } =>
  item.recordType === 'event'

export const isPeriod = (item: SyncRecord): item is SyncRecord & { record: PeriodRecord } =>
  item.recordType === 'period'

export const isPhase = (item: SyncRecord): item is SyncRecord & { record: PhaseRecord } => item.recordType === 'phase'

export const isSetting = (item: SyncRecord): item is SyncRecord & { record: SettingRecord } =>
  item.recordType === 'setting'

/** Answers nothing for a record that has no member: only periods, events and phases do. */
export const getMemberKey = (record: BaseRecord & { memberKey?: string }): string | undefined => record.memberKey

/** The record's own stream. */
export function getRecordStreamKey(item: SyncRecord, userId: number): string {
  if (isMember(item)) return item.record.recordKey
  // No honest setting has a member key. With a forged one, a friend could set her lock from a shared stream.
  return (isSetting(item) ? undefined : getMemberKey(item.record)) ?? getPrivateStreamKey(userId)
}

/** Whether this is the record's own stream, both for the pulled version and for the local one. */
export function isOnOwnStream(item: SyncRecord, local: BaseRecord, streamKey: string, userId: number): boolean {
  return [item, { ...item, record: local }].every((each) => getRecordStreamKey(each, userId) === streamKey)
}

/**
 * A member travels on her own stream and on the private one, from which a new phone learns of her. She also travels on
 * the streams of the members whom she has joined: their owners see who she is. `members` are those who are not deleted.
 */
export function getRecordStreamKeys(item: SyncRecord, userId: number, members: readonly MemberRecord[]): string[] {
  const own = getRecordStreamKey(item, userId)
  if (!isMember(item)) return [own]
  const joined = members.filter((member) => member.members.some(({ recordKey }) => recordKey === own))
  const home = item.record.ownerId === userId ? [getPrivateStreamKey(userId)] : []
  return [...new Set([own, ...joined.map(({ recordKey }) => recordKey), ...home])]
}

/** Whether a stream may bring the record. Friends write to some streams, and must not change what is hers. */
export function mayArriveOn(streamKey: string, item: SyncRecord, userId: number): boolean {
  if (!isMember(item)) return getRecordStreamKey(item, userId) === streamKey
  const { ownerId, recordKey } = item.record
  // In the queue, a slash parts a stream's key from the user who waits for it.
  if (ownerId !== userId) return !isOwnStream(recordKey, userId) && !recordKey.includes('/')
  return streamKey === recordKey || streamKey === getPrivateStreamKey(userId)
}

export const isDeleted = (record: BaseRecord): boolean => record.status !== RecordStatus.Normal

/** The members whose periods, phases or events these are. Deleted ones tell nothing of anybody. */
export function listMembersTold(items: readonly SyncRecord[]): ReadonlySet<string> {
  return new Set(items.flatMap(({ record }) => (isDeleted(record) ? [] : (getMemberKey(record) ?? []))))
}
