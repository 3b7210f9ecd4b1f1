/** From which versions of a record another phone can have started. A merge needs them to tell who has changed what. */
import type { MemberRecord } from '@/domain/records'
import { listUneditedMe } from '@/engine/members/ownMember'
import { isSameVersion } from '@/engine/versions/mergeRecords'
import type { BaseRecord } from '@/framework/catalogue'

import type { SyncListRecord } from '../queue/SyncListDao'
import { isMember } from '../streams/streamKeys'
import { getSyncRecordKey, parseRecord, type SyncRecord } from '../streams/syncRecords'

export interface KnownVersions {
  versions: readonly BaseRecord[]
  /** From which version she has gone on here since she signed in, if it is not the first of `versions`. */
  base?: BaseRecord
  isQueued: boolean
  /** It was made on this phone and has not been sent. */
  isNew?: boolean
  /** It is the "me" of this phone, who will be merged with the account's. */
  isForerunner?: boolean
}

export const NONE_KNOWN: KnownVersions = { versions: [], isQueued: false }

/**
 * For each local record, the base and the versions that were sent: their answer may have been lost. A record without a
 * row is its own base. It is the one that was `seen` before the queue was read, since she may change it until this page
 * is stored.
 */
export function listKnownVersions(
  seen: ReadonlyMap<string, BaseRecord>,
  queued: readonly SyncListRecord[],
  loginTime: number,
): Map<string, KnownVersions> {
  const known = new Map<string, KnownVersions>()
  for (const [key, record] of seen) known.set(key, { versions: [record], isQueued: false })
  for (const row of queued) {
    const key = getSyncRecordKey(row)
    const earlier = known.get(key)
    // The queue holds only records of the store, so the shape is right.
    const record = parseRecord(row) as BaseRecord | undefined
    if (!record) continue
    if (earlier?.isQueued) {
      const versions = row.status === 'sent' ? [...earlier.versions, record] : earlier.versions
      const base = record.updateTime <= loginTime ? record : earlier.base
      known.set(key, { ...earlier, versions, base })
    } else known.set(key, { versions: [record], isQueued: true, isNew: row.status !== 'base' })
  }
  return known
}

/** `own` are the versions that the queue holds of her, under the key that she has had on this phone. */
export function getKnownOfForerunner(
  forerunner: MemberRecord,
  pulled: MemberRecord,
  own: KnownVersions = NONE_KNOWN,
): KnownVersions {
  const { versions, base = versions[0] } = own
  const hers = base && { ...base, recordKey: forerunner.recordKey }
  return { versions: listUneditedMe(forerunner, pulled), base: hers, isQueued: true, isForerunner: true }
}

/** Answers the known version on which the other phone has made its changes, or all if that is not told. */
export function findOrigins(pulled: SyncRecord, { versions }: KnownVersions): readonly BaseRecord[] {
  const isEcho = versions.some((version) => isSameVersion(version, pulled.record))
  const origin = versions.find(({ updateTime }) => updateTime === pulled.basedOn)
  return origin && !isEcho && !isMixed(pulled) ? [origin] : versions
}

/**
 * A version that is older than all known ones is no news: the server was put back to an earlier state. Of a change, times
 * do not tell: earlier versions of the application stamp by a clock that may be slow.
 */
export function isOutdated(pulled: SyncRecord, { versions }: KnownVersions, isFirstPass: boolean): boolean {
  const mayBeOutdated = isFirstPass || isSentAgain(pulled)
  return mayBeOutdated && versions.every(({ updateTime }) => updateTime > pulled.record.updateTime)
}

/** Of a shared member, `basedOn` tells nothing: the server mixes what the owner and her friends have written. */
const isMixed = (pulled: SyncRecord) => isMember(pulled) && pulled.record.members.length > 0

/** Whether the other phone has changed nothing: when a server has lost records, phones send all that they hold. */
const isSentAgain = (pulled: SyncRecord) => pulled.basedOn === pulled.record.updateTime && !isMixed(pulled)
