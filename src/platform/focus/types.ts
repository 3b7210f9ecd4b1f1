import type { ViewInstance, ViewProps } from 'react-native'

export interface Focus {
  /** Properties that put a view and all in it out of reach of finger, keyboard and screen reader. */
  inertProps(inert: boolean): ViewProps
  /** Notes what has the focus now. The returned function gives it back, unless something else has taken it since. */
  remember(): () => void
  /** Moves the focus into a view that has just appeared, unless a field in it has taken it already. */
  enter(view: ViewInstance): void
}
