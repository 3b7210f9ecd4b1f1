import type { DragGuard } from './types'

const REST_MS = 80

export const dragGuard: DragGuard = {
  watch(view, isDragging, onRelease) {
    if (!(view instanceof HTMLElement)) return () => {}
    const watching = new AbortController()
    const options = { signal: watching.signal, capture: true, passive: false }
    let hasDragged = false
    let movedAt = 0

    // `touch-action` is not enough: it ends at the nearest scroll view, and cannot change during a touch.
    view.addEventListener('touchmove', (event) => isDragging() && event.cancelable && event.preventDefault(), options)
    view.addEventListener('pointerdown', () => (hasDragged = false), options)
    view.addEventListener('pointermove', () => (hasDragged ||= isDragging()), options)
    view.addEventListener('pointermove', (event) => (movedAt = event.timeStamp), options)
    view.addEventListener('pointerup', (event) => onRelease(event.timeStamp - movedAt > REST_MS), options)
    view.addEventListener('pointerdown', (event) => leaveToStrip(view, event, isDragging), options)
    view.addEventListener('dragstart', (event) => event.preventDefault(), options)
    // Even after a long drag, a mouse clicks the element it was pressed on. `detail` is 0 for a click by key.
    view.addEventListener('click', (event) => hasDragged && event.detail > 0 && event.stopPropagation(), options)
    return () => watching.abort()
  },
}

/**
 * The browser reports the first moves of a touch before it begins to scroll a strip. One quick move would already start
 * the drag of the view around the strip. So a move that can scroll the strip is not passed on to that view.
 */
function leaveToStrip(view: HTMLElement, down: PointerEvent, isDragging: () => boolean): void {
  const path = down.composedPath()
  const strip = down.pointerType === 'touch' && path.slice(0, path.indexOf(view)).find(scrollsSideways)
  if (!strip) return

  const touch = new AbortController()
  const options = { signal: touch.signal }
  const onMove = (move: PointerEvent) => {
    const [x, y] = [move.clientX - down.clientX, move.clientY - down.clientY]
    const room = x > 0 ? strip.scrollLeft : strip.scrollWidth - strip.clientWidth - strip.scrollLeft
    if (Math.abs(x) > Math.abs(y) && room >= 1 && !isDragging()) move.stopPropagation()
  }
  strip.addEventListener('pointermove', onMove, options)
  for (const end of ['pointerup', 'pointercancel']) strip.addEventListener(end, () => touch.abort(), options)
}

function scrollsSideways(target: EventTarget): target is HTMLElement {
  if (!(target instanceof HTMLElement) || target.scrollWidth <= target.clientWidth) return false
  return /auto|scroll/.test(getComputedStyle(target).overflowX)
}
