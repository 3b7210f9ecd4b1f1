import { useRef, useSyncExternalStore } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { describeFailure } from '@/framework/i18n/describeFailure'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { log } from '@/framework/util/log'
import { softKeyboard } from '@/platform/keyboard'
import { BaseStyles } from '@/resources/BaseStyles'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { pageStyles } from '../pageStyles'
import { useEmailForm } from './useEmailForm'
import { useKnownAccount } from './useKnownAccount'

export function EmailLogin({ navigation, route }: ScreenProps<'EmailLogin'>) {
  const { t } = useTrans()
  const login = useService('LoginService')
  const keyboard = useSyncExternalStore(softKeyboard.subscribe, softKeyboard.getHeight)
  const isSigningIn = useRef(false)
  const [notice, tell] = useInfoDlg()
  const [notLoaded, whenKnown] = useKnownAccount()

  const goOn = () => {
    // She may have left meanwhile, and going back would then close another screen.
    if (!navigation.isFocused()) return
    navigation.goBack()
    log.guard('the step after signing in', () => route.params?.nextStep?.(true))
  }

  const signIn = (email: string, password: string) => {
    if (isSigningIn.current) return
    isSigningIn.current = true
    void login
      .spinUntilDone(login.loginByEmail(email, password))
      .then(
        () => whenKnown(goOn),
        (error: unknown) => tell(t('login.loginFailed'), describeFailure(error)),
      )
      .finally(() => (isSigningIn.current = false))
  }
  const form = useEmailForm(signIn)

  return (
    <View style={[BaseStyles.basePage, { paddingBottom: keyboard }]}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={pageStyles.content}>
        <View style={styles.disc}>
          <MyImage source={getBaseIcon('third-part', 'gmail')} style={styles.icon} />
        </View>
        {form.fields}
      </ScrollView>
      <BottomBtn onPress={form.submit} />
      {form.notice}
      {notice}
      {notLoaded}
    </View>
  )
}

const styles = StyleSheet.create({
  disc: {
    ...BaseStyles.flexRowCenter,
    ...BaseStyles.baseBoxWhite,
    alignSelf: 'center',
    width: 72,
    height: 72,
    marginTop: 28,
    borderRadius: 36,
  },
  icon: { width: 36, height: 36 },
})
