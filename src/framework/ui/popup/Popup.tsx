import type { ReactNode } from 'react'
import { StyleSheet, type ViewStyle } from 'react-native'
import Animated, { useAnimatedStyle, type SharedValue } from 'react-native-reanimated'

import { useTrans } from '../../i18n/FrameworkI18n'
import { Overlay } from '../overlay/Overlay'
import { usePresence } from '../overlay/usePresence'
import { TouchCatcher } from '../touch/TouchCatcher'

/** Offsets from the window's edges. Without `left` and `right` the box is centred. */
export type PopupPosition = Pick<ViewStyle, 'left' | 'top' | 'right' | 'bottom'>

export interface PopupTouches {
  /** Runs instead of closing, for a touch on the box that no control in it takes. */
  onTouchInside?: () => void
  /** Runs instead of closing, for a touch beside the box. */
  onTouchOutside?: () => void
}

interface PopupProps extends PopupTouches {
  visible: boolean
  position: PopupPosition
  label?: string
  onClose: () => void
  /** Runs once it has faded out. */
  onDismiss?: () => void
  children: ReactNode
}

/** A floating box over an undimmed screen. */
export function Popup({ onDismiss, ...props }: PopupProps) {
  const { present, progress } = usePresence(props.visible, { duration: 150, onHidden: onDismiss })
  if (!present) return null
  return (
    <Overlay
      leaving={!props.visible}
      onBackKey={() => {
        props.onClose()
        return true
      }}
    >
      <Layer {...props} progress={progress} />
    </Overlay>
  )
}

function Layer(props: PopupProps & { progress: SharedValue<number> }) {
  const { position, label, onClose, onTouchInside, onTouchOutside, children, progress } = props
  const { t } = useTrans()
  const faded = useAnimatedStyle(() => ({ opacity: progress.get() }))
  return (
    <Animated.View
      role="dialog"
      aria-modal
      aria-label={label ?? t('a11y.menu')}
      onAccessibilityEscape={onClose}
      style={[styles.layer, faded]}
    >
      <TouchCatcher style={StyleSheet.absoluteFill} onPress={onTouchOutside ?? onClose} />
      <TouchCatcher style={[styles.box, position]} onPress={onTouchInside ?? onClose}>
        {children}
      </TouchCatcher>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  layer: { flex: 1, alignItems: 'center' },
  box: { position: 'absolute', borderRadius: 14 },
})
