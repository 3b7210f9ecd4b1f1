import type { Ref } from 'react'

import type { AlertButton } from './AlertButtons'
import { CuteAlert, type DialogHandle } from './CuteAlert'
import { DialogBody, DialogMessage } from './DialogBody'

export interface DialogStep {
  title: string
  text: string
  buttons: readonly AlertButton[]
}

/** Shows one step of a task after another in the same box. Neither a button nor the back key closes it; its owner does. */
export function StepDialog({ ref, title, text, buttons }: DialogStep & { ref: Ref<DialogHandle> }) {
  return (
    <CuteAlert ref={ref} keepShowing title={title} buttons={buttons}>
      <DialogBody>
        <DialogMessage>{text}</DialogMessage>
      </DialogBody>
    </CuteAlert>
  )
}
