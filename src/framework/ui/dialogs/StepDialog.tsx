import type { Ref } from 'react'

import type { AlertButton } from './AlertButtons'
import { CuteAlert, type DialogHandle } from './CuteAlert'
import { DialogBody, DialogMessage, DialogSpinner } from './DialogBody'

export interface DialogStep {
  title: string
  text: string
  buttons: readonly AlertButton[]
  /** The task is under way. */
  isWaiting?: boolean
}

/** Shows one step of a task after another in the same box. Neither a button nor the back key closes it; its owner does. */
export function StepDialog({ ref, title, text, buttons, isWaiting }: DialogStep & { ref: Ref<DialogHandle> }) {
  return (
    <CuteAlert ref={ref} keepShowing title={title} buttons={buttons}>
      <DialogBody>
        <DialogMessage>{text}</DialogMessage>
        {isWaiting && <DialogSpinner />}
      </DialogBody>
    </CuteAlert>
  )
}
