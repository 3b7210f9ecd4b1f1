/**
 * A friend's right to write may end while her phone has changes that were not sent. The server drops such changes, so
 * the member's owner never sees them. They give way on the friend's phone too: both must see the same.
 */
import type { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'

import type { SyncListRecord } from '../queue/SyncListDao'
import { putRecords } from '../streams/streamContent'
import { isOwnStream } from '../streams/streamKeys'
import { getSyncRecordKey, nameOf, toSyncRecord } from '../streams/syncRecords'
import type { Round } from './Round'

/** Whether the stream's member belongs to another account, and she may only read her, or not even that. */
export function isReader(app: BaseService, streamKey: string): boolean {
  const members = app.getService('MemberService')
  const member = members.getMember(streamKey)
  return members.isFromNetwork(member) && !members.isMemberAuthed(member, true)
}

/** Whether the stream's member belongs to another account, and she may write for her. */
export function isWriter(app: BaseService, streamKey: string): boolean {
  const members = app.getService('MemberService')
  const member = members.getMember(streamKey)
  return members.isFromNetwork(member) && members.isMemberAuthed(member, true)
}

/** `rows` are those that wait on the stream. What the page has brought is stored already. */
export function putBackUnsent(
  { parts: { app, queue, streams }, userId }: Round,
  change: Change,
  streamKey: string,
  rows: readonly SyncListRecord[],
): void {
  const { modules, store } = app.getModuleManager()
  const bases = rows.filter(({ status }) => status === 'base').flatMap((row) => toSyncRecord(modules, row) ?? [])
  const keysOfBases = new Set(bases.map((base) => getSyncRecordKey(nameOf(base))))
  const added = rows.filter((row) => isOwnStream(row.recordKey, userId) && !keysOfBases.has(getSyncRecordKey(row)))
  for (const { name, recordFields } of modules) {
    for (const { key, recordType } of recordFields) {
      const ofList = added.filter((row) => row.module === name && row.recordType === recordType)
      const stored = store.findRecords(name, key, new Set(ofList.map(({ recordKey }) => recordKey)))
      change.remove(
        key,
        stored.map(({ id }) => id),
      )
    }
  }
  putRecords(app, change, bases)
  change.execute((connection) => queue.removeRowsOf(connection, streamKey, rows))
  // The server may hold some of these: those that went out while she still had the right.
  streams.putAnew(change, streamKey)
}
