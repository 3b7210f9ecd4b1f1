import type { Ref } from 'react'

import { ConfirmFrame, type ConfirmProps } from '../dialogs/ConfirmFrame'
import type { DialogHandle } from '../dialogs/CuteAlert'
import { useDialog } from '../dialogs/useDialog'
import { getNumber, isEmpty, type NumberEntry, type NumberFormat, type PadKey, pressKey } from './numberEntry'
import { NumberPad, type NumberPadLook } from './NumberPad'

type Given = number | string | null | undefined

/** Null only from a dialog with `canEmpty`. */
type OnNumber = (answer: number | null) => void

/** Without a `format`, the dialog keeps the format of its last opening. */
export type NumberDialogHandle = DialogHandle<
  [title: string, value: Given, onOK?: OnNumber, onCancel?: () => void, format?: NumberFormat]
>

export interface NumberDialogProps extends ConfirmProps, NumberPadLook {
  ref?: Ref<NumberDialogHandle>
  canEmpty?: boolean
}

interface Held {
  entry: NumberEntry
  title?: string
  format?: NumberFormat
  onOK?: OnNumber
  onCancel?: () => void
}

const UNOPENED: Held = { entry: { numbers: '', changed: false } }

/** Asks for one number on a keypad of its own. */
export function NumberDialog({ ref, canEmpty, showSign, numberColor, backspaceImage, ...props }: NumberDialogProps) {
  const { frame, state, update, hide } = useDialog(
    ref,
    UNOPENED,
    (held, title, value, onOK, onCancel, format): Held => ({
      entry: { numbers: String(value ?? ''), changed: false },
      format: format ?? held.format,
      title,
      onOK,
      onCancel,
    }),
  )
  const { entry } = state
  const rules = { ...state.format, canEmpty }

  const onKey = (key: PadKey) => update((held) => ({ entry: pressKey(held.entry, key, rules) }))

  const onOK = () => {
    if (!canEmpty && isEmpty(entry)) return update({ entry: { ...entry, error: 'dlg.pleaseInputNumber' } })
    hide()
    state.onOK?.(getNumber(entry, rules))
  }

  const onCancel = () => {
    hide()
    state.onCancel?.()
  }

  return (
    <ConfirmFrame {...props} ref={frame} title={props.title || state.title} onOK={onOK} onCancel={onCancel}>
      <NumberPad {...{ entry, rules, onKey, showSign, numberColor, backspaceImage }} />
    </ConfirmFrame>
  )
}
