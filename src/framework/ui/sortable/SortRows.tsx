import { createContext, use, type ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import Animated, { useAnimatedStyle, type SharedValue } from 'react-native-reanimated'

import { BaseStyles } from '@/resources/BaseStyles'

import { shiftOf } from './sortGeometry'
import { SETTLE_MS, type RowDrag } from './useRowDrag'

/** The rows read the drag from here, so that a moving gap redraws only the frames that move and no row's content. */
export const RowDragContext = createContext<RowDrag | undefined>(undefined)

interface RowProps {
  onHeight: (height: number) => void
  children: ReactNode
}

export function Row({ index, onHeight, children }: RowProps & { index: number }) {
  const drag = use(RowDragContext)
  const isLifted = drag?.from === index
  const shift = drag && !isLifted ? shiftOf(drag, index) : 0
  return (
    <Frame shift={shift} isLifted={isLifted} slides={drag !== undefined} onHeight={onHeight}>
      {children}
    </Frame>
  )
}

/** Slides by a transition, not a shared value: after a drop, the new order and the shift of 0 must come together. */
function Frame({
  shift,
  isLifted,
  slides,
  onHeight,
  children,
}: RowProps & { shift: number; isLifted: boolean; slides: boolean }) {
  return (
    <Animated.View
      onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height)}
      style={{
        opacity: isLifted ? 0 : 1,
        transform: [{ translateY: shift }],
        transitionProperty: 'transform',
        transitionDuration: slides ? SETTLE_MS : 0,
      }}
    >
      {children}
    </Animated.View>
  )
}

interface LiftedCopyProps {
  frame: RowDrag['frame']
  travel: SharedValue<number>
  style: StyleProp<ViewStyle>
  children: ReactNode
}

export function LiftedCopy({ frame, travel, style, children }: LiftedCopyProps) {
  const carried = useAnimatedStyle(() => ({ transform: [{ translateY: travel.get() }] }))
  return (
    <Animated.View aria-hidden style={[styles.copy, { left: frame.x, top: frame.y, width: frame.width }, carried]}>
      <View style={[styles.card, style]}>{children}</View>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  copy: { position: 'absolute', opacity: 0.9, pointerEvents: 'none' },
  // The margin takes back the border, so that the row's content does not shift when it is lifted.
  card: { ...BaseStyles.baseBoxWhite, ...BaseStyles.floatingBox, margin: -1 },
})
