import type { ViewInstance } from 'react-native'

export interface Slide {
  /** Moves the sliding screen that holds this view to `x` at once. Absent where slides move without the script. */
  place?: (inside: ViewInstance, x: number) => void
}
