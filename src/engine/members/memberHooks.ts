import type { MemberSetting } from '@/domain/members/MemberSetting'
import type { MemberRecord } from '@/domain/records'
import { useRead } from '@/framework/store/hooks'

// Wherever the key may be left out, the current member is meant.

export function useCurrentMemberKey(): string {
  return useRead((app) => app.MemberService.getCurMemberKey())
}

/** For the current member, nothing only in the moment before her own member is first created. */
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
