import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native'
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated'

import { ownLayer } from '@/platform/visibility'

import { useTrans } from '../../i18n/FrameworkI18n'

interface BackdropProps {
  progress: SharedValue<number>
  opacity?: number
  onPress?: () => void
  style?: StyleProp<ViewStyle>
}

/** Dims all that lies below an overlay. */
export function Backdrop({ progress, opacity = 0.5, onPress, style }: BackdropProps) {
  const { t } = useTrans()
  const dimming = useAnimatedStyle(() => ({ opacity: opacity * progress.get() }))
  return (
    <Animated.View style={[styles.backdrop, style, dimming]}>
      {onPress && <Pressable role="button" aria-label={t('a11y.close')} onPress={onPress} style={styles.fill} />}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  backdrop: { ...ownLayer, position: 'absolute', inset: 0, backgroundColor: '#000' },
  fill: { flex: 1, cursor: 'auto' },
})
