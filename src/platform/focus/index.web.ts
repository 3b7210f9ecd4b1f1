import type { Focus } from './types'

export const focus = {
  inertProps(inert) {
    const props = { inert, pointerEvents: 'box-none' } as const
    return props
  },

  remember() {
    const previous = document.activeElement
    return () => {
      const current = document.activeElement
      const isFree = !current || current === document.body || current.closest('[inert]')
      if (isFree && previous instanceof HTMLElement) previous.focus({ preventScroll: true })
    }
  },

  enter(view) {
    // Just now, the browser would first have to lay out the new view, and then do so again once its effects have run.
    requestAnimationFrame(() => {
      if (!(view instanceof HTMLElement) || view.contains(document.activeElement)) return
      view.tabIndex = -1
      view.style.outline = 'none'
      view.focus({ preventScroll: true })
    })
  },
} satisfies Focus
