import type { SoftKeyboard } from './types'

/** A phone's browser lays its keyboard over the page, and tells of it only by a smaller visual viewport. */
export const softKeyboard = {
  getHeight: () => {
    const visible = window.visualViewport
    if (!visible || visible.scale > 1) return 0
    return Math.max(0, Math.floor(window.innerHeight - visible.height - visible.offsetTop))
  },

  forget: () => {},

  subscribe: (onChange) => {
    const subscribed = new AbortController()
    window.visualViewport?.addEventListener('resize', onChange, { signal: subscribed.signal })
    window.visualViewport?.addEventListener('scroll', onChange, { signal: subscribed.signal })
    return () => subscribed.abort()
  },
} satisfies SoftKeyboard
