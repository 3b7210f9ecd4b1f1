/*
 * Shows a message with a single button. `show` stores the title, the message and the callback in
 * the state of `useDialog`, and the render turns them into the button and the body.
 */
import type { ReactNode, Ref } from 'react'

import { useTrans } from '../../i18n/FrameworkI18n'
import { CuteAlert, type DialogHandle, type FrameProps } from './CuteAlert'
import { DialogBody, DialogMessage } from './DialogBody'
import { useDialog } from './useDialog'

export type InformationDialogHandle = DialogHandle<[title: string, msg: ReactNode, onOK?: () => void]>

export interface InformationDialogProps extends FrameProps {
  ref?: Ref<InformationDialogHandle>
  btnText?: string
  noEmphasize?: boolean
  /** A longer message scrolls within this height. */
  contentHeight?: number
}

interface Information {
  title?: string
  msg?: ReactNode
  onOK?: () => void
}

export function InformationDialog({ ref, btnText, noEmphasize, contentHeight, ...props }: InformationDialogProps) {
  const { t } = useTrans()
  // A later `show` without `onOK` builds an `Information` whose callback is undefined.
  const { frame, state } = useDialog(ref, {}, (_held, title, msg, onOK): Information => ({ title, msg, onOK }))
  // If the owner passes `buttons`, they replace this one, and the `onOK` given to `show` is then
  // not called from here.
  const buttons = [{ text: btnText || t('dlg.known'), default: !noEmphasize, onPress: state.onOK }]
  return (
    <CuteAlert {...props} ref={frame} title={props.title || state.title} buttons={props.buttons ?? buttons}>
      <DialogBody height={contentHeight}>
        <DialogMessage>{state.msg}</DialogMessage>
      </DialogBody>
    </CuteAlert>
  )
}
