import type { Drag } from '../touch/DragArea'

const FLING_VELOCITY = 300
const TAB_MARGIN = 20

/** The page on which a swipe comes to rest. It began on page `from` and was let go at `position`. */
export function pageAfterSwipe(from: number, position: number, { offset, velocity }: Drag, count: number): number {
  'worklet'
  let page = Math.round(position)
  // Counted from `from`, so that a second flick turns one more page even while the first is still moving.
  if (Math.abs(velocity) > FLING_VELOCITY) page = offset * velocity > 0 ? from - Math.sign(velocity) : from
  return Math.max(0, from - 1, Math.min(page, from + 1, count - 1))
}

/** The offset to which a strip must scroll to show a tab; undefined when it shows it already. */
export function offsetToReveal(tab: { x: number; width: number }, offset: number, width: number): number | undefined {
  if (tab.x + tab.width > offset + width) return tab.x + tab.width - width + TAB_MARGIN
  return tab.x < offset ? Math.max(0, tab.x - TAB_MARGIN) : undefined
}
