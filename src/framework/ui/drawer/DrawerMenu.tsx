/*
 * Slides a panel in over the screen from the left or right edge, driven through a ref. `show` and
 * `hide` set `visible`, and `usePresence` supplies `progress`, where 0 puts the panel outside and
 * 1 fully in. The tree stays mounted while `present` holds, even after `hide`. A drag writes the
 * same `progress`, and the swipe, backdrop, back key and accessibility escape all end in the one
 * `hide`.
 */
import { useDeferredValue, useImperativeHandle, useRef, useState, type ReactNode, type Ref } from 'react'
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native'
import Animated, { clamp, useAnimatedStyle, withTiming, type SharedValue } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'

import { ownLayer } from '@/platform/visibility'
import { getBaseColor } from '@/resources/colors'

import { useTrans } from '../../i18n/FrameworkI18n'
import { useLayout } from '../layout/useLayout'
import { Backdrop } from '../overlay/Backdrop'
import { Overlay } from '../overlay/Overlay'
import { usePresence } from '../overlay/usePresence'
import { DragArea, type Drag } from '../touch/DragArea'

const WIDTH_SHARE = 0.78
const WIDEST = 400
const SWIPE_THRESHOLD = 20

export interface DrawerMenuHandle {
  /** Without `component` the children are the content. `onDismiss` runs once the drawer has slid out. */
  show(component?: ReactNode, onDismiss?: () => void): void
  hide(): void
  isVisible(): boolean
}

interface DrawerMenuProps {
  ref: Ref<DrawerMenuHandle>
  /** The drawer's name for screen readers. */
  label?: string
  slideFrom?: 'left' | 'right'
  overlayOpacity?: number
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

/** A side panel. A touch beside it, a swipe towards its edge and the back key close it. */
export function DrawerMenu({ ref, children, ...look }: DrawerMenuProps) {
  const [visible, setVisible] = useState(false)
  // `hide` leaves this alone, because the content and `onDismiss` are still needed while the
  // drawer slides out.
  const [shown, setShown] = useState<{ component?: ReactNode; onDismiss?: () => void }>({})
  // `isVisible` must be right as soon as `show` or `hide` returns, before React renders.
  const isOpen = useRef(false)
  const { present, progress } = usePresence(visible, { duration: 250, onHidden: shown.onDismiss })

  function hide() {
    isOpen.current = false
    setVisible(false)
  }

  useImperativeHandle(ref, () => ({
    show(component, onDismiss) {
      isOpen.current = true
      setVisible(true)
      // Replaces both values, so `show()` without arguments also drops the component and callback
      // of an earlier call.
      setShown({ component, onDismiss })
    },
    hide,
    isVisible: () => isOpen.current,
  }))

  if (!present) return null
  return (
    <Overlay
      leaving={!visible}
      onBackKey={() => {
        hide()
        return true
      }}
    >
      <Panel {...look} progress={progress} onClose={hide}>
        {shown.component ?? children}
      </Panel>
    </Overlay>
  )
}

interface PanelProps extends Omit<DrawerMenuProps, 'ref'> {
  progress: SharedValue<number>
  onClose: () => void
}

/** The empty panel begins to slide at once, and its content is built in the background. */
function Panel({ label, slideFrom = 'left', overlayOpacity, style, children, progress, onClose }: PanelProps) {
  const { t } = useTrans()
  const isBuilt = useDeferredValue(true, false)
  // A window 360 wide gives 281, from 360 × 0.78 = 280.8; one 600 wide gives 400 instead of 468.
  const width = Math.min(WIDEST, Math.round(useLayout().screenWidth * WIDTH_SHARE))
  // Multiplied by this sign, a movement towards the drawer's own edge is positive on either side.
  const outwards = slideFrom === 'left' ? -1 : 1
  const slid = useAnimatedStyle(() => ({ transform: [{ translateX: outwards * width * (1 - progress.get()) }] }))

  const follow = ({ offset }: Drag) => {
    'worklet'
    // For a left drawer 281 wide, an offset of -140 gives 1 - 140 / 281, about 0.5. The clamp
    // keeps the panel from being pulled past its open place.
    progress.set(clamp(1 - (outwards * offset) / width, 0, 1))
  }

  const release = ({ offset, velocity }: Drag) => {
    'worklet'
    // A quick flick back into the screen keeps the drawer open, even beyond the threshold.
    const isPushedBack = outwards * velocity < -200
    // `onClose` sets React state, so the worklet must hand it over to the RN thread.
    if (outwards * offset > SWIPE_THRESHOLD && !isPushedBack) scheduleOnRN(onClose)
    else progress.set(withTiming(1, { duration: 150 }))
  }

  return (
    <DragArea axis="x" claim="move" onDragMove={follow} onDragEnd={release} style={styles.fill}>
      <Backdrop progress={progress} opacity={overlayOpacity} onPress={onClose} />
      <Animated.View
        role="dialog"
        aria-modal
        aria-label={label ?? t('a11y.menu')}
        onAccessibilityEscape={onClose}
        style={[styles.panel, styles[slideFrom], { width }, style, slid]}
      >
        {isBuilt && children}
      </Animated.View>
    </DragArea>
  )
}

const styles = StyleSheet.create({
  fill: { flex: 1, overflow: 'hidden' },
  panel: { ...ownLayer, position: 'absolute', top: 0, bottom: 0, backgroundColor: getBaseColor('White') },
  left: { left: 0 },
  right: { right: 0 },
})
