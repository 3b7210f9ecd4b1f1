import { type Ref, useRef, useState, useSyncExternalStore } from 'react'
import { Keyboard, ScrollView, StyleSheet, type TextInputInstance, type TextInputProps, View } from 'react-native'

import { describeFailure } from '@/framework/i18n/describeFailure'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { LoadingSpinner } from '@/framework/ui/spinner/LoadingSpinner'
import { getFieldStyle } from '@/framework/ui/text/getFieldStyle'
import { TextField } from '@/framework/ui/text/TextField'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { log } from '@/framework/util/log'
import { softKeyboard } from '@/platform/keyboard'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { pageStyles } from '../pageStyles'

export function EmailLogin({ navigation, route }: ScreenProps<'EmailLogin'>) {
  const { t } = useTrans()
  const login = useService('LoginService')
  const keyboard = useSyncExternalStore(softKeyboard.subscribe, softKeyboard.getHeight)
  const passwordField = useRef<TextInputInstance>(null)
  const [email, setEmail] = useState('')
  const [password, setPassword] = useState('')
  const [loading, setLoading] = useState(false)
  const [notice, tell] = useInfoDlg()

  const goOn = () => {
    // She may have left meanwhile, and going back would then close another screen.
    if (!navigation.isFocused()) return
    navigation.goBack()
    log.guard('the step after signing in', () => route.params?.nextStep?.(true))
  }

  const submit = () => {
    if (loading) return
    if (!email.trim()) return tell(t('dlg.kindReminder'), t('login.pleaseInputEmail'))
    if (!password.trim()) return tell(t('dlg.kindReminder'), t('login.pleaseInputPassword'))
    Keyboard.dismiss()
    setLoading(true)
    void login
      .loginByEmail(email.trim(), password)
      .then(goOn, (error: unknown) => tell(t('login.loginFailed'), describeFailure(error)))
      .finally(() => setLoading(false))
  }

  return (
    <View style={[BaseStyles.basePage, { paddingBottom: keyboard }]}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={pageStyles.content}>
        <View style={styles.disc}>
          <MyImage source={getBaseIcon('third-part', 'gmail')} style={styles.icon} />
        </View>
        <Field
          label={t('login.emailAddress')}
          placeholder={t('login.pleaseInputEmail')}
          inputMode="email"
          autoComplete="email"
          enterKeyHint="next"
          submitBehavior="submit"
          onChangeText={setEmail}
          onSubmitEditing={() => passwordField.current?.focus()}
        />
        <Field
          ref={passwordField}
          label={t('login.password')}
          placeholder={t('login.pleaseInputPassword')}
          secureTextEntry
          autoComplete="current-password"
          enterKeyHint="done"
          onChangeText={setPassword}
          onSubmitEditing={submit}
        />
      </ScrollView>
      <BottomBtn onPress={submit} />
      <LoadingSpinner visible={loading} />
      {notice}
    </View>
  )
}

function Field({ label, ...props }: TextInputProps & { ref?: Ref<TextInputInstance>; label: string }) {
  return (
    <>
      <VeltoText style={pageStyles.heading}>{label}</VeltoText>
      <TextField
        {...props}
        aria-label={label}
        autoCapitalize="none"
        autoCorrect={false}
        placeholderTextColor={getColor('Gray-40')}
        style={styles.input}
      />
    </>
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
  input: {
    ...getFieldStyle(getFont('Font-14N-Black20')),
    ...BaseStyles.baseBoxWhite,
    height: 52,
    paddingHorizontal: 20,
  },
})
