import type { ReactElement } from 'react'

import type { MemberRecord } from '@/domain/records'
import { describeFailure } from '@/framework/i18n/describeFailure'
import { useService } from '@/framework/store/hooks'
import { useConfirmDlg, useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { type TextKey, useTrans } from '@/texts/AppI18n'

/** Deletes a member of her own or leaves a shared one, after a question, and never the last. */
export function useDeleteMember(
  texts: Record<'question' | 'failureTitle' | 'failure', TextKey>,
): [dialogs: ReactElement, onDelete: (member: MemberRecord) => void] {
  const { t } = useTrans()
  const members = useService('MemberService')
  const [confirmDialog, confirm] = useConfirmDlg()
  const [infoDialog, inform] = useInfoDlg()

  const remove = (member: MemberRecord) =>
    members.deleteMember(member).catch((error: unknown) => {
      // She has left a shared member as soon as this phone knows it. `tellLeaves` tells the server later.
      if (!members.isMemberReadable(member.recordKey)) return
      inform(t(texts.failureTitle), t(texts.failure, { error: describeFailure(error) }))
    })

  function onDelete(member: MemberRecord) {
    if (members.getReadableMembers().length <= 1)
      return inform(t('dlg.kindReminder'), t('member.cannotDeleteLastMember'))
    const question = t(texts.question, { name: members.getMemberName(member, true) })
    confirm(t('setting.deleteConfirm'), question, () => void remove(member))
  }

  const dialogs = (
    <>
      {confirmDialog}
      {infoDialog}
    </>
  )
  return [dialogs, onDelete]
}
