/** Which of two versions of a record a phone keeps. As a rule it is the pulled one; here stand the exceptions. */
import type { MemberRecord } from '@/domain/records'
import { findRelation } from '@/engine/members/rights'
import type { BaseRecord } from '@/framework/catalogue'

import { getMemberKey, isDeleted, isMember, isOwnStream, isSetting } from './streamKeys'
import type { SyncRecord } from './syncRecords'

export interface PullSituation {
  userId: number
  streamKey: string
  /** The stream's full send is not queued yet, so the queue does not tell what she has changed here. */
  isFirstPass: boolean
  /** The times of her settings and members are those of her edits, and not merely those of a sign-in. */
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

  // A record changes its member only when "me" changes her key: never back, and never by a friend's doing.
  return isOwnStream(streamKey, userId) && pulled.record.updateTime > local.updateTime ? pulled.record : undefined
}

/** A member travels on several streams, which phones pull in any order: all of them must end with the same copy. */
function resolveMember(pulled: MemberRecord, local: MemberRecord, situation: PullSituation): MemberRecord | undefined {
  // A deletion counts on whichever stream it comes, and for good. Of two, the later one.
  if (isDeleted(local)) return isDeleted(pulled) && pulled.updateTime >= local.updateTime ? pulled : undefined
  if (isDeleted(pulled)) return pulled

  const { streamKey, userId, isFirstPass, trustsOwnTimes, hasBeenPulled } = situation
  if (streamKey !== local.recordKey && (local.ownerId === userId || hasBeenPulled(local.recordKey))) return undefined
  if (!isFirstPass || !trustsOwnTimes || local.updateTime <= pulled.updateTime) return pulled

  // Who may see another account's member is never for this phone to say.
  if (local.ownerId !== userId) return { ...local, members: pulled.members ?? [] }
  const gained = (pulled.members ?? []).filter(
    (relation) => !findRelation(local, { userId: relation.userId, memberKey: relation.recordKey }),
  )
  return gained.length ? { ...local, members: [...local.members, ...gained] } : undefined
}
