import { type ReactElement, useRef } from 'react'

import { useCheckLoginDlg } from '@/account'
import type { MemberRecord } from '@/domain/records'
import { useService } from '@/framework/store/hooks'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { useTrans } from '@/texts/AppI18n'
import { useOperationFailed } from '@/texts/useOperationFailed'

import { ShareInviteCode } from './ShareInviteCode'

/**
 * Inviting a friend to one of her members, by default the current one: the login gate with `loginMessage`, the request
 * for the code, and the card. The element must stay mounted while she signs in.
 */
export function useInvite(
  loginMessage: string,
  loginTitle?: string,
): [element: ReactElement, invite: (member?: MemberRecord) => void] {
  const { t } = useTrans()
  const members = useService('MemberService')
  const server = useService('ServerService')
  const onFailure = useOperationFailed()
  const [gate, needLogin] = useCheckLoginDlg()
  const [card, share] = useMountedDialog(ShareInviteCode, {})
  const isAsking = useRef(false)

  async function showCode(member: MemberRecord) {
    const user = members.bindUser()
    const answer = await server.fetchInviteCode(member.recordKey)
    if (!answer?.inviteCode) throw new Error('no invite code')
    if (user.isCurrent()) share(members.getMemberName(member), answer.inviteCode, answer.validTime)
  }

  function onSignedIn(chosen: MemberRecord | undefined) {
    const member = chosen ? members.findSameMember(chosen) : members.getCurMember()
    if (!member || members.isFromNetwork(member) || isAsking.current) return
    isAsking.current = true
    void showCode(member)
      .catch(onFailure)
      .finally(() => (isAsking.current = false))
  }

  const element = (
    <>
      {gate}
      {card}
    </>
  )
  return [element, (member) => needLogin(loginTitle ?? t('dlg.kindReminder'), loginMessage, () => onSignedIn(member))]
}
