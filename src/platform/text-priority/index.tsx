import { Platform, View } from 'react-native'
import { GestureDetector, useNativeGesture } from 'react-native-gesture-handler'

import type { TextPriority as Type } from './types'

/**
 * The drag waits until this gesture fails. It never does: on a plain view it begins with the touch and ends with it, and
 * the field gets that touch from the system as always.
 */
const Prior: Type = ({ drag, enabled, ...props }) => {
  const gesture = useNativeGesture({ block: drag, enabled, shouldCancelWhenOutside: false, disableReanimated: true })
  return (
    <GestureDetector gesture={gesture}>
      <View collapsable={false} {...props} />
    </GestureDetector>
  )
}

/** On Android the gesture library does not notice what a text field does with a touch. iOS settles it by itself. */
export const TextPriority: Type =
  Platform.OS === 'android' ? Prior : ({ drag: _drag, enabled: _enabled, ...props }) => <View {...props} />
