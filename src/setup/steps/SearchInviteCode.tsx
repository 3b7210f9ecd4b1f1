import { useRef, useState } from 'react'
import { Keyboard, StyleSheet, View } from 'react-native'

import { useService } from '@/framework/store/hooks'
import { DialogError } from '@/framework/ui/dialogs/DialogBody'
import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { CodeField } from '@/members'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { BaseStep, type StepProps } from './BaseStep'
import { useIsOnPage } from './useIsOnPage'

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
        <CodeField
          value={typed}
          hint={t('setup.inputInviteCodeHere')}
          onChange={onChange}
          onSubmit={() => void check()}
        />
        <DialogError>{error && t(error)}</DialogError>
      </View>
      {question}
    </BaseStep>
  )
}

const styles = StyleSheet.create({
  middle: { flexGrow: 1, justifyContent: 'center', gap: 8, paddingHorizontal: 16, paddingBottom: 30 },
})
