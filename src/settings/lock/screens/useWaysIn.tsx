import { useNavigation } from '@react-navigation/native'
import { useRef } from 'react'

import { useEmailForm } from '@/account'
import type { LoginType } from '@/framework/constants'
import { describeFailure } from '@/framework/i18n/describeFailure'
import type { Navigation } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { useConfirmDlg, useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { OverlayOwnerContext, useOverlayLayers } from '@/framework/ui/overlay/OverlayLayers'
import { log } from '@/framework/util/log'
import { t as translate, useTrans } from '@/texts/AppI18n'

import type { LetIn } from '../LockService'

/** The two ways in without the pattern, and the dialogs that tell how they ended. */
export function useWaysIn() {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const lock = useService('LockService')
  const overlays = useOverlayLayers()
  const [infoDialog, inform] = useInfoDlg()
  const [question, ask, closeQuestion] = useConfirmDlg({ cancelText: t('dlg.ignoreSetting'), keepShowing: true })
  const isSigningIn = useRef(false)

  function offerNewPattern({ isOwner }: LetIn) {
    if (!isOwner) overlays.removeNotices()
    const onSet = () => {
      closeQuestion()
      navigation.replace('SetPassword', { onDone: (pattern) => lock.setPassword(pattern) })
    }
    const onIgnore = () => {
      closeQuestion()
      navigation.goBack()
    }
    // The sign-in may have led to an account with another language.
    const outcome = translate(isOwner ? 'lock.loginSuccessToSetPassword' : 'lock.otherAccount')
    // On a slow network she may have gone back to her pattern.
    if (!navigation.isFocused()) return inform(translate('dlg.kindReminder'), outcome)
    const question = isOwner ? outcome : `${outcome}\n\n${translate('lock.setForThisAccount')}`
    ask(translate('dlg.kindReminder'), question, onSet, onIgnore)
  }

  const tellFailure = (error: unknown) =>
    inform(t('lock.loginFailed'), t('lock.loginFailedDesc', { error: describeFailure(error, 100) }))

  async function signIn(relogin: () => Promise<LetIn>) {
    if (isSigningIn.current) return
    isSigningIn.current = true
    await lock.spinUntilDone(relogin()).then(offerNewPattern, tellFailure)
    isSigningIn.current = false
  }
  const emailForm = useEmailForm((email, password) => void signIn(() => lock.reloginByEmail(email, password)))

  async function askForUnlock() {
    const isGranted = await lock.checkForceUnlock().catch((error: unknown) => log.error('no force unlock', error))
    if (isGranted)
      inform(t('lock.unlockSuccess'), t('lock.tempUnlockSuccess'), () => navigation.replace('PasswordSetting'))
  }

  const dialogs = (
    <OverlayOwnerContext value={{ circle: 'signIn' }}>
      {emailForm.notice}
      {infoDialog}
      {question}
    </OverlayOwnerContext>
  )
  return { dialogs, signIn: (type: LoginType) => void signIn(() => lock.relogin(type)), emailForm, askForUnlock }
}
