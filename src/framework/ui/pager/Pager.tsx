import { useEffect, useImperativeHandle, useState, type ReactNode, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'
import Animated, {
  clamp,
  Easing,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated'
import { scheduleOnRN, scheduleOnUI } from 'react-native-worklets'

import { focus } from '@/platform/focus'
import { clipped, ownLayer } from '@/platform/visibility'

import { DragArea, type Drag } from '../touch/DragArea'
import { pageAfterSwipe } from './pagerGeometry'

const SETTLE = { duration: 260, easing: Easing.out(Easing.cubic) }

export interface PagerHandle {
  scrollTo(index: number): void
}

interface PagerProps {
  ref: Ref<PagerHandle>
  keys: readonly (string | number)[]
  /** The current page. Changing it moves nothing; `scrollTo` does. */
  index: number
  /** Pages further than this from the current one are not built. */
  reach: number
  scrollEnabled: boolean
  renderPage: (index: number) => ReactNode
  onSwipedTo: (index: number) => void
}

/** Pages side by side. A swipe turns one page. */
export function Pager({ ref, keys, index, reach, scrollEnabled, renderPage, onSwipedTo }: PagerProps) {
  const count = keys.length
  const [width, setWidth] = useState(1)
  // All counted in pages: where the pager is, where it is heading, where the finger caught it, what it last reported.
  const position = useSharedValue(index)
  const target = useSharedValue(index)
  const grabbed = useSharedValue(index)
  const reported = useSharedValue(index)

  useImperativeHandle(ref, () => ({
    scrollTo: (next) =>
      scheduleOnUI(() => {
        'worklet'
        // Sliding across pages that are not built would show blanks.
        position.set(clamp(position.get(), next - reach, next + reach))
        position.set(withTiming(next, SETTLE))
        target.set(next)
        reported.set(next)
      }),
  }))

  // When pages go away, the pager must not stay behind the last one.
  useEffect(() => {
    scheduleOnUI(() => {
      'worklet'
      if (target.get() < count) return
      for (const value of [position, target, reported]) value.set(Math.max(0, count - 1))
    })
  }, [count, position, target, reported])

  // A swipe is reported when it has come to rest or is caught again: building pages earlier would make it stutter.
  const report = () => {
    'worklet'
    if (reported.get() === target.get()) return
    reported.set(target.get())
    scheduleOnRN(onSwipedTo, target.get())
  }

  const grab = () => {
    'worklet'
    grabbed.set(position.get())
    position.set(grabbed.get())
    report()
  }

  const follow = ({ offset }: Drag) => {
    'worklet'
    position.set(clamp(grabbed.get() - offset / width, 0, count - 1))
  }

  const release = (drag: Drag) => {
    'worklet'
    target.set(pageAfterSwipe(target.get(), position.get(), drag, count))
    position.set(
      withTiming(target.get(), SETTLE, (finished) => {
        if (finished) report()
      }),
    )
  }

  return (
    <DragArea
      axis="x"
      claim="move"
      enabled={scrollEnabled && count > 1}
      onDragStart={grab}
      onDragMove={follow}
      onDragEnd={release}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width || 1)}
      style={styles.viewport}
    >
      {keys.map((key, page) =>
        Math.abs(page - index) > reach ? null : (
          <Page key={key} page={page} position={position} isCurrent={page === index}>
            {renderPage(page)}
          </Page>
        ),
      )}
    </DragArea>
  )
}

interface PageProps {
  page: number
  position: SharedValue<number>
  isCurrent: boolean
  children: ReactNode
}

/**
 * Each page slides by itself. On one sliding track, all but the first would lie outside their parent, where Android
 * hands no touch to a list or a text field.
 */
function Page({ page, position, isCurrent, children }: PageProps) {
  // In per cent, so that the first frame is right before anything has been measured. Pages out of sight stand still.
  const slid = useAnimatedStyle(() => ({
    transform: [{ translateX: `${100 * clamp(page - position.get(), -1, 1)}%` }],
  }))
  return (
    <Animated.View style={[styles.page, slid]}>
      <View aria-hidden={!isCurrent} style={styles.content} {...focus.inertProps(!isCurrent)}>
        {children}
      </View>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  viewport: { ...clipped, flex: 1 },
  page: { ...ownLayer, position: 'absolute', inset: 0 },
  content: { flex: 1 },
})
