import type { ViewInstance } from 'react-native'

export interface DragGuard {
  /**
   * Keeps the system from scrolling with, or clicking at the end of, a touch inside `view` that has become a drag.
   * Calls `onRelease` just before the gesture ends where the gesture's own speed is that of its last move, however
   * long ago that was. Answers the function that ends this.
   */
  watch(view: ViewInstance, isDragging: () => boolean, onRelease: (hadRested: boolean) => void): () => void
}
