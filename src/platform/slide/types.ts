import type { ViewInstance } from 'react-native'

export interface Slide {
  /** Puts the sliding screen that holds this view at `x` now. Absent where slides move without the script. */
  place?: (inside: ViewInstance, x: number) => void
}
