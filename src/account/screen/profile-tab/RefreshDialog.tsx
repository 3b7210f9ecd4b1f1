import type { Ref } from 'react'

import { LoginType } from '@/framework/constants'
import { describeFailure } from '@/framework/i18n/describeFailure'
import { useService } from '@/framework/store/hooks'
import type { DialogHandle } from '@/framework/ui/dialogs/CuteAlert'
import { type DialogStep, StepDialog } from '@/framework/ui/dialogs/StepDialog'
import { useDialog } from '@/framework/ui/dialogs/useDialog'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { Utils } from '@/framework/util/Utils'
import { useTrans } from '@/texts/AppI18n'

interface Held {
  step: 'init' | 'refreshing' | 'success' | 'relogin' | 'error'
  err?: string
}

const open = (): Held => ({ step: 'init' })

/** Fetches her avatar and nickname from WeChat again. If that needs a new sign-in, it offers one. */
export function RefreshDialog({ ref }: { ref?: Ref<DialogHandle> }) {
  const { t } = useTrans()
  const login = useService('LoginService')
  const { frame, state, getLatest, update, hide } = useDialog(ref, open, open)

  const showFailure = useFailureNotice()

  // If she has closed the dialog and opened it again, it is back at its question. The earlier outcome must not change
  // that.
  const finish = (outcome: Held) => {
    if (frame.current?.isShowing() && getLatest().step === 'refreshing') update(outcome)
    else if (outcome.step !== 'success') showFailure(undefined, t('login.refreshFailed', { err: outcome.err }))
  }

  const onStart = () => {
    update({ step: 'refreshing' })
    login.refreshLoginInfo().then(
      () => finish({ step: 'success' }),
      (error: unknown) => {
        const needsLogin = Utils.getErrorMsg(error) === 'relogin'
        finish({ step: needsLogin ? 'relogin' : 'error', err: describeFailure(error) })
      },
    )
  }

  const onRelogin = () => {
    login
      .spinUntilDone(login.loginByType(LoginType.WeChat))
      .catch((error: unknown) => showFailure(error, t('login.errorMsg', { errMsg: describeFailure(error) })))
    hide()
  }

  const cancel = { text: t('dlg.cancel'), onPress: hide }
  const start = [cancel, { text: t('dlg.confirm'), onPress: onStart }]
  const close = [{ text: t('dlg.close'), default: true, onPress: hide }]
  const relogin = [cancel, { text: t('login.goLogin'), default: true, onPress: onRelogin }]

  const steps: Record<Held['step'], DialogStep> = {
    init: { title: t('login.confirmRefreshAvatar'), text: t('login.refreshAvatarConfirm'), buttons: start },
    refreshing: { title: t('login.refreshing'), text: t('login.refreshingMsg'), buttons: close, isWaiting: true },
    success: { title: t('login.refreshSuccess'), text: t('login.refreshSuccessMsg'), buttons: close },
    relogin: { title: t('login.needRelogin'), text: t('login.needRelogin'), buttons: relogin },
    error: { title: t('login.needRelogin'), text: t('login.refreshFailed', { err: state.err }), buttons: relogin },
  }

  return <StepDialog ref={frame} {...steps[state.step]} />
}
