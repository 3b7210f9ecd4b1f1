import { useNavigation } from '@react-navigation/native'
import type { ReactElement } from 'react'

import { LoginType } from '@/framework/constants'
import { describeFailure } from '@/framework/i18n/describeFailure'
import type { Navigation } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { log } from '@/framework/util/log'
import { Utils } from '@/framework/util/Utils'
import { useTrans } from '@/texts/AppI18n'

import { LoginConfirmDialog } from './LoginConfirmDialog'
import { useKnownAccount } from './useKnownAccount'

/** Gets false when she was signed in already, true after a provider's sign-in, and nothing after one by e-mail. */
export type NextStep = (justSignedIn?: boolean) => void

export type NeedLogin = (
  title: string | undefined,
  message: string | undefined,
  nextStep?: NextStep,
  /** Signs in from the dialog, without leaving the screen. */
  directLogin?: boolean,
  /** She declined, the direct sign-in failed, or her account could not come. Leaving the account screen calls nothing. */
  onFail?: () => void,
) => void

/** The first that the phone offers is taken. */
const DIRECT_TYPES = [LoginType.WeChat, LoginType.Google, LoginType.AppleID]

/** The spinner must be gone before the next step opens a window of the system. */
const NEXT_STEP_DELAY_MS = 100

/**
 * The gate before everything that needs an account. The element must stay mounted while she signs in.
 *
 *     const [gate, needLogin] = useCheckLoginDlg()
 *     needLogin(title, message, () => invite())
 */
export function useCheckLoginDlg(): [gate: ReactElement, needLogin: NeedLogin] {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const login = useService('LoginService')
  const lock = useService('LockService')
  const server = useService('ServerService')
  const [question, ask] = useMountedDialog(LoginConfirmDialog, {})
  const [failureDialog, tellFailure] = useInfoDlg()
  const [notLoaded, whenKnown] = useKnownAccount()

  const signInDirectly = async (nextStep?: NextStep, onFail?: () => void) => {
    // Without any, WeChat's refusal tells her what is missing.
    const loginType = DIRECT_TYPES.find((type) => login.checkSupport(type)) ?? LoginType.WeChat
    const fail = (error: unknown) => {
      onFail?.()
      tellFailure(t('comps.operationFailed'), t('comps.errorMessage', { msg: describeFailure(error, 500) }))
      void server.saveUserAction('LoginError', { loginType, error: Utils.getErrorMsg(error, 1500) })
    }
    await login
      .spinUntilDone(login.loginByType(loginType))
      .then(() => setTimeout(() => nextStep?.(true), NEXT_STEP_DELAY_MS), fail)
  }

  /** A drawer of this screen slides back when the account screen has gone, and would lie over what opens before that. */
  const onReturn = (step: NextStep): NextStep => {
    const isBack = new Promise<void>((resolve) => {
      const stopListening = navigation.addListener('focus', () => {
        stopListening()
        requestAnimationFrame(() => requestAnimationFrame(() => resolve()))
      })
    })
    return (justSignedIn) => {
      // A sign-in by e-mail leaves the account screen open.
      if (justSignedIn) log.guard('the step after signing in', () => isBack.then(() => step(true)))
      else step()
    }
  }

  const needLogin: NeedLogin = (title, message, step, directLogin, onFail) => {
    if (login.isLogin()) return step && whenKnown(() => step(false), onFail)
    // After her sign-in, the account's lock may cover the screen. The next step waits until she has opened it.
    const nextStep: NextStep | undefined =
      step && ((justSignedIn) => whenKnown(() => lock.whenOpen(() => step(justSignedIn)), onFail))
    ask({
      title: title || t('dlg.kindReminder'),
      msg: message || t('comps.avoidDataLossNeedLogin'),
      directLogin,
      onCancel: onFail,
      onOK: () => {
        if (directLogin) void signInDirectly(nextStep, onFail)
        else navigation.navigate('UserInfoIndex', { nextStep: nextStep && onReturn(nextStep) }, { pop: true })
      },
    })
  }

  const gate = (
    <>
      {question}
      {failureDialog}
      {notLoaded}
    </>
  )
  return [gate, needLogin]
}
