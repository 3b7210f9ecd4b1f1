import type { Ref } from 'react'
import { Keyboard, StyleSheet, View } from 'react-native'

import { KnownLang } from '@/framework/constants'
import { CuteAlert, type DialogHandle } from '@/framework/ui/dialogs/CuteAlert'
import { DialogBody } from '@/framework/ui/dialogs/DialogBody'
import { TickLine } from '@/framework/ui/dialogs/TickLine'
import { useDialog } from '@/framework/ui/dialogs/useDialog'
import { Shaking } from '@/framework/ui/shake/Shaking'
import { getFieldStyle } from '@/framework/ui/text/getFieldStyle'
import { TextField } from '@/framework/ui/text/TextField'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getFixedT, Trans, useTrans } from '@/texts/AppI18n'

interface Held {
  onOK?: () => void
  inputStep?: boolean
  accepted?: boolean
  typed?: string
  refusals?: number
  /** The height of the first step. The second step keeps it, so that the box does not change its size. */
  bodyHeight?: number
}

/** She may type it in any of the languages: her keyboard may not have the one that the application shows. */
const isConfirmationMatched = (typed?: string) =>
  Object.values(KnownLang).some((language) => typed === getFixedT(language)('login.cancelAccountConfirmationText'))

/** Asks twice before an account is deleted: for a tick, then for a typed phrase. */
export function CancelAccountDialog({ ref }: { ref?: Ref<DialogHandle<[onOK: () => void]>> }) {
  const { t } = useTrans()
  const { frame, state, update, hide } = useDialog(ref, {}, (_held, onOK): Held => ({ onOK }))
  const { inputStep, accepted = false, refusals = 0 } = state

  const close = () => {
    Keyboard.dismiss()
    hide()
  }

  const onOK = () => {
    if (!frame.current?.isShowing()) return
    if (!(inputStep ? isConfirmationMatched(state.typed) : accepted)) return update({ refusals: refusals + 1 })
    if (!inputStep) return update({ inputStep: true, refusals: 0 })
    close()
    state.onOK?.()
  }

  const buttons = [
    { text: t('dlg.cancel'), default: true, onPress: close },
    { text: t('dlg.confirm'), onPress: onOK },
  ]

  return (
    <CuteAlert ref={frame} keepShowing title={t('login.cancelAccount')} buttons={buttons}>
      <DialogBody>
        {inputStep ? (
          <View key="phrase" style={[styles.phraseStep, { minHeight: state.bodyHeight }]}>
            <TextField
              autoFocus
              autoCorrect={false}
              autoCapitalize="none"
              enterKeyHint="done"
              submitBehavior="submit"
              aria-label={t('login.cancelAccountInputPlaceholder')}
              placeholder={t('login.cancelAccountInputPlaceholder')}
              placeholderTextColor={getColor('Gray-40')}
              onChangeText={(typed) => update({ typed })}
              onSubmitEditing={onOK}
              style={styles.input}
            />
            <Shaking refusals={refusals}>
              <VeltoText style={styles.phrase}>{t('login.cancelAccountConfirmationText')}</VeltoText>
            </Shaking>
          </View>
        ) : (
          <View key="tick" onLayout={({ nativeEvent: { layout } }) => update({ bodyHeight: layout.height })}>
            <Trans i18nKey="login.cancelAccountConfirm" style={styles.message}>
              Do you want to <VeltoText style={styles.warning} />? <VeltoText style={styles.warning} />
            </Trans>
            <TickLine accepted={accepted} refusals={refusals} onAccept={() => update({ accepted: !accepted })}>
              <Trans i18nKey="login.cancelAccountConfirmMsg">
                I agree to <VeltoText style={styles.consequence} />
              </Trans>
            </TickLine>
          </View>
        )}
      </DialogBody>
    </CuteAlert>
  )
}

const styles = StyleSheet.create({
  message: { ...getFont('Font-14N-Gray55'), lineHeight: 22, textAlign: 'left' },
  warning: { ...BaseStyles.fontMedium, color: getColor('Red-50') },
  consequence: { color: getColor('Red-50') },
  phraseStep: { justifyContent: 'center', gap: 14 },
  input: {
    ...getFieldStyle(getFont('Font-12B-Black20')),
    minHeight: 32,
    textAlign: 'center',
    borderBottomWidth: 1,
    borderColor: getColor('Gray-20'),
  },
  phrase: getFont('Font-14B-Red50'),
})
