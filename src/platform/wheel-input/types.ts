import type { ViewInstance, ViewProps } from 'react-native'

/** Turns a wheel by so many rows; an infinite count means "to the end". */
export type TurnWheel = (rows: number) => void

/** The ways to turn a wheel other than by dragging it. */
export interface WheelInput {
  /** The role of a wheel, and what a screen reader needs to turn it. */
  propsFor(turn: TurnWheel): ViewProps
  /** Follows the keys and the mouse wheel until the answer is called. */
  attach(view: ViewInstance, turn: TurnWheel): () => void
}
