import { useEffect, useEffectEvent } from 'react'

import { useService, useSetting } from '@/framework/store/hooks'
import { useConfirmDlg, useDoubleConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { useNotice } from '@/framework/ui/dialogs/useNotice'
import { Prompt } from '@/framework/ui/overlay/Prompt'
import { Trans, useTrans } from '@/texts/AppI18n'

/** Tells her that her account has ended, and asks what becomes of its records on this phone. They may be the last copy. */
export function AccountEndNotice() {
  return useSetting('accountEnd') === 'new' ? <Notice /> : null
}

function Notice() {
  const { t } = useTrans()
  const login = useService('LoginService')
  const reminders = useService('NotifyService')
  const showFailure = useFailureNotice()
  const tell = useNotice()
  const [question, ask] = useConfirmDlg({
    keepShowing: true,
    confirmText: t('app.accountEndKeep'),
    cancelText: t('common.delete'),
  })
  const [warning, warn] = useDoubleConfirmDlg({ confirmText: t('common.delete') })

  // Either answer changes the setting, and so takes this notice away.
  const keep = () => void login.saveSetting('accountEnd', 'told').catch(showFailure)
  const erase = async () => {
    const calendarLeft = await reminders.isCalendarOutOfReach()
    await login.cancelAccount()
    if (calendarLeft) tell('calendar-left', { message: t('notify.closeCalendarNeedPermission') })
  }
  const onErase = () =>
    warn(
      t('app.accountEndEraseTitle'),
      t('app.accountEndEraseMessage'),
      <Trans i18nKey="setting.clearDataConfirmContent2" />,
      () => void login.spinUntilDone(erase()).catch(showFailure),
    )
  const open = useEffectEvent(() => ask(t('app.accountEndTitle'), t('app.accountEndMessage'), keep, onErase))
  useEffect(() => open(), [])

  return (
    <Prompt>
      {question}
      {warning}
    </Prompt>
  )
}
