/** Decides between two versions of a record that cannot be merged. As a rule the pulled one stays. */
import type { MemberRecord } from '@/domain/records'
import { findRelation } from '@/engine/members/rights'
import type { BaseRecord } from '@/framework/catalogue'

import { getMemberKey, isDeleted, isMember, isOwnStream, isSetting } from './streamKeys'
import type { SyncRecord } from './syncRecords'

export interface PullSituation {
  userId: number
  streamKey: string
  /** The stream has not been sent in full yet. So the queue does not tell of all that she has changed here. */
  isFirstPass: boolean
  /** False after a sign-in: an earlier version gave her settings and members the time of the sign-in. */
  trustsOwnTimes: boolean
  hasBeenPulled: (streamKey: string) => boolean
}

/** The record to store, or nothing when the local one stays. */
export function resolveConflict(
  pulled: SyncRecord,
  local: BaseRecord | undefined,
  situation: PullSituation,
): BaseRecord | undefined {
  if (!local) return pulled.record
  // A record of the same list has the same type.
  if (isMember(pulled)) return resolveMember(pulled.record, local as MemberRecord, situation)

  const { streamKey, userId, isFirstPass, trustsOwnTimes } = situation
  const isLater = isFirstPass && local.updateTime > pulled.record.updateTime
  if (isSetting(pulled)) return isLater && trustsOwnTimes ? undefined : pulled.record
  if (getMemberKey(local) === streamKey) return isLater ? undefined : pulled.record

  if (!isOwnStream(streamKey, userId)) return undefined
  // A record goes to another member only when "me" changes her key, and never back. A friend cannot move it: what she has
  // sent under the same key gives way.
  const isForged = !isOwnStream(getMemberKey(local) ?? '', userId)
  return isForged || pulled.record.updateTime > local.updateTime ? pulled.record : undefined
}

/**
 * A member travels on several streams, and phones pull them in any order. All phones must end with the same version.
 */
function resolveMember(pulled: MemberRecord, local: MemberRecord, situation: PullSituation): MemberRecord | undefined {
  // A deletion is final, on whatever stream it comes. Of two deletions the later one counts.
  if (isDeleted(local)) return isDeleted(pulled) && pulled.updateTime >= local.updateTime ? pulled : undefined
  if (isDeleted(pulled)) return pulled

  const { streamKey, userId, isFirstPass, trustsOwnTimes, hasBeenPulled } = situation
  if (streamKey !== local.recordKey && (local.ownerId === userId || hasBeenPulled(local.recordKey))) return undefined
  if (!isFirstPass || !trustsOwnTimes || local.updateTime <= pulled.updateTime) return pulled

  // Only the owner of a member says who may see her.
  if (local.ownerId !== userId) return { ...local, members: pulled.members ?? [] }
  const gained = (pulled.members ?? []).filter(
    (relation) => !findRelation(local, { userId: relation.userId, memberKey: relation.recordKey }),
  )
  return gained.length ? { ...local, members: [...local.members, ...gained] } : undefined
}
