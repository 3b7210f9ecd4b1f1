import type { ViewInstance } from 'react-native'

export interface DragGuard {
  /**
   * Keeps the system from scrolling with, or clicking at the end of, a touch inside `view` that has become a drag.
   * Answers the function that ends this.
   */
  watch(view: ViewInstance, isDragging: () => boolean): () => void
}
