import { useEffect, useRef } from 'react'
import { StyleSheet, View } from 'react-native'
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated'

import { BaseStyles } from '@/resources/BaseStyles'

import { Badge } from '../badge/Badge'
import { ImageGroup } from '../image/ImageGroup'
import type { TabEntry } from './TabEntry'

const LIFT = -9
const CIRCLE_SCALE = 1.5

interface TabIconProps {
  tab: TabEntry
  selected: boolean
  circleColor: string | undefined
}

/** Rises into a tinted circle when its tab is selected. */
export function TabIcon({ tab, selected, circleColor = '#E4ECFF' }: TabIconProps) {
  const lift = useSharedValue(selected ? LIFT : 0)
  const scale = useSharedValue(selected ? CIRCLE_SCALE : 0)
  const wasSelected = useRef(selected)

  useEffect(() => {
    if (selected === wasSelected.current) return
    wasSelected.current = selected
    lift.set(withTiming(selected ? LIFT : 0, { duration: 200, easing: Easing.ease }))
    if (selected) {
      scale.set(0.5)
      scale.set(withTiming(CIRCLE_SCALE, { duration: 400, easing: Easing.elastic(2) }))
    } else {
      scale.set(withTiming(0, { duration: 200, easing: Easing.elastic(1) }))
    }
  }, [selected, lift, scale])

  const lifted = useAnimatedStyle(() => ({ transform: [{ translateY: lift.get() }] }))
  const scaled = useAnimatedStyle(() => ({ transform: [{ scale: Math.max(0, scale.get()) }] }))

  return (
    <View style={styles.box}>
      <Animated.View style={[styles.circle, { backgroundColor: circleColor }, scaled]} />
      <Animated.View style={lifted}>
        <ImageGroup
          sources={[
            { key: 'unselect', source: tab.icon },
            { key: 'selected', source: tab.iconSelected },
          ]}
          selectKey={selected ? 'selected' : 'unselect'}
          style={styles.icon}
        />
      </Animated.View>
      {tab.showBadge && <Badge number={0} dotStyle={selected ? styles.selectedDot : styles.dot} />}
    </View>
  )
}

const styles = StyleSheet.create({
  box: { ...BaseStyles.flexColumnCenter, width: 24, height: 24 },
  circle: { position: 'absolute', top: -10, left: 0, width: 24, height: 24, borderRadius: 12 },
  icon: { width: 20, height: 20 },
  dot: { right: -3, top: -5 },
  selectedDot: { right: 1, top: -12 },
})
