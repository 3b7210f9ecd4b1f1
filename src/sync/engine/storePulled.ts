import type { MemberRecord } from '@/domain/records'
import { listUneditedMe } from '@/engine/members/ownMember'
import { isSameVersion } from '@/engine/versions/mergeRecords'
import type { BaseRecord } from '@/framework/catalogue'
import type { Change } from '@/framework/modules/Change'
import { log } from '@/framework/util/log'

import { findForerunner, putFurtherMe, putRekeyedMe } from '../me/pulledMe'
import type { SyncListRecord } from '../queue/SyncListDao'
import { type PullSituation, resolveConflict } from '../streams/conflictRule'
import { mergeVersions } from '../streams/mergeVersions'
import { findLocals, mayArrive, putRecords } from '../streams/streamContent'
import { getRecordStreamKey, isDeleted, isMember, isOnOwnStream, isSetting } from '../streams/streamKeys'
import {
  findField,
  getSyncRecordKey,
  nameOf,
  parseRecord,
  type PulledItem,
  type SyncRecord,
  toSyncRecord,
} from '../streams/syncRecords'
import { isReader, isWriter, putBackUnsent } from './endedRights'
import { listEntriesBeside, putRoomBetweenEntries } from './entriesBeside'
import type { Round } from './Round'
import { NEVER } from './syncState'

/**
 * Stores a page of pulled items and removes the queued rows that are done with. Items of an unknown kind are parked.
 * All this and what `also` writes is one transaction: a page that could not be stored is pulled again.
 */
export async function storePulled(
  round: Round,
  streamKey: string,
  items: readonly PulledItem[],
  { isOld, also }: { isOld: boolean; also: (change: Change) => void },
): Promise<void> {
  const { app, queue, parked } = round.parts
  const { modules } = app.getModuleManager()
  const unknown = items.filter((item) => !findField(modules, item))
  const records = items
    .flatMap((item) => toSyncRecord(modules, item) ?? [])
    .filter((item) => isWelcome(round, streamKey, item))
    .map((item) => withoutForeignRelations(round, streamKey, item))
  const seen = findLocals(app, records)
  const arrived = seen.size ? records.filter((item) => !seen.has(getSyncRecordKey(nameOf(item)))) : records
  const wanted = [...(seen.size ? records : []), ...listEntriesBeside(app, arrived)].map(nameOf)
  const queued = wanted.length ? await round.wait(() => queue.fetchRowsOf(streamKey, wanted)) : []
  const mayWrite = isWriter(app, streamKey)
  const mayEnd = mayWrite && records.some(isMember)
  const unsent = mayEnd ? await round.wait(() => queue.fetchChangesBeside(streamKey, records.map(nameOf))) : []

  const choice = records.filter(isSetting).find(({ record }) => record.fieldKey === 'curMemberKey')
  if (choice) app.getService('MemberService').holdCurrentMember(choice.record.value)
  await round.command((change) => {
    if (unknown.length) change.execute((connection) => parked.addRecords(connection, streamKey, unknown))
    const known = listKnownVersions(seen, queued, records)
    // Her own member comes first: she may get a new key, and the other records may name her. Then come the other members,
    // who say what she may write.
    const heirs = records.filter((item) => findForerunner(round, item))
    const members = records.filter((item) => isMember(item) && !heirs.includes(item))
    const others = records.filter((item) => !isMember(item))
    for (const page of [heirs, members, others]) {
      putNews(round, change, streamKey, review(round, { streamKey, isOld }, page, known))
    }
    const isNew = (item: SyncRecord) => known.get(getSyncRecordKey(nameOf(item)))?.isNew === true
    putRoomBetweenEntries(app, change, arrived, isNew)
    also(change)
    if (mayWrite && !isWriter(app, streamKey)) putBackUnsent(round, change, streamKey, unsent)
  })
}

function isWelcome({ parts, userId }: Round, streamKey: string, item: SyncRecord): boolean {
  if (mayArrive(parts.app, streamKey, item, userId)) return true
  log.debug('pulled record does not belong on its stream', item.recordType, item.record.recordKey)
  return false
}

/** Who may see another account's member is told only by her own stream. On this one, any friend could name anybody. */
function withoutForeignRelations({ userId }: Round, streamKey: string, item: SyncRecord): SyncRecord {
  const isHome = !isMember(item) || item.record.ownerId === userId || item.record.recordKey === streamKey
  return isHome ? item : { ...item, record: { ...item.record, members: [] } as MemberRecord }
}

interface KnownVersions {
  versions: readonly BaseRecord[]
  isQueued: boolean
  /** It was made on this phone and has not been sent. */
  isNew?: boolean
}

/**
 * For each local record, the versions from which another phone can have started. These are the base and the versions
 * that were sent: their answer may have been lost. A record without a row is its own base. It is the one that was
 * `seen` before the queue was read, since she may change it until this page is stored.
 *
 * A version that still waits here counts only if the pulled one stems from it. A member also goes out on the private
 * stream, and another phone may bring her from there to her own.
 */
function listKnownVersions(
  seen: ReadonlyMap<string, BaseRecord>,
  queued: readonly SyncListRecord[],
  pulled: readonly SyncRecord[],
) {
  const known = new Map<string, KnownVersions>()
  const arrived = new Map((queued.length ? pulled : []).map((item) => [getSyncRecordKey(nameOf(item)), item]))
  for (const [key, record] of seen) known.set(key, { versions: [record], isQueued: false })
  for (const row of queued) {
    const key = getSyncRecordKey(row)
    const earlier = known.get(key)
    // The queue holds only records of the store, so the shape is right.
    const record = parseRecord(row) as BaseRecord | undefined
    if (!record) continue
    if (earlier?.isQueued && row.status === 'init' && !stemsFrom(arrived.get(key), record)) continue
    if (earlier?.isQueued) known.set(key, { ...earlier, versions: [...earlier.versions, record] })
    else known.set(key, { versions: [record], isQueued: true, isNew: row.status !== 'base' })
  }
  return known
}

/** Whether the pulled record is this version, or was made from it. */
function stemsFrom(pulled: SyncRecord | undefined, version: BaseRecord): boolean {
  if (!pulled) return false
  const isNamed = pulled.basedOn === version.updateTime && !isSentAgain(pulled)
  return isNamed || isSameVersion(pulled.record, version)
}

interface News {
  /** The pulled version replaces the local one and its queued rows. */
  accepted: SyncRecord[]
  /** Both versions have changes, so `record` is made of both. It replaces the local one and goes out. */
  merged: { pulled: SyncRecord; record: BaseRecord }[]
  /** The local version equals the pulled one. */
  settled: SyncRecord[]
}

function review(
  round: Round,
  { streamKey, isOld }: { streamKey: string; isOld: boolean },
  pulled: readonly SyncRecord[],
  known: ReadonlyMap<string, KnownVersions>,
): News {
  const { userId, parts } = round
  const { app, streams } = parts
  const situation: PullSituation = {
    userId,
    streamKey,
    isFirstPass: isOld || streams.isFirstPass(streamKey),
    trustsOwnTimes: app.getSetting('syncState').trustsOwnTimes === true,
    hasBeenPulled: (key) => streams.getLastSyncTime(key) !== NEVER,
  }
  const news: News = { accepted: [], merged: [], settled: [] }
  const locals = findLocals(app, pulled)
  for (const item of pulled) {
    const key = getSyncRecordKey(nameOf(item))
    const forerunner = findForerunner(round, item)
    const local = forerunner ?? locals.get(key)
    const { versions, isQueued } =
      forerunner && isMember(item)
        ? { versions: listUneditedMe(forerunner, item.record), isQueued: true }
        : (known.get(key) ?? { versions: [], isQueued: false })
    // A member's deletion comes on several streams. `resolveConflict` has the rule for it.
    const isEnded = local && isMember(item) && [local, item.record].some(isDeleted)
    const isComparable = !isEnded && local && (forerunner || isOnOwnStream(item, local, streamKey, userId))
    if (isComparable && isSameVersion(local, item.record)) news.settled.push(item)
    else if (isComparable && !isMember(item) && isReader(app, streamKey)) news.accepted.push(item)
    else if (isComparable && (isQueued || !situation.isFirstPass)) {
      // A version that is older than all known ones is no news: the server was put back to an earlier state. Of a change,
      // times do not tell: earlier versions of the application stamp by a clock that may be slow.
      const mayBeStale = situation.isFirstPass || isSentAgain(item)
      const isStale = mayBeStale && versions.every(({ updateTime }) => updateTime > item.record.updateTime)
      const record = tryMerge(app, isStale ? [item.record] : findOrigins(item, versions), local, item)
      if (record === item.record) news.accepted.push(item)
      else news.merged.push({ pulled: item, record })
    } else {
      const record = resolveConflict(item, local, situation)
      if (record) news.accepted.push({ ...item, record })
    }
  }
  return news
}

/** One record that cannot be merged must not keep its page from being stored for ever. It stays as it came. */
function tryMerge(...[app, known, mine, pulled]: Parameters<typeof mergeVersions>): BaseRecord {
  try {
    return mergeVersions(app, known, mine, pulled)
  } catch (error) {
    log.error('pulled record cannot be merged', pulled.record.recordKey, error)
    return pulled.record
  }
}

/** Of a shared member, `basedOn` tells nothing: the server mixes what the owner and her friends have written. */
const isMixed = (pulled: SyncRecord) => isMember(pulled) && pulled.record.members.length > 0

/** Whether the other phone has changed nothing: when a server has lost records, phones send all that they hold. */
const isSentAgain = (pulled: SyncRecord) => pulled.basedOn === pulled.record.updateTime && !isMixed(pulled)

/** Answers the known version on which the other phone has made its changes, or all if that is not told. */
function findOrigins(pulled: SyncRecord, versions: readonly BaseRecord[]): readonly BaseRecord[] {
  const isEcho = versions.some(({ updateTime }) => updateTime === pulled.record.updateTime)
  const origin = versions.find(({ updateTime }) => updateTime === pulled.basedOn)
  return origin && !isEcho && !isMixed(pulled) ? [origin] : versions
}

function putNews(round: Round, change: Change, streamKey: string, { accepted, merged, settled }: News): void {
  const { userId, parts } = round
  const { app, streams, queue } = parts
  const pulled = [...accepted, ...merged.map((each) => each.pulled)]
  if (!pulled.length && !settled.length) return
  const members = app.getService('MemberService')
  const ownKeys = members.getLocalMembers().flatMap((member) => (members.isMe(member) ? member.recordKey : []))
  if (ownKeys.some((key) => streams.isOnServer(key))) putFurtherMe(app, change, pulled)
  change.execute((connection) => queue.removeRowsOf(connection, streamKey, [...pulled, ...settled].map(nameOf)))
  putRecords(app, change, accepted)
  for (const each of merged) streams.putReplaced(change, [each.pulled], [getRecordStreamKey(each.pulled, userId)])
  putRecords(
    app,
    change,
    merged.map((each) => ({ ...each.pulled, record: each.record })),
    true,
  )
  for (const key of ownKeys) if (!members.isMemberReadable(key) && members.getMe().id) putRekeyedMe(round, change, key)
}
