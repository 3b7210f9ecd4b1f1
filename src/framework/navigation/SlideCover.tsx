import { useIsFocused } from '@react-navigation/native'
import { useCardAnimation } from '@react-navigation/stack'
import { type ReactNode, useDeferredValue } from 'react'
import { Animated, StyleSheet, View, type ViewStyle } from 'react-native'

import { focus } from '@/platform/focus'

/** From 97 % of the slide, the screen takes touches: it has less than a fingertip left to move. */
const IN_PLACE = 0.97

/**
 * Keeps touches off a screen that is still sliding: while her finger is down, another control could slide under it.
 * The slide's own animation moves the cover away, so a busy script cannot keep it in place.
 * A screen under another one is also out of reach for keys and screen readers.
 */
export function SlideCover({ style, children }: { style?: ViewStyle; children: ReactNode }) {
  const { current, next, layouts } = useCardAnimation()
  // For a browser this is much work, which the first frame of the slide can do without.
  const isInFront = useDeferredValue(useIsFocused())
  const translateX = Animated.subtract(current.progress, next?.progress ?? 0).interpolate({
    inputRange: [IN_PLACE, IN_PLACE + 0.001],
    outputRange: [0, -2 * layouts.screen.width],
    extrapolate: 'clamp',
  })
  return (
    <View style={style} {...focus.inertProps(!isInFront)}>
      {children}
      <Animated.View collapsable={false} style={[StyleSheet.absoluteFill, { transform: [{ translateX }] }]} />
    </View>
  )
}
