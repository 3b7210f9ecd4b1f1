/*
 * Places a dialog box over a backdrop and keeps it clear of the screen edges and the keyboard.
 * Layout centres the box; the heights of stage and box are measured, and from them and the
 * keyboard comes a lift that moves the box by a transform. The shared progress value drives the
 * fade and the scale as well as the backdrop.
 */
import { type ReactNode, useEffect, useState, useSyncExternalStore } from 'react'
import { StyleSheet, View } from 'react-native'
import Animated, { type SharedValue, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { softKeyboard } from '@/platform/keyboard'

import { Backdrop } from '../overlay/Backdrop'
import { DISC_OVERHANG } from './AlertHead'

interface AlertStageProps {
  progress: SharedValue<number>
  onTouchOutside?: () => void
  children: ReactNode
}

const GAP = 8

/** Dims the window and holds a box in its middle, or just above the keyboard while that is up. */
export function AlertStage({ progress, onTouchOutside, children }: AlertStageProps) {
  const insets = useSafeAreaInsets()
  const keyboard = useSyncExternalStore(softKeyboard.subscribe, softKeyboard.getHeight)
  const [stageHeight, setStageHeight] = useState(0)
  const [boxHeight, setBoxHeight] = useState(0)

  // The disc stands out above the box and is not part of its measured height, so room for it is
  // kept here.
  const top = insets.top + DISC_OVERHANG + GAP
  const bottom = (keyboard || insets.bottom) + GAP
  const measured = stageHeight > 0 && boxHeight > 0
  // The lift is the space needed below the box less the space that centring leaves there. With a
  // stage of 800, a box of 300 and a keyboard of 300, that is 308 - 250 = 58 upwards. A low box
  // can give a negative lift and moves down towards the keyboard.
  const wantedLift = keyboard > 0 && measured ? bottom - (stageHeight - boxHeight) / 2 : 0
  // Without the keyboard the box stays centred, so the larger margin must count on both sides:
  // with top 88 and bottom 42, a stage of 800 allows 624.
  const maxHeight = stageHeight - top - (keyboard > 0 ? bottom : Math.max(top, bottom))

  const lift = useSharedValue(wantedLift)
  useEffect(() => lift.set(withTiming(wantedLift, { duration: 200 })), [lift, wantedLift])

  const movement = useAnimatedStyle(() => ({
    opacity: progress.get(),
    transform: [{ translateY: -lift.get() }, { scale: 0.94 + 0.06 * progress.get() }],
  }))

  return (
    <View style={styles.stage} onLayout={({ nativeEvent }) => setStageHeight(nativeEvent.layout.height)}>
      <Backdrop progress={progress} onPress={onTouchOutside} />
      <Animated.View
        style={[{ maxHeight: stageHeight > 0 ? maxHeight : '100%' }, movement]}
        onLayout={({ nativeEvent }) => setBoxHeight(nativeEvent.layout.height)}
      >
        {children}
      </Animated.View>
    </View>
  )
}

const styles = StyleSheet.create({
  stage: { flex: 1, alignItems: 'center', justifyContent: 'center' },
})
