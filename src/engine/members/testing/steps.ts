/** Steps that the application takes within larger commands, each as a command of its own. */
import type { MemberService } from '../MemberService'

export const getOrCreateMe = (members: MemberService) => members.command((change) => members.putMe(change))

export const joinMember = (members: MemberService, memberKey: string) =>
  members.command((change) => members.putJoin(change, memberKey, members.getMe().recordKey))
