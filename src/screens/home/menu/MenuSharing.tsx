import { type Ref, useImperativeHandle } from 'react'

import { useInvite, useJoin } from '@/members'
import { useTrans } from '@/texts/AppI18n'

export interface MenuSharingHandle {
  invite: () => void
  join: () => void
}

/** Stands beside the drawer, whose content is unmounted while she signs in: the step after that must find somebody. */
export function MenuSharing({ ref }: { ref: Ref<MenuSharingHandle> }) {
  const { t } = useTrans()
  const [inviteParts, invite] = useInvite(t('home.needLoginInviteMsg'))
  const [joinParts, join] = useJoin(t('home.needLoginReceiveMsg'))
  useImperativeHandle(ref, () => ({ invite, join }))
  return (
    <>
      {inviteParts}
      {joinParts}
    </>
  )
}
