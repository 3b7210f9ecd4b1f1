import { useRef, useState } from 'react'
import { Keyboard, StyleSheet, TextInput, View } from 'react-native'

import { useService } from '@/framework/store/hooks'
import { DialogError } from '@/framework/ui/dialogs/DialogBody'
import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { getFieldStyle } from '@/framework/ui/text/getFieldStyle'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { BaseStep, type StepProps } from './BaseStep'
import { useIsOnPage } from './useIsOnPage'

const MAX_LENGTH = 8

/** The code that a friend gave her. The server checks it here, before she is asked to sign in; joining comes last. */
export function SearchInviteCode(props: StepProps) {
  const { t } = useTrans()
  const server = useService('ServerService')
  const [typed, setTyped] = useState(props.setting.inviteCode)
  const [error, setError] = useState<TextKey>()
  const [question, confirm] = useConfirmDlg()
  const isOnPage = useIsOnPage()
  const isChecking = useRef(false)
  const code = typed.trim().toUpperCase()

  async function check() {
    if (isChecking.current) return
    if (!code) return setError('setup.inputInviteCode')
    isChecking.current = true
    const fault = await server.searchMemberInvite(code).then(
      (memberKey): TextKey | undefined => (memberKey ? undefined : 'setup.inviteCodeErrorTip'),
      (): TextKey => 'setup.verifyInviteCodeFailed',
    )
    isChecking.current = false
    if (!isOnPage()) return
    if (fault) return setError(fault)

    Keyboard.dismiss()
    const answers = { ...props.setting, inviteCode: typed }
    if (server.isLogin()) return props.onNext(answers)
    props.onUpdateSetting(answers)
    confirm(t('setup.loginConfirmTitle'), t('setup.loginConfirmContent'), () => props.onNext(answers))
  }

  function onChange(text: string) {
    setTyped(text)
    setError(undefined)
  }

  return (
    <BaseStep {...props} onNext={() => void check()}>
      <View style={styles.middle}>
        <View style={styles.field}>
          <VeltoText aria-hidden numberOfLines={1} style={code ? styles.code : styles.hint}>
            {code || t('setup.inputInviteCodeHere')}
          </VeltoText>
          {/* Unseen over the capitals: a field that changed her letters as she types would upset the keyboard. */}
          <TextInput
            autoFocus
            caretHidden
            aria-label={t('setup.inputInviteCodeHere')}
            autoCapitalize="characters"
            autoCorrect={false}
            enterKeyHint="done"
            keyboardType={DeviceUtil.isIOS ? 'ascii-capable' : 'email-address'}
            maxLength={MAX_LENGTH}
            value={typed}
            onChangeText={onChange}
            onSubmitEditing={() => void check()}
            style={styles.input}
          />
        </View>
        <DialogError>{error && t(error)}</DialogError>
      </View>
      {question}
    </BaseStep>
  )
}

const styles = StyleSheet.create({
  middle: { flexGrow: 1, justifyContent: 'center', gap: 8, paddingHorizontal: 16, paddingBottom: 30 },
  field: { justifyContent: 'center', height: 60, borderBottomWidth: 2, borderColor: getColor('Pink-40') },
  code: { ...getFont('Font-20B-Black40'), fontSize: 30, lineHeight: 40, letterSpacing: 4 },
  hint: getFont('Font-16N-Gray30'),
  input: {
    ...StyleSheet.absoluteFill,
    ...getFieldStyle(getFont('Font-20B-Black40')),
    color: 'transparent',
    textAlign: 'center',
  },
})
