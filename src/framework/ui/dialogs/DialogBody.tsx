/*
 * Lays out the parts that go inside a dialog box: a scrolling body, a message, a spinner, tips, an
 * error line and room for wheels. The body compares the measured height of its content with that
 * of the visible area and with the scroll offset. From these three numbers it decides whether to
 * draw an arrow at the bottom edge, and pressing the arrow scrolls on from the last reported
 * offset. The other parts take their content from the caller and keep no scroll state.
 */
import { type ReactNode, useDeferredValue, useRef, useState } from 'react'
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native'

import { getBaseFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/FrameworkIcons'

import { useTrans } from '../../i18n/FrameworkI18n'
import { MyImage } from '../image/MyImage'
import { LoadingSpinner } from '../spinner/LoadingSpinner'
import { VeltoText } from '../text/VeltoText'
import { Touchable } from '../touch/Touchable'
import { useAnnouncement } from '../useAnnouncement'
import { WHEEL_HEIGHT } from '../wheel/wheelShape'

const SCROLL_STEP = 80
/**
 * Measured heights can differ by a fraction and a scroll can stop just short of the end, so a rest
 * under 5 counts as the end. With an overflow of 130, the arrow shows at offset 125 but not at
 * 126.
 */
const NEGLIGIBLE_REST = 5
const WHEEL_MARGIN = 16

/** The content of a dialog. It scrolls when it is higher than `height`, or than the window allows. */
export function DialogBody({ height, children }: { height?: number; children: ReactNode }) {
  const { t } = useTrans()
  const area = useRef<ScrollViewInstance>(null)
  // Infinity makes `overflow` negative until the first layout, so the arrow does not flash before
  // the area is measured.
  const [areaHeight, setAreaHeight] = useState(Infinity)
  const [contentHeight, setContentHeight] = useState(0)
  // Scroll events are throttled to 100 ms, so the end of a momentum scroll also sets this. The
  // arrow adds its step to this value, and a stale one would send her to the wrong place.
  const [offset, setOffset] = useState(0)
  const overflow = contentHeight - areaHeight

  return (
    <View style={[styles.box, { height }]}>
      <ScrollView
        ref={area}
        bounces={false}
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        tabIndex={overflow > 0 ? 0 : undefined}
        scrollEventThrottle={100}
        onScroll={({ nativeEvent }) => setOffset(nativeEvent.contentOffset.y)}
        onMomentumScrollEnd={({ nativeEvent }) => setOffset(nativeEvent.contentOffset.y)}
        onLayout={({ nativeEvent }) => setAreaHeight(nativeEvent.layout.height)}
        onContentSizeChange={(_width, measured) => setContentHeight(measured)}
        contentContainerStyle={styles.content}
      >
        {children}
      </ScrollView>
      {overflow - offset >= NEGLIGIBLE_REST && (
        <Touchable
          label={t('a11y.scrollDown')}
          onPress={() => area.current?.scrollTo({ y: offset + SCROLL_STEP })}
          style={styles.scrollDown}
        >
          <MyImage source={getIcon('button-arrow-down')} style={styles.arrow} />
        </Touchable>
      )}
    </View>
  )
}

export function DialogMessage({ children }: { children: ReactNode }) {
  return <VeltoText style={styles.message}>{children}</VeltoText>
}

/** Under a message that asks her to wait. */
export function DialogSpinner() {
  return (
    <View style={styles.spinner}>
      <LoadingSpinner visible />
    </View>
  )
}

/** A hint under the wheels or the list. */
export function DialogTips({ children }: { children: ReactNode }) {
  // Without tips no element is drawn, so the margins take no room either.
  return children ? <VeltoText style={styles.tips}>{children}</VeltoText> : null
}

/** Keeps its height while empty, so that nothing jumps when an error appears. */
export function DialogError({ children }: { children: string | undefined }) {
  useAnnouncement(children)
  return (
    <VeltoText role="alert" style={styles.error}>
      {children}
    </VeltoText>
  )
}

/** Space for a row of wheels. They are built in the background, so the dialog appears without waiting for them. */
export function WheelArea({ children }: { children: ReactNode }) {
  // The first render gets false and draws an empty box; React then renders again at low priority
  // with true. The minimum height in `styles.wheels` already holds the space, so the dialog does
  // not grow when the wheels arrive.
  const isBuilt = useDeferredValue(true, false)
  return <View style={styles.wheels}>{isBuilt && children}</View>
}

/**
 * In `box`, `flexShrink` lets the body give way when the dialog has less room than `height`. In
 * `content`, `flexGrow` stretches short content to the full area, so that `justifyContent` can
 * centre it.
 */
const styles = StyleSheet.create({
  box: { alignSelf: 'stretch', flexGrow: 1, flexShrink: 1, paddingTop: 10 },
  content: { flexGrow: 1, justifyContent: 'center', paddingTop: 5, paddingBottom: 25, paddingHorizontal: 28 },
  scrollDown: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(245,247,252,0.95)',
  },
  arrow: { width: 12, height: 12 },
  message: {
    ...getBaseFont('Font-14N-Gray55'),
    lineHeight: 24,
    textAlign: 'left',
    alignSelf: 'center',
    maxWidth: '100%',
  },
  spinner: { height: 64 },
  tips: { ...getBaseFont('Font-12N-Gray55'), marginHorizontal: 20, marginBottom: 18 },
  error: { ...getBaseFont('Font-12N-Red40'), lineHeight: 20, minHeight: 20 },
  wheels: {
    alignSelf: 'stretch',
    flexGrow: 1,
    justifyContent: 'center',
    minHeight: WHEEL_HEIGHT + 2 * WHEEL_MARGIN,
    padding: WHEEL_MARGIN,
  },
})
