import { useState } from 'react'

import { type MemberRecord, MemberType } from '@/domain/records'
import { useLeaveGuard } from '@/framework/navigation/useLeaveGuard'
import { useWriteOnce } from '@/framework/navigation/useWriteOnce'
import { useRead, useService } from '@/framework/store/hooks'
import { useConfirmDlg, useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { useTrans } from '@/texts/AppI18n'

/** The member of the info screen. A stored one is saved with every edit; a new one is held until `save`. */
export function useMemberForm(record: MemberRecord | undefined) {
  const { t } = useTrans()
  const members = useService('MemberService')
  const showFailure = useFailureNotice()
  const [infoDialog, inform] = useInfoDlg()
  const [confirmDialog, confirm] = useConfirmDlg({
    cancelText: t('event.discardChanges'),
    confirmText: t('common.save'),
  })
  const [opened] = useState(() => record ?? members.newMember(MemberType.Local, ''))
  const [draft, setDraft] = useState(opened)
  const { finishWith, getStage } = useWriteOnce()
  const isNew = !opened.id
  const member = useRead((app) => (!isNew && app.MemberService.findSameMember(opened)) || draft)

  function edit(change: (held: MemberRecord) => MemberRecord) {
    if (isNew) setDraft(change)
    else members.updateMember(member.recordKey, change).catch(showFailure)
  }

  function save(leave?: () => void) {
    if (!draft.name.trim()) return inform(t('member.attention'), t('member.nameOrNicknameEmptyTip'))
    finishWith(() => members.saveMember(draft), leave)
  }

  useLeaveGuard({
    holds: () => draft !== opened && getStage() === 'editing',
    ask: (proceed) => confirm(t('member.attention'), t('member.unsavedChangesTip'), () => save(proceed), proceed),
  })

  const dialogs = (
    <>
      {infoDialog}
      {confirmDialog}
    </>
  )
  return { member, isNew, edit, save, dialogs }
}
