import { type Ref, useImperativeHandle } from 'react'

import { useService } from '@/framework/store/hooks'
import { useInvite, useJoin } from '@/members'
import { useTrans } from '@/texts/AppI18n'

export interface MenuSharingHandle {
  invite: () => void
  join: () => void
}

/** Stands beside the drawer, not in it: while she signs in, the drawer's content is unmounted, and this must go on. */
export function MenuSharing({ ref }: { ref: Ref<MenuSharingHandle> }) {
  const { t } = useTrans()
  const [inviteParts, invite] = useInvite(t('home.needLoginInviteMsg'))
  const [joinParts, join] = useJoin(t('home.needLoginReceiveMsg'))
  const members = useService('MemberService')
  useImperativeHandle(ref, () => ({
    // After a sign-out nobody may be stored yet, and the row names her own stand-in.
    invite: () => invite(members.getCurMember() ?? members.getMe()),
    join,
  }))
  return (
    <>
      {inviteParts}
      {joinParts}
    </>
  )
}
