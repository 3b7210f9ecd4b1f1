import { useNavigation } from '@react-navigation/native'
import { ScrollView, StyleSheet } from 'react-native'

import type { Navigation } from '@/framework/navigation/pages'
import { useRead } from '@/framework/store/hooks'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { useEverySixthTap } from '@/framework/ui/touch/useEverySixthTap'
import { ScrollPriority } from '@/platform/scroll-priority'
import { BaseStyles } from '@/resources/BaseStyles'
import { useTrans } from '@/texts/AppI18n'

import { pageStyles } from '../../pageStyles'
import type { NextStep } from '../useCheckLoginDlg'
import { useIsLogin } from '../useIsLogin'
import { useWechatTip } from '../useWechatTip'
import { getAccountRows } from './accountRows'
import { MyData } from './MyData'
import { SignedIn } from './SignedIn'
import { SignedOut } from './SignedOut'
import { useLoginActions } from './useLoginActions'

/** The account screen's first tab. Its heading is the hidden way to the sign-in by e-mail. */
export function Login({ nextStep }: { nextStep?: NextStep }) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const isLogin = useIsLogin()
  const rows = useRead(getAccountRows)
  const { dialogs, goLogin, unbind, logout } = useLoginActions(nextStep)
  const wechatTip = useWechatTip({ once: true })

  const goEmailLogin = useEverySixthTap(() => {
    if (!isLogin) navigation.navigate('EmailLogin', { nextStep: () => nextStep?.() })
  })

  return (
    <ScrollPriority>
      <ScrollView style={BaseStyles.basePage} contentContainerStyle={pageStyles.content}>
        <Touchable activeOpacity={isLogin ? 1 : 0.6} onPress={goEmailLogin} style={styles.heading}>
          <VeltoText style={pageStyles.heading}>{t(isLogin ? 'login.loggedIn' : 'login.unlogin')}</VeltoText>
        </Touchable>
        {isLogin ? (
          <>
            <SignedIn rows={rows} onBind={goLogin} onUnbind={unbind} onLogout={logout} />
            <MyData />
          </>
        ) : (
          <SignedOut items={rows} onSignIn={goLogin} />
        )}
        {dialogs}
        {wechatTip}
      </ScrollView>
    </ScrollPriority>
  )
}

const styles = StyleSheet.create({
  heading: { alignSelf: 'flex-start' },
})
