import { useEffect } from 'react'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated'

import { BaseStyles } from '@/resources/BaseStyles'
import { getBaseColor } from '@/resources/colors'
import { getBaseFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/FrameworkIcons'

import { DeviceUtil } from '../../util/DeviceUtil'
import { MyImage } from '../image/MyImage'
import { LayoutConstants } from '../layout/LayoutConstants'
import { VeltoText } from '../text/VeltoText'
import { Touchable } from '../touch/Touchable'
import type { TabEntry } from './TabEntry'
import { TabIcon } from './TabIcon'

const BOTTOM_PADDING = DeviceUtil.isIOS ? 15 : 0
const BACKGROUND_HEIGHT = 87
const ROUND_WIDTH = 100
export const TAB_BAR_HEIGHT = LayoutConstants.tabBarHeight + BOTTOM_PADDING

interface TabBarProps {
  tabs: readonly TabEntry[]
  selectedKey: string | undefined
  circleColor: string | undefined
  onSelect: (key: string) => void
}

export function TabBar({ tabs, selectedKey, circleColor, onSelect }: TabBarProps) {
  return (
    <View style={styles.bar}>
      <Background index={tabs.findIndex(({ key }) => key === selectedKey)} count={tabs.length || 4} />
      <View style={styles.mask} />
      <View role="tablist" style={styles.tabs}>
        {tabs.map((tab) => {
          const selected = tab.key === selectedKey
          return (
            <Touchable
              key={tab.key}
              role="tab"
              selected={selected}
              activeOpacity={1}
              style={styles.tab}
              onPress={() => onSelect(tab.key)}
            >
              <TabIcon tab={tab} selected={selected} circleColor={circleColor} />
              <VeltoText
                numberOfLines={1}
                maxFontSizeMultiplier={1.3}
                style={selected ? styles.selectedTitle : styles.title}
              >
                {tab.title}
              </VeltoText>
            </Touchable>
          )
        })}
      </View>
    </View>
  )
}

/** A strip with a hump that slides under the selected tab. It goes on for a window's width on each side of the hump. */
function Background({ index, count }: { index: number; count: number }) {
  const { width } = useWindowDimensions()
  const offset = (width / count) * (Math.max(index, 0) + 0.5) - (width + ROUND_WIDTH / 2 - 1)
  const slide = useSharedValue(offset)
  useEffect(() => slide.set(withTiming(offset, { duration: 400, easing: Easing.elastic(1) })), [slide, offset])
  const sliding = useAnimatedStyle(() => ({ transform: [{ translateX: slide.get() }] }))

  const strip = <MyImage source={getIcon('icon-tab-bar-rect')} resizeMode="stretch" style={[styles.strip, { width }]} />
  return (
    <View style={styles.clip}>
      <Animated.View style={[styles.background, sliding]}>
        {strip}
        <MyImage source={getIcon('icon-tab-bar-round')} resizeMode="stretch" style={styles.round} />
        {strip}
      </Animated.View>
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    insetInline: 0,
    bottom: 0,
    zIndex: 100,
    height: TAB_BAR_HEIGHT,
    paddingTop: 15,
    paddingBottom: BOTTOM_PADDING,
    pointerEvents: 'box-none',
  },
  // Unclipped, the strip would let a browser scroll the whole screen sideways to reveal a control.
  clip: {
    position: 'absolute',
    insetInline: 0,
    bottom: BOTTOM_PADDING,
    height: BACKGROUND_HEIGHT,
    overflow: 'hidden',
    pointerEvents: 'none',
  },
  background: { ...BaseStyles.flexRow, position: 'absolute', left: 0 },
  strip: { height: BACKGROUND_HEIGHT },
  round: { width: ROUND_WIDTH, height: BACKGROUND_HEIGHT, marginHorizontal: -1 },
  mask: {
    position: 'absolute',
    insetInline: 0,
    bottom: 0,
    height: BOTTOM_PADDING + 20,
    backgroundColor: getBaseColor('White'),
  },
  tabs: { ...BaseStyles.flexRow, flex: 1 },
  tab: { ...BaseStyles.flexColumnCenter, flex: 1 },
  // One line height for both, so that the icon does not jump when the title grows.
  title: { ...getBaseFont('Font-10N-Gray30'), lineHeight: 17 },
  selectedTitle: getBaseFont('Font-12B-Black40'),
})
