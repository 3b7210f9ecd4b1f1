import { Platform } from 'react-native'
import { GestureDetector, useNativeGesture } from 'react-native-gesture-handler'

import type { ScrollPriority as Type } from './types'

const SCROLLING = { disallowInterruption: true, shouldCancelWhenOutside: false, disableReanimated: true }

const Prior: Type = ({ children }) => {
  const gesture = useNativeGesture(SCROLLING)
  return <GestureDetector gesture={gesture}>{children}</GestureDetector>
}

/** On Android the gesture library does not notice a scroll view that it does not know. iOS settles it by itself. */
export const ScrollPriority: Type = Platform.OS === 'android' ? Prior : ({ children }) => children
