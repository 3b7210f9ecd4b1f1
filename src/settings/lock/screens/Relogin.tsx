import { useLayoutEffect } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { getSignInItems, SignInButtons } from '@/account'
import { LoginType } from '@/framework/constants'
import { MINUTE_MS } from '@/framework/dates/DateTimeUtil'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useRead } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { useEverySixthTap } from '@/framework/ui/touch/useEverySixthTap'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { useCountdown } from './useCountdown'
import { useWaysIn } from './useWaysIn'

const WAIT_MS = 10 * MINUTE_MS

/** For a pattern that is forgotten or used up: after a wait, signing in clears it. */
export function Relogin({ navigation, route }: ScreenProps<'PasswordRelogin'>) {
  const { t } = useTrans()
  const { title, msg } = route.params ?? {}
  const items = useRead((app) =>
    getSignInItems().filter(({ key }) => key !== LoginType.Email && app.LoginService.checkSupport(key)),
  )
  const timeLeft = useCountdown(WAIT_MS)
  const { dialogs, signIn, askForUnlock } = useWaysIn()
  const onMessageTap = useEverySixthTap(() => void askForUnlock())

  useLayoutEffect(() => {
    if (msg) navigation.setOptions({ title })
  }, [navigation, title, msg])

  return (
    <ScrollView style={BaseStyles.basePage} contentContainerStyle={styles.content}>
      <MyImage source={getBaseIcon('lineal-color', 'password-lock')} style={styles.picture} />
      <Touchable activeOpacity={1} onPress={onMessageTap} style={styles.message}>
        <VeltoText style={getFont('Font-16B-Black20')}>{msg ?? t('lock.forgotPasswordDesc')}</VeltoText>
      </Touchable>
      <View style={styles.card}>
        {timeLeft > 0 ? (
          <Wait timeLeft={timeLeft} />
        ) : (
          <SignInButtons
            items={items}
            getLabel={({ key, name }) => t(key === LoginType.WeChat ? 'login.loginBy' : 'login.loginBy2', { name })}
            onPress={({ key }) => void signIn(key)}
          />
        )}
      </View>
      {dialogs}
    </ScrollView>
  )
}

function Wait({ timeLeft }: { timeLeft: number }) {
  const { t } = useTrans()
  const minutes = Math.floor(timeLeft / MINUTE_MS)
  const seconds = Math.floor((timeLeft % MINUTE_MS) / 1000)
  return (
    <>
      <VeltoText style={getFont('Font-14N-Gray60')}>{t('lock.lockedDesc')}</VeltoText>
      <View accessible role="timer" style={styles.clock}>
        <VeltoText style={styles.number}>{minutes}</VeltoText>
        <VeltoText style={getFont('Font-14N-Gray60')}>{t('date.minute', { count: minutes })}</VeltoText>
        <VeltoText style={styles.number}>{seconds}</VeltoText>
        <VeltoText style={getFont('Font-14N-Gray60')}>{t('date.second', { count: seconds })}</VeltoText>
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  content: { paddingVertical: 40, paddingHorizontal: LayoutConstants.boxMargin },
  picture: { alignSelf: 'center', width: 40, height: 40 },
  message: { paddingTop: 16, paddingBottom: 24, paddingHorizontal: 20 },
  card: { ...BaseStyles.baseBoxWhite, gap: 16, paddingVertical: 28, paddingHorizontal: 24 },
  clock: { flexDirection: 'row', justifyContent: 'center', alignItems: 'baseline', gap: 6 },
  // Room for two digits, so that the words stand still while the numbers run.
  number: { ...getFont('Font-30B-Black40'), minWidth: 42, textAlign: 'right' },
})
