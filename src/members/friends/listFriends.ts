import type { MemberRelation, NetworkInfo } from '@/domain/records'
import type { Services } from '@/framework/catalogue'

export interface Friend {
  relation: MemberRelation
  face: Partial<NetworkInfo>
}

/** The accounts that have joined one of her own members, as far as this phone knows who they are. */
export function listFriends(members: Services['MemberService'], memberKey: string): Friend[] {
  const member = members.getMember(memberKey)
  if (!member || members.isFromNetwork(member)) return []
  return member.members.flatMap((relation) => {
    const theirs = members.getMember(relation.recordKey)
    const face = (relation.userId || theirs) && (relation.networkInfo ?? theirs?.networkInfo)
    return face ? { relation, face } : []
  })
}
