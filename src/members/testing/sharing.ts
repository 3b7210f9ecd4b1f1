import { linkMember, redeemCode } from '@/engine/members/joining'
import type { TestApp } from '@/shell/testing/startTestApp'
import { keyOfMe, syncAll, tick, whileTimePasses } from '@/sync/testing/phones'

export const fetchCode = async (owner: TestApp, memberKey: string) =>
  (await owner.ServerService.fetchInviteCode(memberKey))!.inviteCode

/** Joins as the two dialogs do. Then both phones sync. */
export async function share(owner: TestApp, friend: TestApp, memberKey: string): Promise<void> {
  await whileTimePasses(linkMember(friend, await redeemCode(friend, await fetchCode(owner, memberKey))))
  await syncAll(friend, owner)
}

export function setRight(owner: TestApp, friend: TestApp, memberKey: string, writable: boolean) {
  tick()
  return owner.MemberService.updateMemberWritable(
    memberKey,
    keyOfMe(friend),
    writable,
    friend.MemberService.getUserId(),
  )
}

export function remove(owner: TestApp, friend: TestApp, memberKey: string) {
  tick()
  return owner.MemberService.removeMember(memberKey, keyOfMe(friend), friend.MemberService.getUserId())
}
