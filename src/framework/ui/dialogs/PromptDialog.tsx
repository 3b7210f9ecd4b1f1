import type { ReactNode, Ref } from 'react'
import { StyleSheet, type TextInputProps, View } from 'react-native'

import { getBaseColor } from '@/resources/colors'
import { getBaseFont } from '@/resources/fonts'

import { useTrans } from '../../i18n/FrameworkI18n'
import { getFieldStyle } from '../text/getFieldStyle'
import { TextField } from '../text/TextField'
import { ConfirmFrame, type ConfirmProps } from './ConfirmFrame'
import type { DialogHandle } from './CuteAlert'
import { DialogBody, DialogError } from './DialogBody'
import { useDialog } from './useDialog'

export interface Prompt {
  title?: string
  placeholder?: string
  value?: string
  /** Gets the text as typed, not trimmed. */
  onOK?: (text: string) => void
  onCancel?: () => void
  /** Returns what is wrong with the text, or undefined. */
  preCheck?: (text: string) => string | undefined
}

export type PromptDialogHandle = DialogHandle<[prompt: Prompt]>

export interface PromptDialogProps extends ConfirmProps {
  ref?: Ref<PromptDialogHandle>
  allowEmpty?: boolean
  /** For a field of another kind: several lines, a length limit, a keyboard. */
  inputProps?: TextInputProps
  /** Drawn between the field and the error line. Gets the text as typed so far. */
  renderBelow?: (text: string) => ReactNode
}

interface Held extends Prompt {
  typed?: string
  error?: string
}

export function PromptDialog({ ref, allowEmpty, inputProps, renderBelow, ...props }: PromptDialogProps) {
  const { t } = useTrans()
  const { frame, state, update, hide } = useDialog(ref, {}, (_held, prompt): Held => prompt)
  const text = state.typed ?? state.value ?? ''
  const title = props.title || state.title

  const onOK = () => {
    const error = !allowEmpty && !text.trim() ? t('dlg.cannotEmpty') : state.preCheck?.(text)
    if (error) return update({ error })
    state.onOK?.(text)
    hide()
  }

  const onCancel = () => {
    hide()
    state.onCancel?.()
  }

  return (
    <ConfirmFrame keepShowing {...props} ref={frame} title={title} onOK={onOK} onCancel={onCancel}>
      <DialogBody>
        <View style={styles.field}>
          <TextField
            autoFocus
            aria-label={title || t('dlg.pleaseInput')}
            enterKeyHint="done"
            placeholder={state.placeholder}
            placeholderTextColor={getBaseColor('Gray-40')}
            {...inputProps}
            // An overlay is drawn one render after its owner. With `value`, a phone would show the old text for that
            // moment: the caret would jump, and a half-typed Chinese word would be lost.
            defaultValue={state.value}
            onChangeText={(typed) => update({ typed, error: undefined })}
            style={[styles.input, inputProps?.style]}
          />
          {renderBelow?.(text)}
          <DialogError>{state.error}</DialogError>
        </View>
      </DialogBody>
    </ConfirmFrame>
  )
}

const styles = StyleSheet.create({
  field: { gap: 4, paddingTop: 20 },
  input: {
    ...getFieldStyle(getBaseFont('Font-12B-Black20')),
    minHeight: 32,
    textAlign: 'center',
    borderBottomWidth: 1,
    borderColor: getBaseColor('Gray-20'),
  },
})
