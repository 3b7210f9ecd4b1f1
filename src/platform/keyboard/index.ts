/*
 * Follows the system's keyboard events in one shared height and tells the subscribers of each
 * event.
 */
import { Keyboard, Platform } from 'react-native'

import type { SoftKeyboard } from './types'

// Only iOS announces the keyboard before it moves.
const SHOW = Platform.OS === 'ios' ? 'keyboardWillShow' : 'keyboardDidShow'
const HIDE = Platform.OS === 'ios' ? 'keyboardWillHide' : 'keyboardDidHide'

let height = 0
const listeners = new Set<() => void>()

function setHeight(next: number) {
  // The height changes before the listeners run, since they get no argument and must ask
  // `getHeight`.
  height = next
  for (const listener of listeners) listener()
}

Keyboard.addListener(SHOW, ({ endCoordinates }) => setHeight(endCoordinates.height))
Keyboard.addListener(HIDE, () => setHeight(0))

export const softKeyboard = {
  getHeight: () => height,

  forget: () => setHeight(0),

  // The set holds a function once, even if it is subscribed twice. The first unsubscribing then
  // removes it.
  subscribe: (onChange) => {
    listeners.add(onChange)
    return () => void listeners.delete(onChange)
  },
} satisfies SoftKeyboard
