import type { WheelInput } from './types'

/** Up is "more", as on every spin button: the drum rolls upwards. */
const KEY_ROWS: Partial<Record<string, number>> = {
  ArrowUp: 1,
  ArrowDown: -1,
  PageUp: 5,
  PageDown: -5,
  Home: -Infinity,
  End: Infinity,
}

/** One notch of a mouse wheel sends more than this at once; with a touchpad, many small events add up to it. */
const PIXELS_PER_ROW = 40

export const wheelInput = {
  propsFor: () => ({ role: 'spinbutton', tabIndex: 0 }),

  attach(view, turn) {
    if (!(view instanceof HTMLElement)) return () => {}
    let gathered = 0

    const onKeyDown = (event: KeyboardEvent) => {
      const rows = KEY_ROWS[event.key]
      if (!rows) return
      event.preventDefault()
      turn(rows)
    }

    const onWheel = (event: WheelEvent) => {
      event.preventDefault()
      if (gathered * event.deltaY < 0) gathered = 0
      gathered += event.deltaY * (event.deltaMode === WheelEvent.DOM_DELTA_PIXEL ? 1 : PIXELS_PER_ROW)
      if (Math.abs(gathered) < PIXELS_PER_ROW) return
      turn(Math.sign(gathered))
      gathered = 0
    }

    const attached = new AbortController()
    view.addEventListener('keydown', onKeyDown, { signal: attached.signal })
    view.addEventListener('wheel', onWheel, { signal: attached.signal, passive: false })
    return () => attached.abort()
  },
} satisfies WheelInput
