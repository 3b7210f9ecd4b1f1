import { useIsFocused } from '@react-navigation/native'
import { useCardAnimation } from '@react-navigation/stack'
import type { ReactNode } from 'react'
import { Animated, StyleSheet, View, type ViewStyle } from 'react-native'

import { focus } from '@/platform/focus'

/** From this share of its way on, a screen looks as if it stood: less than a fingertip is left. */
const IN_PLACE = 0.97

/**
 * Keeps touches off a screen that is still on its way: between a finger's landing and its lifting, another control
 * would have slid under it. The slide itself moves the cover aside, so a busy script cannot leave it lying.
 * A screen under another is also out of the reach of keys and screen readers.
 */
export function SlideCover({ style, children }: { style?: ViewStyle; children: ReactNode }) {
  const { current, next, layouts } = useCardAnimation()
  const isInFront = useIsFocused()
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
