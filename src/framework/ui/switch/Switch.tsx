import { useEffect, useRef } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import Animated, {
  useAnimatedStyle,
  useSharedValue,
  withSequence,
  withSpring,
  withTiming,
} from 'react-native-reanimated'

import { Touchable } from '../touch/Touchable'

const INSET = 2
const SPRING = { stiffness: 266, damping: 22, mass: 1 }
const TRACK_COLOR = { false: '#DCE3EC', true: '#38B7BC' }

interface SwitchProps {
  /** What is switched, for screen readers and tests. */
  label: string
  value?: boolean
  disabled?: boolean
  onValueChange?: (wanted: boolean) => void
  /** For this long after a press, further presses are ignored. */
  debounceMs?: number
  trackWidth?: number
  trackHeight?: number
  thumbSize?: number
  trackColor?: { false: string; true: string }
  thumbColor?: string
  activeOpacity?: number
  style?: StyleProp<ViewStyle>
}

/** Reports the wanted value, and moves only when its owner passes that back. */
export function Switch({
  label,
  value = false,
  disabled = false,
  onValueChange,
  debounceMs = 300,
  trackWidth = 32,
  trackHeight = 20,
  thumbSize = 16,
  trackColor = TRACK_COLOR,
  thumbColor = '#FFFFFF',
  activeOpacity = 0.8,
  style,
}: SwitchProps) {
  const end = value ? trackWidth - thumbSize - INSET : INSET
  const position = useSharedValue(end)
  const scale = useSharedValue(1)
  const isDebouncing = useRef(false)

  useEffect(() => {
    position.set(withSpring(end, SPRING))
  }, [position, end])
  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: position.get() }, { scale: scale.get() }] }))

  function handlePress() {
    if (isDebouncing.current) return
    isDebouncing.current = true
    setTimeout(() => (isDebouncing.current = false), debounceMs)
    scale.set(withSequence(withTiming(1.1, { duration: 80 }), withTiming(1, { duration: 80 })))
    onValueChange?.(!value)
  }

  const backgroundColor = value ? trackColor.true : trackColor.false
  const track = { width: trackWidth, height: trackHeight, borderRadius: trackHeight / 2, backgroundColor }
  const thumb = { width: thumbSize, height: thumbSize, borderRadius: thumbSize / 2, backgroundColor: thumbColor }
  return (
    <Touchable
      role="switch"
      label={label}
      checked={value}
      disabled={disabled}
      activeOpacity={activeOpacity}
      hitSlop={12}
      style={[disabled && styles.disabled, style]}
      onPress={handlePress}
    >
      <View style={[styles.track, track]}>
        <Animated.View style={[styles.thumb, thumb, moved]} />
      </View>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  disabled: { opacity: 0.5 },
  track: { justifyContent: 'center' },
  thumb: { boxShadow: '0 1px 2px rgba(0,0,0,0.3)' },
})
