import { useRef, useState } from 'react'
import { Keyboard, StyleSheet, View } from 'react-native'

import { useService } from '@/framework/store/hooks'
import { DialogError } from '@/framework/ui/dialogs/DialogBody'
import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { LoadingSpinner } from '@/framework/ui/spinner/LoadingSpinner'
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
  // A second tap can come before the first has greyed the button out.
  const isChecking = useRef(false)
  const [isWaiting, setWaiting] = useState(false)
  const code = typed.trim().toUpperCase()

  async function check() {
    if (isChecking.current) return
    if (!code) return setError('setup.inputInviteCode')
    isChecking.current = true
    setWaiting(true)
    const fault = await server.searchMemberInvite(code).then(
      (memberKey): TextKey | undefined => (memberKey ? undefined : 'setup.inviteCodeErrorTip'),
      (): TextKey => 'setup.verifyInviteCodeFailed',
    )
    isChecking.current = false
    setWaiting(false)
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
    <BaseStep {...props} isWaiting={isWaiting} onNext={() => void check()}>
      <View style={styles.middle}>
        <CodeField
          value={typed}
          hint={t('setup.inputInviteCodeHere')}
          onChange={onChange}
          onSubmit={() => void check()}
        />
        <View style={styles.outcome}>
          <DialogError>{error && t(error)}</DialogError>
          <LoadingSpinner visible={isWaiting} />
        </View>
      </View>
      {question}
    </BaseStep>
  )
}

const styles = StyleSheet.create({
  middle: { flexGrow: 1, justifyContent: 'center', gap: 8, paddingHorizontal: 16, paddingBottom: 10 },
  outcome: { minHeight: 40 },
})
