import type { ViewInstance } from 'react-native'

export interface DragGuard {
  /**
   * Once a touch inside `view` has become a drag, the system neither scrolls with it nor clicks at its end. `onRelease`
   * runs just before the gesture ends, but only in a browser: there the gesture reports the speed of its last move even
   * if the finger has rested since. Returns a function that ends this.
   */
  watch(view: ViewInstance, isDragging: () => boolean, onRelease: (hadRested: boolean) => void): () => void
}
