import { type ReactElement, useRef } from 'react'

import { useCheckLoginDlg } from '@/account'
import type { MemberRecord } from '@/domain/records'
import { useService } from '@/framework/store/hooks'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { Refusal } from '@/framework/util/Refusal'
import { useTrans } from '@/texts/AppI18n'
import { useOperationFailed } from '@/texts/useOperationFailed'

import { ShareInviteCode } from './ShareInviteCode'

/**
 * Inviting a friend to one of her members: the login gate with `loginMessage`, the request for the code, and the card.
 * The element must stay mounted while she signs in.
 */
export function useInvite(
  loginMessage: string,
  loginTitle?: string,
): [element: ReactElement, invite: (member: MemberRecord) => void] {
  const { t } = useTrans()
  const members = useService('MemberService')
  const server = useService('ServerService')
  const sync = useService('SyncService')
  const onFailure = useOperationFailed()
  const [gate, needLogin] = useCheckLoginDlg()
  const [card, share] = useMountedDialog(ShareInviteCode, {})
  const isAsking = useRef(false)

  async function showCode(chosen: MemberRecord) {
    const user = members.bindUser()
    const member = await findInAccount(chosen)
    const answer = await server.fetchInviteCode(member.recordKey)
    if (!answer?.inviteCode) throw new Error('no invite code')
    if (user.isCurrent()) share(members.getMemberName(member), answer.inviteCode, answer.validTime)
  }

  /** After a sign-in somebody else can be the current member, and a code would open that member's records. */
  async function findInAccount(chosen: MemberRecord): Promise<MemberRecord> {
    // A large account is still arriving when the sign-in ends.
    if (!members.findSameMember(chosen)) await sync.untilSynced({ pullOnly: true })
    const member = members.findSameMember(chosen)
    if (member && members.isLocalMember(member)) return member
    throw new Refusal(t('member.notInAccount', { name: members.getMemberName(chosen) }))
  }

  function onSignedIn(member: MemberRecord) {
    if (isAsking.current) return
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
