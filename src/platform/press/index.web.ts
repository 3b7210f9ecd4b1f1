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
  arrowKeyProps: (axis, onStep) => ({
    onKeyDown(event: KeyboardEvent) {
      const [back, forth] = axis === 'x' ? ['ArrowLeft', 'ArrowRight'] : ['ArrowUp', 'ArrowDown']
      if (event.key !== back && event.key !== forth) return
      event.preventDefault()
      onStep(event.key === back ? -1 : 1)
    },
  }),
}
