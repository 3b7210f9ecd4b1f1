import { useLayoutEffect, useState, useSyncExternalStore } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { getSignInItems, SignInButtons, type SignInItem } from '@/account'
import { LoginType } from '@/framework/constants'
import { MINUTE_MS } from '@/framework/dates/DateTimeUtil'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useRead } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { useEverySixthTap } from '@/framework/ui/touch/useEverySixthTap'
import { softKeyboard } from '@/platform/keyboard'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { useCountdown } from './useCountdown'
import { useWaysIn } from './useWaysIn'

const WAIT_MS = 10 * MINUTE_MS
/** The others have Latin names, with a space on either side in Chinese. */
const TRANSLATED: readonly LoginType[] = [LoginType.WeChat, LoginType.Email]

/** For a pattern that is forgotten or used up: after a wait, signing in clears it. */
export function Relogin({ navigation, route }: ScreenProps<'PasswordRelogin'>) {
  const { t } = useTrans()
  const { title, msg } = route.params ?? {}
  const items = useRead(({ LoginService: login }) =>
    getSignInItems().filter(({ key }) => (key === LoginType.Email ? login.isOwnedByEmail() : login.checkSupport(key))),
  )
  const [isTyping, setTyping] = useState(false)
  const keyboard = useSyncExternalStore(softKeyboard.subscribe, softKeyboard.getHeight)
  const timeLeft = useCountdown(WAIT_MS)
  const { dialogs, signIn, emailForm, askForUnlock } = useWaysIn()
  const onMessageTap = useEverySixthTap(() => void askForUnlock())

  useLayoutEffect(() => {
    if (msg) navigation.setOptions({ title })
  }, [navigation, title, msg])

  function onSignIn({ key }: SignInItem) {
    if (key !== LoginType.Email) signIn(key)
    else if (isTyping) emailForm.submit()
    else setTyping(true)
  }

  return (
    <ScrollView
      style={[BaseStyles.basePage, { marginBottom: keyboard }]}
      contentContainerStyle={styles.content}
      keyboardShouldPersistTaps="handled"
    >
      <MyImage source={getBaseIcon('lineal-color', 'password-lock')} style={styles.picture} />
      <Touchable activeOpacity={1} onPress={onMessageTap} style={styles.message}>
        <VeltoText style={getFont('Font-16B-Black20')}>{msg ?? t('lock.forgotPasswordDesc')}</VeltoText>
      </Touchable>
      <View style={styles.card}>
        {timeLeft > 0 ? (
          <Wait timeLeft={timeLeft} />
        ) : (
          <>
            {isTyping && <View>{emailForm.fields}</View>}
            <SignInButtons
              items={isTyping ? items.filter(({ key }) => key === LoginType.Email) : items}
              getLabel={({ key, name }) => t(TRANSLATED.includes(key) ? 'login.loginBy' : 'login.loginBy2', { name })}
              onPress={onSignIn}
            />
          </>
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
