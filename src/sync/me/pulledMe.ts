/** What a page of pulled records means for her own member, who may have been made on this phone as well. */
import type { MemberRecord } from '@/domain/records'
import type { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'

import type { Round } from '../engine/Round'
import { listDefaultsNaming } from '../streams/streamContent'
import { getPrivateStreamKey, isDeleted, isMember } from '../streams/streamKeys'
import type { SyncRecord } from '../streams/syncRecords'

/** The "me" that was made on this phone, and becomes one with the account's own when that arrives. */
export function findForerunner({ parts: { app, streams }, userId }: Round, item: SyncRecord): MemberRecord | undefined {
  if (!isMember(item) || isDeleted(item.record)) return undefined
  const { recordKey, ownerId, extra } = item.record
  const members = app.getService('MemberService')
  const me = members.getMe()
  const isAccountMe = extra.initKey === 'me' && ownerId === userId && !members.getMember(recordKey)
  return isAccountMe && me.id && !streams.isOnServer(me.recordKey) ? { ...me, recordKey } : undefined
}

/**
 * An account may hold two "me" from earlier versions. Stored before the merge, the second stands beside hers: were she to
 * take its key, her old stream would go on bringing records, and she would change back.
 */
export function putFurtherMe(app: BaseService, change: Change, winners: readonly SyncRecord[]): void {
  const members = app.getService('MemberService')
  const pulled = winners.filter(isMember).map(({ record }) => record)
  const further = pulled.filter((record) => record.extra?.initKey === 'me' && !members.getMember(record.recordKey))
  change.saveAll(
    'members',
    further.map((record) => ({ ...record, userId: change.userId })),
    false,
  )
}

/**
 * The "me" of this phone has taken the key of the account's own. Nothing must go out under the old key, and what has
 * moved to the new one must, also on streams whose full send has been.
 */
export function putRekeyedMe({ parts: { app, streams, queue }, userId }: Round, change: Change, oldKey: string): void {
  const newKey = app.getService('MemberService').getMe().recordKey
  change.execute((connection) => queue.removeRowsNaming(connection, oldKey))
  // Her other phones have never known the old key, so what these settings hold of her counts as new.
  streams.putReplaced(change, listDefaultsNaming(app, newKey), [getPrivateStreamKey(userId)])
  for (const streamKey of [getPrivateStreamKey(userId), newKey]) {
    if (!streams.isFirstPass(streamKey)) streams.putFullSend(change, streamKey)
  }
}
