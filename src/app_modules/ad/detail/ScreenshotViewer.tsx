/*
 * Shows one screenshot at a time in a dialog over a dimmed backdrop, with swiping, two arrows and
 * several ways to close. The owner holds both the index and the visibility; this component reports
 * changes through onIndexChange and onClose and keeps no copy of either. One size, computed from
 * the window, sets the picture, the height of the dialog and the place of the arrows. The fade of
 * the dialog and the backdrop share a single progress value.
 */
import { useRef } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import Animated, { useAnimatedStyle } from 'react-native-reanimated'

import { MyImage } from '@/framework/ui/image/MyImage'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { Backdrop } from '@/framework/ui/overlay/Backdrop'
import { Overlay } from '@/framework/ui/overlay/Overlay'
import { usePresence } from '@/framework/ui/overlay/usePresence'
import { Pager, type PagerHandle } from '@/framework/ui/pager/Pager'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { viewerIcons } from '@/resources/generated/pictures/adTables'
import type { Picture } from '@/resources/pictures/Picture'

import { useTrans } from '../AdI18n'

interface ScreenshotViewerProps {
  screens: readonly Picture[]
  visible: boolean
  index: number
  onIndexChange: (index: number) => void
  onClose: () => void
}

/** The screenshots at full size, over the page. */
export function ScreenshotViewer({ screens, visible, index, onIndexChange, onClose }: ScreenshotViewerProps) {
  const { t } = useTrans()
  const pager = useRef<PagerHandle>(null)
  const { present, progress } = usePresence(visible)
  const size = useScreenshotSize()
  const fading = useAnimatedStyle(() => ({ opacity: progress.get() }))
  // Presence is asked here instead of visible, because the overlay is still drawn while it is
  // leaving. The return has to come after the hooks, whose order must not change between renders.
  if (!present) return null

  // Centres the arrows on the picture: at a height of 628 they start at (628 - 80) / 2 = 274.
  const arrowTop = (size.height - ARROW_HEIGHT) / 2

  // An arrow has to move the pager itself as well as report the new index. A swipe has already
  // moved it, so onSwipedTo goes straight to onIndexChange.
  function turnTo(next: number) {
    onIndexChange(next)
    pager.current?.scrollTo(next)
  }

  // In React Native's convention for the back key, true means that the press has been dealt with.
  function onBackKey() {
    onClose()
    return true
  }

  // The pressable layer fills the page behind the picture, so a tap beside the picture closes the
  // viewer. It is hidden from screen readers and the tab order, where the labelled close button
  // does that job. The inner view is only as wide as the picture, which puts the close button in
  // the picture's own corner. Pages count from 0, their labels from 1.
  const renderPage = (page: number) => (
    <View style={styles.page}>
      <Pressable aria-hidden tabIndex={-1} style={StyleSheet.absoluteFill} onPress={onClose} />
      <View>
        <MyImage
          source={screens[page]}
          aria-label={t('ad.screenshot', { number: page + 1 })}
          style={[styles.screenshot, size]}
        />
        <Touchable label={t('a11y.close')} style={styles.close} onPress={onClose}>
          <MyImage source={viewerIcons['close-circle']} style={styles.icon} />
        </Touchable>
      </View>
    </View>
  )

  return (
    <Overlay leaving={!visible} onBackKey={onBackKey}>
      <View style={styles.stage}>
        <Backdrop progress={progress} opacity={0.7} onPress={onClose} />
        <Animated.View
          role="dialog"
          aria-modal
          onAccessibilityEscape={onClose}
          aria-label={t('ad.screenshot', { number: index + 1 })}
          style={[{ height: size.height }, fading]}
        >
          <Pager
            ref={pager}
            keys={screens.map((_, page) => page)}
            index={index}
            reach={1}
            scrollEnabled
            renderPage={renderPage}
            onSwipedTo={onIndexChange}
          />
          <Arrow side="left" top={arrowTop} disabled={index === 0} onPress={() => turnTo(index - 1)} />
          <Arrow
            side="right"
            top={arrowTop}
            disabled={index === screens.length - 1}
            onPress={() => turnTo(index + 1)}
          />
        </Animated.View>
      </View>
    </Overlay>
  )
}

interface ArrowProps {
  side: 'left' | 'right'
  top: number
  disabled: boolean
  onPress: () => void
}

/**
 * The side chooses three things at once: the edge style, the spoken label and the icon, whose key
 * is btn-left or btn-right. A new side would need an entry in each.
 */
function Arrow({ side, top, disabled, onPress }: ArrowProps) {
  const { t } = useTrans()
  // The view around it keeps a tap on a disabled arrow from the layer behind, which would close the viewer.
  return (
    <View collapsable={false} style={[styles.edge, styles[side], { top }]}>
      <Touchable
        label={t(side === 'left' ? 'a11y.previous' : 'a11y.next')}
        disabled={disabled}
        style={styles.arrow}
        onPress={onPress}
      >
        <View style={[styles.disc, disabled && styles.disabled]}>
          <MyImage source={viewerIcons[`btn-${side}`]} style={styles.icon} />
        </View>
      </Touchable>
    </View>
  )
}

/**
 * Also subtracted twice from the window width below, so a wider arrow makes the picture smaller
 * instead of covering it.
 */
const ARROW_WIDTH = 50
const ARROW_HEIGHT = 80
const SCREENSHOT = { width: 414, height: 896 }

/** The largest that leaves room for the arrows, and fits into a window that is wider than high. */
function useScreenshotSize() {
  const { screenWidth, screenHeight, insets } = useLayout()
  const room = { width: screenWidth - 2 * ARROW_WIDTH, height: screenHeight - insets.top - insets.bottom }
  // The smaller ratio wins, which keeps the proportions. A 390 x 844 window with insets of 47 and
  // 34 leaves 290 x 763; the ratios are 0.70 and 0.85, so the picture becomes about 290 x 628.
  // There is no upper limit: in a large window the scale can exceed 1.
  const scale = Math.min(room.width / SCREENSHOT.width, room.height / SCREENSHOT.height)
  return { width: SCREENSHOT.width * scale, height: SCREENSHOT.height * scale }
}

const styles = StyleSheet.create({
  stage: { flex: 1, justifyContent: 'center' },
  page: { flex: 1, alignItems: 'center' },
  screenshot: { borderRadius: 16 },
  close: { position: 'absolute', top: 0, right: 0, padding: 10 },
  edge: { position: 'absolute' },
  left: { left: 0 },
  right: { right: 0 },
  arrow: { ...BaseStyles.flexRowCenter, width: ARROW_WIDTH, height: ARROW_HEIGHT },
  disc: { padding: 3, borderRadius: 15, backgroundColor: getColor('White') },
  disabled: { opacity: 0.3 },
  icon: { width: 24, height: 24 },
})
