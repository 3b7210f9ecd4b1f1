import type { ReactElement } from 'react'
import type { ViewProps } from 'react-native'
import type { PanGesture } from 'react-native-gesture-handler'

interface TextPriorityProps extends ViewProps {
  /** The drag of the area around. */
  drag: PanGesture | undefined
  /** False while there is no text: a drag over the empty field then moves the area as anywhere else. */
  enabled: boolean
}

/**
 * Stands around a text field that lies within a `DragArea`. A touch that lands on it selects and scrolls its text, and
 * never moves the area around it.
 */
export type TextPriority = (props: TextPriorityProps) => ReactElement
