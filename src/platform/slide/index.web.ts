import type { Slide } from './types'

/** A browser's slide is drawn by React at every step, and would stand still while React builds in the background. */
export const slide: Slide = {
  place(inside, x) {
    if (!(inside instanceof HTMLElement)) return
    const card = inside.closest<HTMLElement>('[style*="translateX"]')
    if (card) card.style.transform = `translateX(${x}px) translateX(0px)`
  },
}
