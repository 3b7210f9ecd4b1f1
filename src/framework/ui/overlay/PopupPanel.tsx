import type { ReactNode } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler'
import Animated, { type SharedValue, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'

import { getBaseColor } from '@/resources/colors'

import { bottomPadding } from '../layout/bottomPadding'
import { useLayout } from '../layout/useLayout'
import { Backdrop } from './Backdrop'
import { Overlay } from './Overlay'
import { usePresence } from './usePresence'

const EDGES = { bottom: { x: 0, y: 1 }, top: { x: 0, y: -1 }, left: { x: -1, y: 0 }, right: { x: 1, y: 0 } }

interface PopupPanelProps {
  /** The name for screen readers and tests. */
  label: string
  visible?: boolean
  /** She asks to close it: by a tap on the dimmed area, the back key or a swipe. The owner then clears `visible`. */
  onClose?: () => void
  onShow?: () => void
  onDismiss?: () => void
  overlayOpacity?: number
  slideFrom?: keyof typeof EDGES
  /** Of the dimmed layer. */
  style?: StyleProp<ViewStyle>
  modalStyle?: StyleProp<ViewStyle>
  children?: ReactNode
}

const DURATION = 260
/** More than a list needs to start scrolling, so that a swipe on a list in the panel scrolls the list. */
const SWIPE_START = 20
const CLOSING_DISTANCE = 100
const CLOSING_SPEED = 600

/** A sheet at the bottom edge of the dimmed window. */
export function PopupPanel({ visible = false, onShow, onDismiss, ...props }: PopupPanelProps) {
  const { present, progress } = usePresence(visible, { duration: DURATION, onShown: onShow, onHidden: onDismiss })
  const onBackKey = () => {
    props.onClose?.()
    return props.onClose !== undefined
  }
  return present ? (
    <Overlay leaving={!visible} onBackKey={onBackKey}>
      <Sheet {...props} progress={progress} />
    </Overlay>
  ) : null
}

function Sheet({
  progress,
  slideFrom = 'bottom',
  onClose,
  ...props
}: PopupPanelProps & { progress: SharedValue<number> }) {
  const { screenWidth, screenHeight, insets } = useLayout()
  const { x, y } = EDGES[slideFrom]
  const height = useSharedValue(screenHeight)
  const pulled = useSharedValue(0)

  const swipe = usePanGesture({
    enabled: onClose !== undefined,
    activeOffsetX: x ? x * SWIPE_START : undefined,
    activeOffsetY: y ? y * SWIPE_START : undefined,
    onUpdate: ({ translationX, translationY }) => {
      'worklet'
      pulled.set(Math.max(0, translationX * x + translationY * y))
    },
    onDeactivate: ({ velocityX, velocityY, canceled }) => {
      'worklet'
      const isOut = pulled.get() > CLOSING_DISTANCE || velocityX * x + velocityY * y > CLOSING_SPEED
      if (isOut && !canceled && onClose) scheduleOnRN(onClose)
      pulled.set(withTiming(0, { duration: DURATION }))
    },
  })

  const movement = useAnimatedStyle(() => {
    const way = x ? screenWidth : y > 0 ? height.get() : screenHeight
    const away = (1 - progress.get()) * way + pulled.get()
    return { transform: [{ translateX: away * x }, { translateY: away * y }] }
  })

  const maxHeight = screenHeight - insets.top - insets.bottom - 40
  return (
    <View style={styles.stage}>
      <Backdrop progress={progress} opacity={props.overlayOpacity || 0.5} onPress={onClose} style={props.style} />
      <GestureDetector gesture={swipe}>
        <Animated.View
          role="dialog"
          aria-modal
          aria-label={props.label}
          onAccessibilityEscape={onClose}
          onLayout={({ nativeEvent }) => height.set(nativeEvent.layout.height)}
          style={[styles.panel, { maxHeight, paddingBottom: bottomPadding(insets) }, props.modalStyle, movement]}
        >
          {props.children}
        </Animated.View>
      </GestureDetector>
    </View>
  )
}

const styles = StyleSheet.create({
  stage: { flex: 1, justifyContent: 'flex-end' },
  panel: {
    overflow: 'hidden',
    borderTopLeftRadius: 15,
    borderTopRightRadius: 15,
    backgroundColor: getBaseColor('White'),
  },
})
