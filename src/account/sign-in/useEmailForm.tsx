import { type ReactElement, type Ref, useRef, useState } from 'react'
import { Keyboard, StyleSheet, type TextInputInstance, type TextInputProps } from 'react-native'

import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { getFieldStyle } from '@/framework/ui/text/getFieldStyle'
import { TextField } from '@/framework/ui/text/TextField'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { pageStyles } from '../pageStyles'

/** The two fields of a sign-in by e-mail. `submit` says which of them is still empty, or else hands both over. */
export function useEmailForm(onComplete: (email: string, password: string) => void): {
  fields: ReactElement
  notice: ReactElement
  submit: () => void
} {
  const { t } = useTrans()
  const passwordField = useRef<TextInputInstance>(null)
  const [email, setEmail] = useState('')
  const [password, setPassword] = useState('')
  const [notice, tell] = useInfoDlg()

  const submit = () => {
    if (!email.trim()) return tell(t('dlg.kindReminder'), t('login.pleaseInputEmail'))
    if (!password.trim()) return tell(t('dlg.kindReminder'), t('login.pleaseInputPassword'))
    Keyboard.dismiss()
    onComplete(email.trim(), password)
  }

  const fields = (
    <>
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
    </>
  )
  return { fields, notice, submit }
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
  input: {
    ...getFieldStyle(getFont('Font-14N-Black20')),
    ...BaseStyles.baseBoxWhite,
    height: 52,
    paddingHorizontal: 20,
  },
})
