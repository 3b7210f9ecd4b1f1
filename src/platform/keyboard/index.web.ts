import type { SoftKeyboard } from './types'

let height = 0
const listeners = new Set<() => void>()

/**
 * A phone's browser lays its keyboard over the page, and tells of it only by a smaller visual viewport. That is measured
 * when it changes and not when it is asked for: in the middle of a change, the browser would have to lay out the page.
 */
function measure() {
  const visible = window.visualViewport
  const isZoomed = !visible || visible.scale > 1
  height = isZoomed ? 0 : Math.max(0, Math.floor(window.innerHeight - visible.height - visible.offsetTop))
  for (const listener of listeners) listener()
}

window.visualViewport?.addEventListener('resize', measure)
window.visualViewport?.addEventListener('scroll', measure)

export const softKeyboard = {
  getHeight: () => height,

  forget: () => {},

  subscribe: (onChange) => {
    listeners.add(onChange)
    return () => void listeners.delete(onChange)
  },
} satisfies SoftKeyboard
