import type { ReactElement } from 'react'

import { describeFailure } from '@/framework/i18n/describeFailure'
import { useService } from '@/framework/store/hooks'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { useTrans } from '@/texts/AppI18n'

import { CancelAccountDialog } from './CancelAccountDialog'

/** Deleting the account, from the question to the message that says how it went. */
export function useCancelAccount(): [dialogs: ReactElement, start: () => void] {
  const { t } = useTrans()
  const login = useService('LoginService')
  const reminders = useService('NotifyService')
  const [question, ask] = useMountedDialog(CancelAccountDialog, {})
  const [notice, tell] = useInfoDlg()

  async function cancelAccount() {
    const calendarLeft = await reminders.isCalendarOutOfReach()
    const outcome = await login.cancelAccount()
    const deleted = t(outcome === 'ended' ? 'app.accountEndErased' : 'login.cancelSuccessMsg')
    const message = calendarLeft ? `${deleted}\n\n${t('notify.closeCalendarNeedPermission')}` : deleted
    tell(t('login.cancelSuccess'), message)
  }

  const onConfirmed = () =>
    void login
      .spinUntilDone(cancelAccount())
      .catch((error: unknown) =>
        tell(t('login.cancelFailed'), t('login.cancelFailedMsg', { err: describeFailure(error) })),
      )

  const start = () => {
    if (login.isLogin()) ask(onConfirmed)
    else tell(t('dlg.kindReminder'), t('login.notLoginForCancel'))
  }

  const dialogs = (
    <>
      {question}
      {notice}
    </>
  )
  return [dialogs, start]
}
