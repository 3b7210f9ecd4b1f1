/** On which streams a record travels. She has one private stream, and each member has one under the member's key. */
import type { MemberRecord } from '@/domain/records'
import type { BaseRecord, SettingRecord } from '@/framework/catalogue'
import { RecordStatus } from '@/framework/constants'

import type { SyncRecord } from './syncRecords'

export const getPrivateStreamKey = (userId: number): string => `private@${userId}`

/** A stream belongs to the account whose id ends its key. */
export const isOwnStream = (streamKey: string, userId: number): boolean => streamKey.endsWith(`@${userId}`)

export const isMember = (item: SyncRecord): item is SyncRecord & { record: MemberRecord } =>
  item.recordType === 'member'

export const isSetting = (item: SyncRecord): item is SyncRecord & { record: SettingRecord } =>
  item.recordType === 'setting'

/** Nothing for a record that is not a member's period, event or phase. */
export const getMemberKey = (record: BaseRecord & { memberKey?: string }): string | undefined => record.memberKey

/** The record's own stream. */
export function getRecordStreamKey(item: SyncRecord, userId: number): string {
  if (isMember(item)) return item.record.recordKey
  // A setting that names a member is forged: with it a friend could set her lock from a shared stream.
  return (isSetting(item) ? undefined : getMemberKey(item.record)) ?? getPrivateStreamKey(userId)
}

/** Whether the record has come on its own stream, and belongs there in its local version too. */
export function isOnOwnStream(item: SyncRecord, local: BaseRecord, streamKey: string, userId: number): boolean {
  return [item, { ...item, record: local }].every((each) => getRecordStreamKey(each, userId) === streamKey)
}

/**
 * A member also travels with those whom she has joined, so that their owners see who she is, and on the private stream,
 * from which a new phone learns of her. `members` are those who are not deleted, in their order.
 */
export function getRecordStreamKeys(item: SyncRecord, userId: number, members: readonly MemberRecord[]): string[] {
  const own = getRecordStreamKey(item, userId)
  if (!isMember(item)) return [own]
  const joined = members.filter((member) => member.members.some(({ recordKey }) => recordKey === own))
  const home = item.record.ownerId === userId ? [getPrivateStreamKey(userId)] : []
  return [...new Set([own, ...joined.map(({ recordKey }) => recordKey), ...home])]
}

/** Whether a stream may bring the record. Other people write to some streams, and must not reach what is hers. */
export function mayArriveOn(streamKey: string, item: SyncRecord, userId: number): boolean {
  if (!isMember(item)) return getRecordStreamKey(item, userId) === streamKey
  const { ownerId, recordKey } = item.record
  if (ownerId !== userId) return !isOwnStream(recordKey, userId)
  return streamKey === recordKey || streamKey === getPrivateStreamKey(userId)
}

export const isDeleted = (record: BaseRecord): boolean => record.status !== RecordStatus.Normal
