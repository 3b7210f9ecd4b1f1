import type { ReactElement } from 'react'

import { describeFailure } from '@/framework/i18n/describeFailure'
import { useService } from '@/framework/store/hooks'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { useNotice } from '@/framework/ui/dialogs/useNotice'
import { t } from '@/texts/AppI18n'

import { CancelAccountDialog } from './CancelAccountDialog'

/**
 * Deleting the account, from the question to the message that says how it went. That is in the language which then
 * counts: her choice goes with the account.
 */
export function useCancelAccount(): [question: ReactElement, start: () => void] {
  const login = useService('LoginService')
  const reminders = useService('NotifyService')
  const [question, ask] = useMountedDialog(CancelAccountDialog, {})
  const notify = useNotice()
  // She may have left this screen and asked again from another. Both calls end at once, and she is told once.
  const tell = (title: string, message: string) => notify('cancel-account', { title, message })

  async function cancelAccount() {
    const calendarLeft = await reminders.isCalendarOutOfReach()
    const outcome = await login.cancelAccount()
    const deleted = t(outcome === 'ended' ? 'app.accountEndErased' : 'login.cancelSuccessMsg')
    const message = calendarLeft ? `${deleted}\n\n${t('notify.closeCalendarNeedPermission')}` : deleted
    tell(t('login.cancelSuccess'), message)
  }

  async function onFailed(error: unknown) {
    if (await login.hasEndedAllTheSame()) return
    tell(t('login.cancelFailed'), t('login.cancelFailedMsg', { err: describeFailure(error) }))
  }

  const start = () => {
    if (login.isLogin()) ask(() => void login.spinUntilDone(cancelAccount().catch(onFailed)))
    else tell(t('dlg.kindReminder'), t('login.notLoginForCancel'))
  }

  return [question, start]
}
