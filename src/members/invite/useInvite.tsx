import type { ReactElement } from 'react'

import { useCheckLoginDlg } from '@/account'
import type { MemberRecord } from '@/domain/records'
import type { InviteCodeInfo } from '@/framework/server/wire'
import { useService } from '@/framework/store/hooks'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { Refusal } from '@/framework/util/Refusal'
import { t } from '@/texts/AppI18n'

import { ShareInviteCode } from './ShareInviteCode'

/**
 * Inviting a friend to one of her members: the login gate with `loginMessage`, the request for the code, and the card.
 * The element must stay mounted while she signs in.
 */
export function useInvite(
  loginMessage: string,
  loginTitle?: string,
): [element: ReactElement, invite: (member: MemberRecord) => void] {
  const members = useService('MemberService')
  const server = useService('ServerService')
  const [gate, needLogin] = useCheckLoginDlg()
  const [card, show] = useMountedDialog(ShareInviteCode, {})

  async function fetchCode(chosen: MemberRecord): Promise<InviteCodeInfo> {
    const member = findInAccount(chosen)
    const answer = await server.fetchInviteCode(member.recordKey)
    if (!answer?.inviteCode) throw new Error('no invite code')
    return answer
  }

  /** After a sign-in somebody else can be the current member, and a code would open that member's records. */
  function findInAccount(chosen: MemberRecord): MemberRecord {
    const member = members.findSameMember(chosen)
    if (member && members.isLocalMember(member)) return member
    throw new Refusal(t('member.notInAccount', { name: members.getMemberName(chosen) }))
  }

  const element = (
    <>
      {gate}
      {card}
    </>
  )
  const invite = (chosen: MemberRecord) =>
    needLogin(loginTitle ?? t('dlg.kindReminder'), loginMessage, () => {
      const name = members.getMemberName(members.findSameMember(chosen) ?? chosen)
      show(name, () => fetchCode(chosen))
    })
  return [element, invite]
}
