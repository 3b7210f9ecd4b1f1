/*
 * Builds the cancel, ignore and confirm buttons and leaves the drawing, pressing and closing to
 * CuteAlert. An empty text falls back to the translated one.
 */
import type { ReactNode, Ref } from 'react'

import { useTrans } from '../../i18n/FrameworkI18n'
import { CuteAlert, type DialogHandle, type FrameProps } from './CuteAlert'

export interface ConfirmProps extends FrameProps {
  cancelText?: string
  confirmText?: string
  ignoreText?: string
  emphasizeCancel?: boolean
  /**
   * Takes the emphasis from the confirm button alone; emphasizeCancel still works beside it.
   */
  noEmphasize?: boolean
}

export interface ConfirmActions {
  onOK?: () => void
  onCancel?: () => void
  /** Adds a third button in the middle. */
  onIgnore?: () => void
}

interface ConfirmFrameProps extends ConfirmProps, ConfirmActions {
  ref: Ref<DialogHandle>
  children?: ReactNode
}

/** The frame with the usual buttons: cancel, perhaps ignore, confirm. */
export function ConfirmFrame({
  cancelText,
  confirmText,
  ignoreText,
  emphasizeCancel,
  noEmphasize,
  onOK,
  onCancel,
  onIgnore,
  ...props
}: ConfirmFrameProps) {
  const { t } = useTrans()
  const buttons = [
    { text: cancelText || t('dlg.cancel'), default: emphasizeCancel, onPress: onCancel },
    ...(onIgnore ? [{ text: ignoreText || t('dlg.ignoreAlert'), onPress: onIgnore }] : []),
    { text: confirmText || t('dlg.confirm'), default: !emphasizeCancel && !noEmphasize, onPress: onOK },
  ]
  // An empty array counts as given: the frame then has no buttons, and a touch outside closes it.
  return <CuteAlert {...props} buttons={props.buttons ?? buttons} />
}
