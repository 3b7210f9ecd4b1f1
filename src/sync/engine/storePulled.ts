import { PhaseType } from '@/domain/cycle/phases'
import type { MemberRecord } from '@/domain/records'
import { settleMember } from '@/engine/members/settingRules'
import { withLaterChanges } from '@/engine/versions/mergeRecords'
import type { BaseRecord } from '@/framework/catalogue'
import type { Change } from '@/framework/modules/Change'
import { log } from '@/framework/util/log'
import { toObject } from '@/framework/util/shapes'

import { findForerunner, putFurtherMe, putRekeyedMe } from '../me/pulledMe'
import { type PullSituation, resolveConflict } from '../streams/conflictRule'
import { mergeVersions } from '../streams/mergeVersions'
import { findLocals, mayArrive, putRecords } from '../streams/streamContent'
import { getPrivateStreamKey, getRecordStreamKey, isMember, isSetting, listMembersTold } from '../streams/streamKeys'
import {
  findField,
  getSyncRecordKey,
  nameOf,
  type PulledItem,
  type SyncRecord,
  toSyncRecord,
} from '../streams/syncRecords'
import { isReader, isWriter, putBackUnsent } from './endedRights'
import { listEntriesBeside, listRunningPhases, putRoomBetweenEntries, putRoomOfDeletedEntries } from './entriesBeside'
import { findOrigins, getKnownOfForerunner, type KnownVersions, listKnownVersions, NONE_KNOWN } from './knownVersions'
import { choosePullOutcome } from './pullOutcome'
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
  const wanted = [
    ...(seen.size ? records : []),
    ...listEntriesBeside(app, arrived),
    ...listRunningPhases(app, records),
  ].map(nameOf)
  const queued = wanted.length ? await round.wait(() => queue.fetchRowsOf(streamKey, wanted)) : []
  const heir = records.find((item) => findForerunner(round, item))
  if (heir) {
    const { recordKey } = app.getService('MemberService').getMe()
    queued.push(...(await round.wait(() => queue.fetchRowsOf(recordKey, [{ ...nameOf(heir), recordKey }]))))
  }
  const mayWrite = isWriter(app, streamKey)
  const mayEnd = mayWrite && records.some(isMember)
  const unsent = mayEnd ? await round.wait(() => queue.fetchChangesBeside(streamKey, records.map(nameOf))) : []

  const choice = records.filter(isSetting).find(({ record }) => record.fieldKey === 'curMemberKey')
  if (choice) app.getService('MemberService').holdCurrentMember(choice.record.value)
  await round.command((change) => {
    if (unknown.length) change.execute((connection) => parked.addRecords(connection, streamKey, unknown))
    const known = listKnownVersions(seen, queued, app.getSetting('loginStatus').loginTime)
    // Her own member comes first: she may get a new key, and the other records may name her. Then come the other members,
    // who say what she may write.
    const heirs = records.filter((item) => findForerunner(round, item))
    const members = records.filter((item) => isMember(item) && !heirs.includes(item))
    const others = records.filter((item) => !isMember(item))
    for (const page of [heirs, members, others]) {
      for (const key of listMembersTold(page)) app.getService('PeriodService').putGuessAway(change, key)
      putNews(round, change, streamKey, review(round, { streamKey, isOld }, page, known))
    }
    putRoomBetweenEntries(app, change, arrived, (item) => isNewHere(item, known))
    putRoomOfDeletedEntries(app, change, records)
    also(change)
    if (mayWrite && !isWriter(app, streamKey)) putBackUnsent(round, change, streamKey, unsent)
  })
}

const isNewHere = (item: SyncRecord, known: ReadonlyMap<string, KnownVersions>) =>
  known.get(getSyncRecordKey(nameOf(item)))?.isNew === true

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

interface News {
  /** The pulled version replaces the local one and its queued rows. */
  accepted: SyncRecord[]
  /** Both versions have changes, so `record` is made of both. It replaces the local one and goes out. */
  merged: { pulled: SyncRecord; record: BaseRecord }[]
  /** The local version equals the pulled one. */
  settled: SyncRecord[]
  /** Those of the accepted ones before which changes of this phone have given way. */
  outdone: SyncRecord[]
}

function review(
  round: Round,
  { streamKey, isOld }: { streamKey: string; isOld: boolean },
  pulled: readonly SyncRecord[],
  knownVersions: ReadonlyMap<string, KnownVersions>,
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
  const news: News = { accepted: [], merged: [], settled: [], outdone: [] }
  const locals = findLocals(app, pulled)
  const mayOnlyRead = isReader(app, streamKey)
  const me = app.getService('MemberService').getMe()
  for (const item of pulled) {
    const key = getSyncRecordKey(nameOf(item))
    const forerunner = findForerunner(round, item)
    const local = forerunner ?? locals.get(key)
    if (!local) {
      news.accepted.push(item)
      continue
    }
    const known =
      forerunner && isMember(item)
        ? getKnownOfForerunner(
            forerunner,
            item.record,
            knownVersions.get(getSyncRecordKey({ ...nameOf(item), recordKey: me.recordKey })),
          )
        : (knownVersions.get(key) ?? NONE_KNOWN)
    const outcome = choosePullOutcome({ ...situation, pulled: item, local, known, mayOnlyRead })
    if (outcome === 'settled') news.settled.push(item)
    else if (outcome === 'accepted') news.accepted.push(item)
    else if (outcome === 'disputed') {
      const record = resolveConflict(item, local, situation)
      if (record) news.accepted.push({ ...item, record })
    } else {
      const origins = outcome === 'kept' ? [item.record] : findOrigins(item, known)
      const theirs = { ...item, record: withChangesSinceSignIn(round, streamKey, item, local, known) }
      const record = tryMerge(app, origins, local, theirs, (phase) => isNewHere(phase, knownVersions))
      if (record !== item.record) news.merged.push({ pulled: item, record })
      else {
        news.accepted.push(item)
        if (known.isQueued) news.outdone.push(item)
      }
    }
  }
  return news
}

/**
 * After a sign-in, the first download may come hours late, with values that are years old. What she has set here since
 * then stays.
 */
function withChangesSinceSignIn(
  { parts: { app, streams } }: Round,
  streamKey: string,
  item: SyncRecord,
  local: BaseRecord,
  { versions, base = versions[0] }: KnownVersions,
): BaseRecord {
  const pulled = item.record
  const hasMet = !streams.isFirstPass(streamKey) || app.getSetting('syncState').trustsOwnTimes
  const isLater = local.updateTime > Math.max(pulled.updateTime, app.getSetting('loginStatus').loginTime)
  // Where nobody else is there yet, the application itself makes her own member current.
  const isChosen = toObject(local).value !== app.getService('MemberService').getMe().recordKey
  if (!base || !isLater || !isChosen || hasMet) return pulled
  if (!isMember(item)) return withLaterChanges(base, local, pulled)
  // Records of one list have the same type.
  const former = base as MemberRecord
  return withLaterChanges(former, withHerChanges(former, local as MemberRecord, item.record), item.record, settleMember)
}

/**
 * Two things in a member are not hers to change while this phone does not know the account. Her public face was made without
 * the name that she has there. And she may have chosen a mode although the account is in one of a phase: whether that is
 * running, its records tell, which may come later.
 */
function withHerChanges(base: MemberRecord, mine: MemberRecord, { networkInfo, setting }: MemberRecord): MemberRecord {
  const { recordMode, modeChoice } = base.setting
  const isOfPhase = Object.values(PhaseType).some((type) => type === setting.recordMode)
  const isUnknown = isOfPhase && recordMode !== setting.recordMode
  return { ...mine, networkInfo, setting: { ...mine.setting, ...(isUnknown && { recordMode, modeChoice }) } }
}

/** One record that cannot be merged must not keep its page from being stored for ever. It stays as it came. */
function tryMerge(...[app, known, mine, pulled, isNew]: Parameters<typeof mergeVersions>): BaseRecord {
  try {
    return mergeVersions(app, known, mine, pulled, isNew)
  } catch (error) {
    log.error('pulled record cannot be merged', pulled.record.recordKey, error)
    return pulled.record
  }
}

function putNews(round: Round, change: Change, streamKey: string, { accepted, merged, settled, outdone }: News): void {
  const { userId, parts } = round
  const { app, streams, queue } = parts
  const pulled = [...accepted, ...merged.map((each) => each.pulled)]
  if (!pulled.length && !settled.length) return
  const members = app.getService('MemberService')
  const ownKeys = members.getLocalMembers().flatMap((member) => (members.isMe(member) ? member.recordKey : []))
  if (ownKeys.some((key) => streams.isOnServer(key))) putFurtherMe(app, change, pulled)
  change.execute((connection) => queue.removeRowsOf(connection, streamKey, [...pulled, ...settled].map(nameOf)))
  putRecords(app, change, accepted)
  putPrivateCopies(round, change, streamKey, outdone)
  for (const each of merged) streams.putReplaced(change, [each.pulled], [getRecordStreamKey(each.pulled, userId)])
  putRecords(
    app,
    change,
    merged.map((each) => ({ ...each.pulled, record: each.record })),
    true,
  )
  for (const key of ownKeys) if (!members.isMemberReadable(key) && members.getMe().id) putRekeyedMe(round, change, key)
}

/**
 * A new phone learns of a member from the private stream. The changes that have given way on the member's own may have gone
 * out there already.
 */
function putPrivateCopies(round: Round, change: Change, streamKey: string, outdone: readonly SyncRecord[]): void {
  const { userId, parts } = round
  const privateKey = getPrivateStreamKey(userId)
  if (streamKey === privateKey) return
  const own = outdone.filter((item) => isMember(item) && item.record.ownerId === userId)
  parts.streams.putRows(change, privateKey, own)
}
