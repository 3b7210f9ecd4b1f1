import { useEffect, useRef } from 'react'
import { StyleSheet } from 'react-native'
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated'

import { MyImage } from '@/framework/ui/image/MyImage'
import { getCommIcon } from '@/resources/pictures/IconRegistry'

import { getTurn } from './ringGeometry'

const SPRING = { duration: 280, dampingRatio: 0.85 }

/** Runs in a lane of that width along the inner disc's edge, and swings to its day the shorter way round. */
export function RingPointer({ degree, lane }: { degree: number; lane: number }) {
  const angle = useSharedValue(degree)
  const target = useRef(degree)

  useEffect(() => {
    target.current += getTurn(target.current, degree)
    angle.set(withSpring(target.current, SPRING))
  }, [degree, angle])

  const size = Math.min(16, lane - 3)
  const turned = useAnimatedStyle(() => ({ transform: [{ rotate: `${angle.get()}deg` }] }))
  return (
    <Animated.View style={[styles.dial, turned]}>
      <MyImage
        source={getCommIcon('triangle-up-light-grayc30')}
        style={{ width: size, height: size, marginTop: lane - size - 3 }}
      />
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  dial: { position: 'absolute', inset: 0, alignItems: 'center', pointerEvents: 'none' },
})
