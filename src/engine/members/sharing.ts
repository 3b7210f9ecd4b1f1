import type { MemberRecord, MemberRelation, NetworkInfo } from '@/domain/records'

import { findRelation, type Sharer } from './rights'

// Each function answers the changed member, or nothing when there is nothing to change.

export function withSharer(member: MemberRecord, relation: MemberRelation): MemberRecord | undefined {
  if (findRelation(member, { userId: relation.userId, memberKey: relation.recordKey })) return undefined
  return { ...member, members: [...member.members, relation] }
}

export function withoutSharer(member: MemberRecord, sharer: Sharer): MemberRecord | undefined {
  const relation = findRelation(member, sharer)
  return relation && { ...member, members: member.members.filter((each) => each !== relation) }
}

export function withWriteRight(member: MemberRecord, sharer: Sharer, writable: boolean): MemberRecord | undefined {
  const relation = findRelation(member, sharer)
  return changeRelations(member, (each) => (each === relation ? { ...each, writable } : each))
}

export function withSharerFace(member: MemberRecord, networkInfo: NetworkInfo): MemberRecord | undefined {
  if (networkInfo.userId <= 0) return undefined
  return changeRelations(member, (each) => (each.userId === networkInfo.userId ? { ...each, networkInfo } : each))
}

/** Completes the relations of earlier versions, which named a sharer only by her own member. */
export function withSharerIds(
  member: MemberRecord,
  getMember: (memberKey: string) => MemberRecord | undefined,
): MemberRecord | undefined {
  return changeRelations(member, (relation) => {
    const sharer = relation.userId ? undefined : getMember(relation.recordKey)
    return sharer ? { ...relation, userId: sharer.ownerId, networkInfo: sharer.networkInfo } : relation
  })
}

function changeRelations(member: MemberRecord, change: (relation: MemberRelation) => MemberRelation) {
  const members = member.members.map(change)
  return members.some((relation, place) => relation !== member.members[place]) ? { ...member, members } : undefined
}
