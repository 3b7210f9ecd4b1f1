/*
 * Asks a question with a message and the usual buttons. The arguments of show become the dialog's
 * state, from which the title, the message and the callbacks go to ConfirmFrame.
 */
import type { ReactNode, Ref } from 'react'

import { type ConfirmActions, ConfirmFrame, type ConfirmProps } from './ConfirmFrame'
import type { DialogHandle } from './CuteAlert'
import { DialogBody, DialogMessage } from './DialogBody'
import { useDialog } from './useDialog'

export type ConfirmDialogHandle = DialogHandle<
  [title: string, msg: ReactNode, onOK?: () => void, onCancel?: () => void, onIgnore?: () => void]
>

export interface ConfirmDialogProps extends ConfirmProps {
  ref?: Ref<ConfirmDialogHandle>
  /** A longer message scrolls within this height. */
  contentHeight?: number
}

interface Question extends ConfirmActions {
  title?: string
  msg?: ReactNode
}

export function ConfirmDialog({ ref, contentHeight, ...props }: ConfirmDialogProps) {
  // Ignores what was held before and sets every field, so a callback left out of this call cannot
  // linger from an earlier question.
  const { frame, state } = useDialog(ref, {}, (_held, title, msg, onOK, onCancel, onIgnore): Question => ({
    title,
    msg,
    onOK,
    onCancel,
    onIgnore,
  }))
  // What remains in actions is the three callbacks; onIgnore among them decides whether the third
  // button appears.
  const { title, msg, ...actions } = state
  return (
    <ConfirmFrame {...props} {...actions} ref={frame} title={props.title || title}>
      <DialogBody height={contentHeight}>
        <DialogMessage>{msg}</DialogMessage>
      </DialogBody>
    </ConfirmFrame>
  )
}
