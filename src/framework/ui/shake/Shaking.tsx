import { type ReactNode, useEffect } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import Animated, { useAnimatedStyle, useSharedValue, withSequence, withTiming } from 'react-native-reanimated'

const OFFSETS = [10, -10, 10, -10, 0]
const STEP_MS = 80

export const SHAKE_MS = OFFSETS.length * STEP_MS

interface ShakingProps {
  /** The view shakes each time this grows. */
  refusals: number
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** Points at what she has left out, by shaking it sideways. */
export function Shaking({ refusals, style, children }: ShakingProps) {
  const offset = useSharedValue(0)
  const shake = useAnimatedStyle(() => ({ transform: [{ translateX: offset.get() }] }))

  useEffect(() => {
    if (refusals > 0) offset.set(withSequence(...OFFSETS.map((to) => withTiming(to, { duration: STEP_MS }))))
  }, [refusals, offset])

  return <Animated.View style={[style, shake]}>{children}</Animated.View>
}
