import type { DragGuard } from './types'

const REST_MS = 80

export const dragGuard: DragGuard = {
  watch(view, isDragging, onRelease) {
    if (!(view instanceof HTMLElement)) return () => {}
    const watching = new AbortController()
    const options = { signal: watching.signal, capture: true, passive: false }
    let hasDragged = false
    let movedAt = 0

    // `touch-action` alone does not do: it ends at the nearest scroll view, and cannot change during a touch.
    view.addEventListener('touchmove', (event) => isDragging() && event.cancelable && event.preventDefault(), options)
    view.addEventListener('pointerdown', () => (hasDragged = false), options)
    view.addEventListener('pointermove', () => (hasDragged ||= isDragging()), options)
    view.addEventListener('pointermove', (event) => (movedAt = event.timeStamp), options)
    view.addEventListener('pointerup', (event) => onRelease(event.timeStamp - movedAt > REST_MS), options)
    view.addEventListener('dragstart', (event) => event.preventDefault(), options)
    // A mouse clicks what it went down on, however far it has dragged that. A click by key has no `detail`.
    view.addEventListener('click', (event) => hasDragged && event.detail > 0 && event.stopPropagation(), options)
    return () => watching.abort()
  },
}
