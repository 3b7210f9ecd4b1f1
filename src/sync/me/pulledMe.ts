/** What pulled records mean for her own member, who may have been made on this phone as well. */
import type { MemberRecord } from '@/domain/records'
import type { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'

import type { Round } from '../engine/Round'
import { listDefaultsNaming } from '../streams/streamContent'
import { getPrivateStreamKey, isDeleted, isMember } from '../streams/streamKeys'
import type { SyncRecord } from '../streams/syncRecords'

/** If the pulled record is the account's own member: the "me" of this phone, which will be merged with it. */
export function findForerunner({ parts: { app, streams }, userId }: Round, item: SyncRecord): MemberRecord | undefined {
  if (!isMember(item) || isDeleted(item.record)) return undefined
  const { recordKey, ownerId, extra } = item.record
  const members = app.getService('MemberService')
  const me = members.getMe()
  const isAccountMe = extra.initKey === 'me' && ownerId === userId && !members.getMember(recordKey)
  return isAccountMe && me.id && !streams.isOnServer(me.recordKey) ? { ...me, recordKey } : undefined
}

/**
 * An account may hold two "me" from earlier versions. The second is stored before the merge, so that it stands beside
 * hers. If hers took its key, her old stream would bring her old key back.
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
 * Call this when the "me" of this phone has taken the key of the account's own. Nothing goes out with the old key any
 * more. What has moved to the new key goes out, even if its stream has been sent in full before.
 */
export function putRekeyedMe({ parts: { app, streams, queue }, userId }: Round, change: Change, oldKey: string): void {
  const newKey = app.getService('MemberService').getMe().recordKey
  change.execute((connection) => queue.removeRowsNaming(connection, oldKey))
  // Her other phones have never known the old key. So what these settings say about her is new to them.
  streams.putReplaced(change, listDefaultsNaming(app, newKey), [getPrivateStreamKey(userId)])
  for (const streamKey of [getPrivateStreamKey(userId), newKey]) {
    if (!streams.isFirstPass(streamKey)) streams.putFullSend(change, streamKey)
  }
}
