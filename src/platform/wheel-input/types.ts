import type { ViewInstance, ViewProps } from 'react-native'

/** Turns a wheel by this many rows; an infinite number means "to the end". */
export type TurnWheel = (rows: number) => void

/** The ways to turn a wheel other than by dragging it. */
export interface WheelInput {
  /** The role of a wheel, and what a screen reader needs to turn it. */
  propsFor(turn: TurnWheel): ViewProps
  /** Follows the keys and the mouse wheel until the returned function is called. */
  attach(view: ViewInstance, turn: TurnWheel): () => void
}
