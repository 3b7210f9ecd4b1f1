/*
 * Draws a title, a message and buttons in an alert that its owner shows and hides through the ref.
 */
import type { Ref } from 'react'

import type { AlertButton } from '@/framework/ui/dialogs/AlertButtons'
import { CuteAlert, type DialogHandle } from '@/framework/ui/dialogs/CuteAlert'
import { DialogBody, DialogMessage } from '@/framework/ui/dialogs/DialogBody'

/**
 * Leaves out the ref, which the frame adds to its props; the button list is only read.
 */
export interface OfferContent {
  title: string
  text: string
  buttons: readonly AlertButton[]
}

/** Neither a button nor the back key closes it; its owner does. */
export function OfferFrame({ ref, title, text, buttons }: OfferContent & { ref: Ref<DialogHandle> }) {
  return (
    <CuteAlert ref={ref} keepShowing title={title} buttons={buttons}>
      <DialogBody>
        <DialogMessage>{text}</DialogMessage>
      </DialogBody>
    </CuteAlert>
  )
}
