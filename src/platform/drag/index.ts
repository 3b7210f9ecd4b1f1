import type { DragGuard } from './types'

/** On a phone an active gesture cancels scrolling and presses by itself. */
export const dragGuard: DragGuard = { watch: () => () => {} }
