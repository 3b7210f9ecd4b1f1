import { useNavigation } from '@react-navigation/native'
import { useRef } from 'react'

import { LoginType } from '@/framework/constants'
import { describeFailure } from '@/framework/i18n/describeFailure'
import type { Navigation } from '@/framework/navigation/pages'
import { isUnknownToken } from '@/framework/server/answers'
import { useService } from '@/framework/store/hooks'
import { useConfirmDlg, useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { log } from '@/framework/util/log'
import { Utils } from '@/framework/util/Utils'
import { useTrans } from '@/texts/AppI18n'

import type { SignInItem } from '../signInItems'
import type { NextStep } from '../useCheckLoginDlg'
import { useKnownAccount } from '../useKnownAccount'

/** The server's refusal of a provider that belongs to another account. */
const ALREADY_BOUND = '此登录方式已经存在关联账号'

/** Signing in, binding, unbinding and signing out, each with its question and its failure message. */
export function useLoginActions(nextStep?: NextStep) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const login = useService('LoginService')
  const server = useService('ServerService')
  const [question, confirm] = useConfirmDlg()
  const [notice, tell] = useInfoDlg()
  const [notLoaded, whenKnown] = useKnownAccount()
  const isSigningIn = useRef(false)

  const unlessBusy = (action: () => void) =>
    isSigningIn.current ? tell(t('dlg.kindReminder'), t('login.processing')) : action()

  const goOn = () => {
    // She may have left meanwhile, and going back would then close another screen.
    if (!nextStep || !navigation.isFocused()) return
    navigation.goBack()
    log.guard('the step after signing in', () => nextStep(true))
  }

  const signIn = async (loginType: LoginType) => {
    const fail = (failure: unknown) => {
      // `AccountEndNotice` tells her.
      if (isUnknownToken(failure)) return
      const error = Utils.getErrorMsg(failure, 200)
      const isBound = error.includes(ALREADY_BOUND)
      const errMsg = isBound ? t('login.loginMethodAlreadyBound') : describeFailure(failure, 200)
      tell(t('login.cancelFailed'), t('login.errorMsg', { errMsg }))
      void server.saveUserAction('LoginError', { loginType, error })
    }
    const isBinding = login.isLogin()
    isSigningIn.current = true
    await login.spinUntilDone(login.loginByType(loginType)).then(isBinding ? undefined : () => whenKnown(goOn), fail)
    isSigningIn.current = false
  }

  const tellFailure = (error: unknown) =>
    isUnknownToken(error) || tell(t('login.warmTips'), t('login.errorMsg', { errMsg: describeFailure(error) }))

  const goLogin = ({ key, name }: SignInItem) =>
    unlessBusy(() => {
      // Apple's sheet belongs to the system; the others open another application.
      if (key === LoginType.AppleID) return void signIn(key)
      const message = t('login.loginConfirmMsg', { appName: t('app.appName'), name })
      confirm(t('login.needLogin'), message, () => void signIn(key))
    })

  const unbind = ({ key, name }: SignInItem) =>
    unlessBusy(() => {
      const message = t('login.unbindConfirmMsg', { loginTypeName: key === LoginType.AppleID ? 'Apple ID' : name })
      confirm(
        t('login.unbindConfirm'),
        message,
        () => void login.spinUntilDone(login.logoutByType(key)).catch(tellFailure),
      )
    })

  const logout = () =>
    unlessBusy(() =>
      confirm(
        t('login.logoutConfirm'),
        t('login.logoutConfirmMsg'),
        () => void login.spinUntilDone(login.logout()).catch(tellFailure),
      ),
    )

  const dialogs = (
    <>
      {question}
      {notice}
      {notLoaded}
    </>
  )
  return { dialogs, goLogin, unbind, logout }
}
