import { Gender } from '@/domain/account/profile'
import type { MemberRecord } from '@/domain/records'
import { useRead } from '@/framework/store/hooks'
import { Avatar, type AvatarProps } from '@/framework/ui/avatar/Avatar'

interface MemberHeadProps extends Pick<AvatarProps, 'size' | 'showName' | 'style'> {
  member: MemberRecord | null | undefined
}

/** The round badge of a member: her owner's picture where there is one, else her initial or a person icon. */
export function MemberHead({ member, ...look }: MemberHeadProps) {
  const person = useRead(({ MemberService: members }) => ({
    name: members.getMemberName(member),
    uri: members.getMemberAvatarUri(member),
    isShared: members.isFromNetwork(member),
  }))
  if (!member) return null
  return <Avatar {...person} {...look} isMale={member.setting?.gender === Gender.Male} />
}
