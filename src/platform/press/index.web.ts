import type { KeyboardEvent } from 'react'

import type { Press } from './types'

export const press: Press = {
  hasHitSlop: false,
  propsFor: (role, activate) => ({
    // Otherwise the feedback waits 50 ms.
    delayPressIn: 0,
    // The space bar presses only buttons by itself; switches, tabs and choices are expected to follow it too.
    onKeyDown(event: KeyboardEvent) {
      if (role === 'button' || event.key !== ' ' || event.repeat || event.target !== event.currentTarget) return
      event.preventDefault()
      activate()
    },
  }),
}
