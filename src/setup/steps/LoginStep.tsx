import { useRef } from 'react'
import { StyleSheet, View } from 'react-native'

import { getSignInItems, SignInButtons, type SignInItem, useAgreement, useKnownAccount, useWechatTip } from '@/account'
import { RecordMode } from '@/domain/members/RecordMode'
import { LoginType } from '@/framework/constants'
import { describeFailure } from '@/framework/i18n/describeFailure'
import { useRead, useService } from '@/framework/store/hooks'
import { useConfirmDlg, useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useTrans } from '@/texts/AppI18n'

import { BaseStep, type StepProps } from './BaseStep'
import { useIsOnPage } from './useIsOnPage'

/** The sign-in before joining a friend or restoring. It moves on only when she is signed in. */
export function LoginStep(props: StepProps) {
  const { t } = useTrans()
  const login = useService('LoginService')
  const items = useRead((app) =>
    getSignInItems().filter(({ key }) => key !== LoginType.Email && app.LoginService.checkSupport(key)),
  )
  const [agreement, whenAgreed] = useAgreement(t('dlg.warmTips'), styles.agreement)
  const [question, confirm] = useConfirmDlg()
  const [notice, tell] = useInfoDlg()
  const [notLoaded, whenKnown] = useKnownAccount()
  const wechatTip = useWechatTip({ once: false })
  const isOnPage = useIsOnPage()
  const isSigningIn = useRef(false)

  function onNext() {
    if (isSigningIn.current || !isOnPage()) return
    if (login.isLogin()) return whenKnown(() => isOnPage() && props.onNext())
    const purpose = t(props.setting.mode === RecordMode.Friend ? 'setup.acceptInvitation' : 'setup.recoverDataAction')
    tell(t('setup.warmTip'), t('setup.needLoginFirst', { purpose }))
  }

  async function signIn(type: LoginType) {
    if (isSigningIn.current) return
    isSigningIn.current = true
    const failure = await login.spinUntilDone(login.loginByType(type)).then(
      () => undefined,
      (error: unknown) => ({ errMsg: describeFailure(error) }),
    )
    isSigningIn.current = false
    if (failure) tell(t('setup.warmTip'), t('login.errorMsg', failure))
    else onNext()
  }

  function goLogin({ key, name }: SignInItem) {
    if (isSigningIn.current || login.isLogin()) return onNext()
    whenAgreed(() => {
      // Apple's sheet belongs to the system; the others open another application.
      if (key === LoginType.AppleID) return void signIn(key)
      const message = t('setup.loginConfirmOpen', { appName: t('app.appName'), name })
      confirm(t('login.loginConfirm'), message, () => void signIn(key))
    })
  }

  return (
    <BaseStep {...props} onNext={onNext}>
      <View style={styles.middle}>
        <SignInButtons
          withTip
          items={items}
          getLabel={({ name }) => t('setup.loginByXxx', { name })}
          onPress={goLogin}
        />
        {items.length > 0 && agreement}
      </View>
      {question}
      {notice}
      {notLoaded}
      {wechatTip}
    </BaseStep>
  )
}

const styles = StyleSheet.create({
  middle: { flexGrow: 1, justifyContent: 'center', paddingHorizontal: 8, paddingBottom: 30 },
  agreement: { justifyContent: 'center', marginTop: 16 },
})
