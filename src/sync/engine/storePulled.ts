import type { BaseRecord } from '@/framework/catalogue'
import type { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'
import { log } from '@/framework/util/log'

import type { SyncListRecord } from '../queue/SyncListDao'
import { type PullSituation, resolveConflict } from '../streams/conflictRule'
import { mayArrive, putRecords } from '../streams/streamContent'
import { getPrivateStreamKey, isDeleted, isMember } from '../streams/streamKeys'
import {
  findField,
  getSyncRecordKey,
  isSameVersion,
  nameOf,
  parseRecord,
  type PulledItem,
  type SyncRecord,
  toSyncRecord,
} from '../streams/syncRecords'
import type { Round } from './Round'
import { NEVER } from './syncState'

/**
 * Stores a page of pulled items, removes the queued rows that they settle, and parks those of an unknown kind. Together
 * with what `also` writes it is one transaction: a page that could not be stored is pulled again.
 */
export async function storePulled(
  round: Round,
  streamKey: string,
  items: readonly PulledItem[],
  also?: (change: Change) => void,
): Promise<void> {
  const { app, queue, parked } = round.parts
  const { modules } = app.getModuleManager()
  const unknown = items.filter((item) => !findField(modules, item))
  const records = items
    .flatMap((item) => toSyncRecord(modules, item) ?? [])
    .filter((item) => isWelcome(round, streamKey, item))
  const queued = records.length ? await round.wait(() => queue.fetchRowsOf(streamKey, records.map(nameOf))) : []
  const { news, deliveredIds } = separateEchoes(records, queued)

  await round.command((change) => {
    if (unknown.length) change.execute((connection) => parked.addRecords(connection, streamKey, unknown))
    if (deliveredIds.length) change.execute((connection) => queue.removeRecords(connection, deliveredIds))
    putWinners(round, change, streamKey, chooseWinners(round, streamKey, news))
    also?.(change)
  })
}

function isWelcome({ parts, userId }: Round, streamKey: string, item: SyncRecord): boolean {
  if (mayArrive(parts.app, streamKey, item, userId)) return true
  log.debug('pulled record does not belong on its stream', item.recordType, item.record.recordKey)
  return false
}

/**
 * When the answer to a push is lost, the next pull brings this phone's own version back. That is no news, and must not
 * undo what she has changed since: it only says that the rows up to that version have arrived.
 */
function separateEchoes(pulled: readonly SyncRecord[], queued: readonly SyncListRecord[]) {
  if (!queued.length) return { news: pulled, deliveredIds: [] }
  const rowsByRecord = new Map<string, SyncListRecord[]>()
  for (const row of queued) {
    const key = getSyncRecordKey(row)
    rowsByRecord.set(key, [...(rowsByRecord.get(key) ?? []), row])
  }
  const news: SyncRecord[] = []
  const deliveredIds: number[] = []
  for (const item of pulled) {
    const rows = rowsByRecord.get(getSyncRecordKey(nameOf(item))) ?? []
    const echoed = rows.findLastIndex((row) => isSameVersion(parseRecord(row), item.record))
    if (echoed < 0) news.push(item)
    else deliveredIds.push(...rows.slice(0, echoed + 1).map(({ id }) => id))
  }
  return { news, deliveredIds }
}

function chooseWinners({ parts: { app, streams }, userId }: Round, streamKey: string, pulled: readonly SyncRecord[]) {
  const situation: PullSituation = {
    userId,
    streamKey,
    isFirstPass: streams.isFirstPass(streamKey),
    trustsOwnTimes: app.getSetting('syncState').trustsOwnTimes === true,
    hasBeenPulled: (key) => streams.getLastSyncTime(key) !== NEVER,
  }
  const locals = findLocals(app, pulled)
  if (!locals.size) return pulled
  return pulled.flatMap((item): SyncRecord | [] => {
    const record = resolveConflict(item, locals.get(getSyncRecordKey(nameOf(item))), situation)
    return record ? { ...item, record } : []
  })
}

/** By `getSyncRecordKey`. */
function findLocals(app: BaseService, pulled: readonly SyncRecord[]): Map<string, BaseRecord> {
  const { modules, store } = app.getModuleManager()
  const locals = new Map<string, BaseRecord>()
  for (const { name: module, recordFields } of modules) {
    for (const { key, recordType } of recordFields) {
      const ofList = pulled.filter((item) => item.module === module && item.recordType === recordType)
      const wanted = new Set(ofList.map(({ record }) => record.recordKey))
      if (!wanted.size) continue
      for (const record of store.findRecords(module, key, wanted)) {
        locals.set(getSyncRecordKey({ module, recordType, recordKey: record.recordKey }), record)
      }
    }
  }
  return locals
}

function putWinners(round: Round, change: Change, streamKey: string, winners: readonly SyncRecord[]): void {
  if (!winners.length) return
  const { app, streams, queue } = round.parts
  const members = app.getService('MemberService')
  const ownKeys = members.getLocalMembers().flatMap((member) => (members.isMe(member) ? member.recordKey : []))
  if (ownKeys.some((key) => streams.isOnServer(key))) putFurtherMe(app, change, winners)
  change.execute((connection) => queue.removeRowsOf(connection, streamKey, winners.map(nameOf)))
  putRecords(app, change, winners)
  expectOnOwnStreams(round, change, streamKey, winners)
  for (const key of ownKeys) if (!members.isMemberReadable(key) && members.getMe().id) putRekeyedMe(round, change, key)
}

/**
 * An account may hold two "me" from earlier versions. Stored before the merge, the second stands beside hers: were she to
 * take its key, her old stream would go on bringing records, and she would change back.
 */
function putFurtherMe(app: BaseService, change: Change, winners: readonly SyncRecord[]): void {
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
 * A new member of hers comes on the private stream first, and may be edited here before the same version comes on the
 * member's own. Queued there, that one is known for an echo.
 */
function expectOnOwnStreams({ parts, userId }: Round, change: Change, from: string, stored: readonly SyncRecord[]) {
  if (from !== getPrivateStreamKey(userId)) return
  for (const item of stored) {
    const isHers = isMember(item) && item.record.ownerId === userId && !isDeleted(item.record)
    if (isHers) parts.streams.putRows(change, item.record.recordKey, [item])
  }
}

/**
 * The "me" of this phone has taken the key of the account's own. Nothing must go out under the old key, and what has
 * moved to the new one must, also on streams whose full send has been.
 */
function putRekeyedMe({ parts: { app, streams, queue }, userId }: Round, change: Change, oldKey: string): void {
  change.execute((connection) => queue.removeRowsNaming(connection, oldKey))
  for (const streamKey of [getPrivateStreamKey(userId), app.getService('MemberService').getMe().recordKey]) {
    if (!streams.isFirstPass(streamKey)) streams.putFullSend(change, streamKey)
  }
}
