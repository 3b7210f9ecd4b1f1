import { useImperativeHandle, useState, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'
import Animated, { css } from 'react-native-reanimated'

import { BaseStyles } from '@/resources/BaseStyles'

import { useTrans } from '../../i18n/FrameworkI18n'

const BAR_DELAYS = [0, 100, 200, 300, 400]

export interface LoadingSpinnerHandle {
  show(): void
  hide(): void
}

interface LoadingSpinnerProps {
  /** `show` and `hide` hold until `visible` next changes. */
  ref?: Ref<LoadingSpinnerHandle>
  visible?: boolean
  color?: string
}

/** A wave in the middle of its parent, which should fill the window. What lies below still takes taps. */
export function LoadingSpinner({ ref, visible = false, color = 'rgba(255,92,146,0.8)' }: LoadingSpinnerProps) {
  const { t } = useTrans()
  const [state, setState] = useState({ given: visible, isShown: visible })
  if (state.given !== visible) setState({ given: visible, isShown: visible })

  useImperativeHandle(ref, () => ({
    show: () => setState({ given: visible, isShown: true }),
    hide: () => setState({ given: visible, isShown: false }),
  }))

  if (!state.isShown) return null
  return (
    <View style={[StyleSheet.absoluteFill, styles.layer]}>
      <View accessible role="progressbar" aria-label={t('a11y.loading')} style={styles.wave}>
        {BAR_DELAYS.map((animationDelay) => (
          <Animated.View key={animationDelay} style={[styles.bar, { backgroundColor: color, animationDelay }]} />
        ))}
      </View>
    </View>
  )
}

const low = { transform: [{ scaleY: 0.4 }] }

const styles = css.create({
  layer: { ...BaseStyles.flexColumnCenter, pointerEvents: 'none' },
  wave: { ...BaseStyles.flexRowAdjust, width: 40, height: 40 },
  bar: {
    ...low,
    width: 5,
    height: 40,
    borderRadius: 2.5,
    animationName: css.keyframes({ '0%': low, '20%': { transform: [{ scaleY: 1 }] }, '40%': low, '100%': low }),
    animationDuration: 1200,
    animationIterationCount: 'infinite',
    animationTimingFunction: 'ease-in-out',
  },
})
