import { useState } from 'react'

import type { MemberSetting } from '@/domain/members/MemberSetting'
import type { MemberRecord } from '@/domain/records'
import { useRead } from '@/framework/store/hooks'

// Wherever the key may be left out, the current member is meant.

export function useCurrentMemberKey(): string {
  return useRead((app) => app.MemberService.getCurMemberKey())
}

/** The member that an editor was opened for. It stays hers when another phone makes somebody else current. */
export function useEditedMemberKey(memberKey?: string): string {
  const currentKey = useCurrentMemberKey()
  const [openedFor] = useState(memberKey || currentKey)
  return useRead(({ MemberService: members }) => {
    // A member's key disappears only when "me" takes the key of the account's own member.
    const me = members.getMe()
    return members.getMember(openedFor) || !me.id ? openedFor : me.recordKey
  })
}

/** Always answers the current member, except in the moment before her own member is first created. */
export function useMember(memberKey?: string): MemberRecord | undefined {
  return useRead(({ MemberService: members }) => members.getMember(memberKey || members.getCurMemberKey()))
}

/** The members she may read, in list order. */
export function useMembers(): MemberRecord[] {
  return useRead((app) => app.MemberService.getReadableMembers())
}

export function useMemberSetting(memberKey?: string): Readonly<MemberSetting> {
  return useRead((app) => app.MemberService.getMemberSetting(memberKey))
}

export function useMemberName(member: MemberRecord | undefined, withOwner = false): string {
  return useRead((app) => app.MemberService.getMemberName(member, withOwner))
}

export function useIsMemberWritable(memberKey?: string): boolean {
  return useRead(({ MemberService: members }) =>
    members.isMemberAuthed(members.getMember(memberKey || members.getCurMemberKey()), true),
  )
}
