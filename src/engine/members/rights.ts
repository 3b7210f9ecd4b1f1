import type { MemberRecord, MemberRelation } from '@/domain/records'

/** Names an account as relations do: by its user id, or, in relations of earlier versions, by its own member. */
export interface Sharer {
  userId: number | undefined
  memberKey: string | undefined
}

function names(relation: MemberRelation, { userId, memberKey }: Sharer): boolean {
  return (!!userId && relation.userId === userId) || (!!memberKey && relation.recordKey === memberKey)
}

export function findRelation(member: MemberRecord, sharer: Sharer): MemberRelation | undefined {
  return member.members.find((relation) => names(relation, sharer))
}

export function isSharedWith(member: MemberRecord, sharer: Sharer, write: boolean): boolean {
  return member.members.some((relation) => names(relation, sharer) && (!write || relation.writable))
}
