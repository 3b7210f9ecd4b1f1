import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import Animated, { useAnimatedStyle } from 'react-native-reanimated'

import { MyImage } from '@/framework/ui/image/MyImage'
import { useBackKey } from '@/framework/ui/overlay/useBackKey'
import { TAB_BAR_HEIGHT } from '@/framework/ui/tab-bar/TabBar'
import { DragArea } from '@/framework/ui/touch/DragArea'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { TouchCatcher } from '@/framework/ui/touch/TouchCatcher'
import { ownLayer } from '@/platform/visibility'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { bottomDrawerIcons } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import type { DrawerMotion } from './useDrawerMotion'

/** From the top of the drawer, where its handle begins, to the top of its sheet. */
export const SHEET_TOP = 20
const STRIP_HEIGHT = 35
const HANDLE_WIDTH = 80
/** The top of the tab bar is clear but for its hump, so the content shows through there. */
export const TAB_BAR_CLEARING = 15

interface DrawerFrameProps {
  /** At rest, from the bottom edge of the screen. */
  height: number
  motion: DrawerMotion
  children: ReactNode
}

/** The sheet with its handle, and the dimming behind it. It lies over the whole tab and under the tab bar. */
export function DrawerFrame({ height, motion, children }: DrawerFrameProps) {
  const { t } = useTrans()
  const { lift, dimming, expanded, reach, toggleExpand, dragProps } = motion
  const dimmed = useAnimatedStyle(() => ({ opacity: dimming.get() }))
  const lifted = useAnimatedStyle(() => ({ transform: [{ translateY: -lift.get() }] }))

  useBackKey(() => {
    toggleExpand(false)
    return true
  }, expanded)

  return (
    <View style={styles.container}>
      <Animated.View style={[styles.dimming, dimmed]} />
      {expanded && <TouchCatcher style={StyleSheet.absoluteFill} onPress={() => toggleExpand(false)} />}
      <View style={[styles.ground, { height: height - STRIP_HEIGHT }]} />
      <Animated.View
        role="region"
        aria-label={t('a11y.dayDrawer')}
        style={[styles.panel, { bottom: -reach, height: height + reach }, lifted]}
      >
        <EdgeStrip />
        <View style={styles.sheet}>{children}</View>
        {/* The button is for keys and screen readers. Where a tap reaches both, the second toggle is swallowed. */}
        <Touchable
          label={t(expanded ? 'a11y.collapse' : 'a11y.expand')}
          expanded={expanded}
          style={styles.handle}
          onPress={() => toggleExpand(!expanded)}
        >
          <DragArea axis="y" claim="touch" style={styles.grip} {...dragProps} />
        </Touchable>
      </Animated.View>
    </View>
  )
}

function EdgeStrip() {
  const line = <MyImage source={bottomDrawerIcons['border-line']} resizeMode="stretch" style={styles.line} />
  return (
    <View style={styles.strip}>
      <MyImage source={bottomDrawerIcons['border-arc-left']} resizeMode="stretch" style={styles.arc} />
      {line}
      <MyImage source={bottomDrawerIcons['border-handle']} resizeMode="stretch" style={styles.hump} />
      {line}
      <MyImage source={bottomDrawerIcons['border-arc-right']} resizeMode="stretch" style={styles.arc} />
    </View>
  )
}

const styles = StyleSheet.create({
  container: { position: 'absolute', inset: 0, zIndex: 10, pointerEvents: 'box-none' },
  dimming: { ...ownLayer, position: 'absolute', inset: 0, backgroundColor: '#000', pointerEvents: 'none' },
  // Fills the gap under a drawer that is pulled up before React has made it longer.
  ground: { position: 'absolute', insetInline: 0, bottom: 0, backgroundColor: getColor('Gray-08') },
  panel: { ...ownLayer, position: 'absolute', insetInline: 0, pointerEvents: 'box-none' },
  strip: { ...BaseStyles.flexRow, position: 'absolute', insetInline: 0, top: 0, pointerEvents: 'none' },
  arc: { width: 20, height: STRIP_HEIGHT },
  line: { flex: 1, width: 0, height: STRIP_HEIGHT },
  hump: { width: HANDLE_WIDTH, height: STRIP_HEIGHT },
  sheet: {
    flex: 1,
    marginTop: SHEET_TOP,
    paddingBottom: TAB_BAR_HEIGHT - TAB_BAR_CLEARING,
    borderTopLeftRadius: 18,
    borderTopRightRadius: 18,
    backgroundColor: getColor('Gray-08'),
  },
  handle: { position: 'absolute', alignSelf: 'center', top: -14, width: HANDLE_WIDTH + 20, height: 40 },
  grip: { flex: 1 },
})
