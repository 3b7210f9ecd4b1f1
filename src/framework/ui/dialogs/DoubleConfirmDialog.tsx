/*
 * Asks a question that OK accepts only while a line is ticked. `show` puts the texts and callbacks
 * into the state of `useDialog`, and the tick and the number of refusals are added there by
 * `update`. The frame is told to keep showing, so both handlers here call `hide` themselves.
 */
import type { ReactNode, Ref } from 'react'
import { StyleSheet } from 'react-native'

import { getBaseFont } from '@/resources/fonts'

import { VeltoText } from '../text/VeltoText'
import { type ConfirmActions, ConfirmFrame, type ConfirmProps } from './ConfirmFrame'
import type { DialogHandle } from './CuteAlert'
import { DialogBody } from './DialogBody'
import { TickLine } from './TickLine'
import { useDialog } from './useDialog'

export type DoubleConfirmDialogHandle = DialogHandle<
  [title: string, msg: ReactNode, checkMsg: ReactNode, onOK?: () => void, onCancel?: () => void]
>

export interface DoubleConfirmDialogProps extends ConfirmProps {
  ref?: Ref<DoubleConfirmDialogHandle>
  contentHeight?: number
}

interface Question extends ConfirmActions {
  title?: string
  msg?: ReactNode
  checkMsg?: ReactNode
  accepted?: boolean
  refusals?: number
}

/** For what cannot be undone: it is confirmed only after a tick. */
export function DoubleConfirmDialog({ ref, contentHeight, ...props }: DoubleConfirmDialogProps) {
  const { frame, state, update, hide } = useDialog(
    ref,
    {},
    (_held, title, msg, checkMsg, onOK, onCancel): Question => ({ title, msg, checkMsg, onOK, onCancel }),
  )
  // The question that `show` builds leaves both out, hence the defaults.
  const { accepted = false, refusals = 0 } = state

  const onOK = () => {
    // A new number makes the line shake again: two presses without a tick take it from 0 to 1 to
    // 2.
    if (!accepted) return update({ refusals: refusals + 1 })
    // Runs before `hide`, so if the callback throws, the dialog stays open.
    state.onOK?.()
    hide()
  }

  const onCancel = () => {
    hide()
    state.onCancel?.()
  }

  return (
    <ConfirmFrame
      keepShowing
      emphasizeCancel
      {...props}
      ref={frame}
      title={props.title || state.title}
      {...{ onOK, onCancel }}
    >
      <DialogBody height={contentHeight}>
        <VeltoText style={styles.message}>{state.msg}</VeltoText>
        <TickLine accepted={accepted} refusals={refusals} onAccept={() => update({ accepted: !accepted })}>
          {state.checkMsg}
        </TickLine>
      </DialogBody>
    </ConfirmFrame>
  )
}

const styles = StyleSheet.create({
  message: { ...getBaseFont('Font-14N-Gray60'), lineHeight: 24, textAlign: 'left' },
})
