import { useEffect, useEffectEvent } from 'react'

import { useService, useSetting } from '@/framework/store/hooks'
import { useConfirmDlg, useDoubleConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { Prompt } from '@/framework/ui/overlay/Prompt'
import { Trans, useTrans } from '@/texts/AppI18n'

/** Tells her that her account has ended, and asks what becomes of its records on this phone. They may be the last copy. */
export function AccountEndNotice() {
  return useSetting('accountEnd') === 'new' ? <Notice /> : null
}

function Notice() {
  const { t } = useTrans()
  const login = useService('LoginService')
  const showFailure = useFailureNotice()
  const [question, ask] = useConfirmDlg({
    keepShowing: true,
    confirmText: t('app.accountEndKeep'),
    cancelText: t('common.delete'),
  })
  const [warning, warn] = useDoubleConfirmDlg({ confirmText: t('common.delete') })

  // Either answer changes the setting, and so takes this notice away.
  const keep = () => void login.saveSetting('accountEnd', 'told').catch(showFailure)
  const onErase = () =>
    warn(
      t('app.accountEndEraseTitle'),
      t('app.accountEndEraseMessage'),
      <Trans i18nKey="setting.clearDataConfirmContent2" />,
      () => void login.spinUntilDone(login.cancelAccount()).catch(showFailure),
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
