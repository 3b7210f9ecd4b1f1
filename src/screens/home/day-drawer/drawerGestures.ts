import type { Drag } from '@/framework/ui/touch/DragArea'

const EXPANDS_ABOVE = 10
const COLLAPSES_BELOW = 20
const TAP_DISTANCE = 5
const FLING_DISTANCE = 25
const FLING_SPEED = 250

export function isTap({ offset }: Drag): boolean {
  'worklet'
  return Math.abs(offset) < TAP_DISTANCE
}

/** Whether the drawer counts as expanded while the finger holds it `lift` above its rest. */
export function isExpandedAt(lift: number, { offset }: Drag, wasExpanded: boolean): boolean {
  'worklet'
  return wasExpanded ? !(lift < COLLAPSES_BELOW && offset > 0) : lift > EXPANDS_ABOVE && offset < 0
}

/** What letting go of the handle means. */
export function readRelease(drag: Drag, expanded: boolean): 'tap' | 'expand' | 'collapse' | 'stay' {
  'worklet'
  if (isTap(drag)) return 'tap'
  const { offset, velocity } = drag
  if (Math.abs(offset) > FLING_DISTANCE && Math.abs(velocity) > FLING_SPEED) return velocity < 0 ? 'expand' : 'collapse'
  return expanded ? 'stay' : 'collapse'
}
