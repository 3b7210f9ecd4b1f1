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
import { listPregnanciesBeside, putRoomForPregnancies } from './pregnancies'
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
  { isOld, also }: { isOld: boolean; also: (change: Change) => void },
): Promise<void> {
  const { app, queue, parked } = round.parts
  const { modules } = app.getModuleManager()
  const unknown = items.filter((item) => !findField(modules, item))
  const records = items
    .flatMap((item) => toSyncRecord(modules, item) ?? [])
    .filter((item) => isWelcome(round, streamKey, item))
  const seen = findLocals(app, records)
  const wanted = [...(seen.size ? records : []), ...listPregnanciesBeside(app, records)].map(nameOf)
  const queued = wanted.length ? await round.wait(() => queue.fetchRowsOf(streamKey, wanted)) : []

  const choice = records.filter(isSetting).find(({ record }) => record.fieldKey === 'curMemberKey')
  if (choice) app.getService('MemberService').holdCurrentMember(choice.record.value)
  await round.command((change) => {
    if (unknown.length) change.execute((connection) => parked.addRecords(connection, streamKey, unknown))
    const known = listKnownVersions(seen, queued)
    // First she gets her key: the other records may name her.
    const [heirs, others] = [true, false].map((isHeir) =>
      records.filter((item) => isHeir === (findForerunner(round, item) !== undefined)),
    )
    for (const page of [heirs!, others!])
      putNews(round, change, streamKey, review(round, { streamKey, isOld }, page, known))
    const isUnsent = (item: SyncRecord) => known.get(getSyncRecordKey(nameOf(item)))?.isQueued === true
    putRoomForPregnancies(app, change, records, isUnsent)
    also(change)
  })
}

function isWelcome({ parts, userId }: Round, streamKey: string, item: SyncRecord): boolean {
  if (mayArrive(parts.app, streamKey, item, userId)) return true
  log.debug('pulled record does not belong on its stream', item.recordType, item.record.recordKey)
  return false
}

interface KnownVersions {
  versions: readonly BaseRecord[]
  isQueued: boolean
}

/**
 * By local record, the versions from which another phone can have started: the one that her first unsent change has
 * replaced, and those that were sent, since the answer may have been lost. Without a row it is the record as it was
 * `seen` before the queue was read: she may change it until it is this page's turn.
 */
function listKnownVersions(seen: ReadonlyMap<string, BaseRecord>, queued: readonly SyncListRecord[]) {
  const known = new Map<string, KnownVersions>()
  for (const [key, record] of seen) known.set(key, { versions: [record], isQueued: false })
  for (const row of queued) {
    const key = getSyncRecordKey(row)
    const earlier = known.get(key)
    if (earlier?.isQueued && row.status === 'init') continue
    // The queue holds what the store has held.
    const record = parseRecord(row) as BaseRecord | undefined
    if (record) known.set(key, { versions: [...(earlier?.isQueued ? earlier.versions : []), record], isQueued: true })
  }
  return known
}

interface News {
  /** The pulled version takes the place of the local one, and of what is queued. */
  accepted: SyncRecord[]
  /** So does this one, in which both versions have something of their own; it goes out in its turn. */
  merged: { pulled: SyncRecord; record: BaseRecord }[]
  /** The local version is the pulled one already. */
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
    // A deletion comes on several streams, and has a rule of its own.
    const isEnded = local && isMember(item) && [local, item.record].some(isDeleted)
    const isComparable = !isEnded && local && (forerunner || isOnOwnStream(item, local, streamKey, userId))
    if (isComparable && isSameVersion(local, item.record)) news.settled.push(item)
    else if (isComparable && (isQueued || !situation.isFirstPass)) {
      // One from before all that the server has had from here is no news: the server has gone back.
      const isStale = situation.isFirstPass && versions.every(({ updateTime }) => updateTime > item.record.updateTime)
      const record = mergeVersions(app, isStale ? [item.record] : findOrigins(item, versions), local, item)
      if (record === item.record) news.accepted.push(item)
      else news.merged.push({ pulled: item, record })
    } else {
      const record = resolveConflict(item, local, situation)
      if (record) news.accepted.push({ ...item, record })
    }
  }
  return news
}

/** Of the known versions, those from which the pulled one can have started. An echo of her own has started from any. */
function findOrigins({ record, basedOn }: SyncRecord, versions: readonly BaseRecord[]): readonly BaseRecord[] {
  if (versions.some(({ updateTime }) => updateTime === record.updateTime)) return versions
  const origin = versions.find(({ updateTime }) => updateTime === basedOn)
  return origin ? [origin] : versions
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
