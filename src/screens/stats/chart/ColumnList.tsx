import { memo, type ReactNode, type Ref, use, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import { StyleSheet } from 'react-native'
import Animated, { type SharedValue, useAnimatedRef, useScrollOffset, useSharedValue } from 'react-native-reanimated'

import { MoreMark } from '@/framework/ui/scroll/MoreMark'
import { useScrollEnds } from '@/framework/ui/scroll/useScrollEnds'
import { range } from '@/framework/ui/wheel/PickerOption'

import { AXIS_WIDTH, type ChartLayout, PLOT_BOTTOM, PLOT_TOP } from './ChartLayout'
import { getContentWidth, getOpeningOffset, getPagesNear, getScrolledColumn } from './scrolling'
import { ScrollPlaceContext } from './ScrollPlace'

/** Draws over the columns what must follow the scroll offset from frame to frame. */
export type RenderOver = (offset: SharedValue<number>) => ReactNode

interface ColumnListProps {
  /** Names the days that the columns stand for. */
  days: string
  layout: ChartLayout
  /** Places the page itself. */
  renderPage: (page: number) => ReactNode
  renderOver?: RenderOver
}

/** Scrolls through any number of equal columns and builds only the pages of them that are near the window. */
export function ColumnList({ days, layout, renderPage, renderOver }: ColumnListProps) {
  const { listWidth, chartHeight } = layout
  const list = useAnimatedRef<Animated.ScrollView>()
  const place = use(ScrollPlaceContext)
  const [opening] = useState(() => ({ x: getOpeningOffset(layout, place.recall(days)), y: 0 }))
  const offset = useScrollOffset(list, useSharedValue(opening.x))
  const { hasBefore, listeners } = useScrollEnds('x', opening.x)
  const pages = useRef<PagesHandle>(null)

  // A browser ignores `contentOffset`.
  useLayoutEffect(() => list.current?.scrollTo({ ...opening, animated: false }), [list, opening])

  return (
    <>
      {hasBefore && (
        <MoreMark side="left" style={[styles.earlier, { top: PLOT_TOP + layout.plotHeight + PLOT_BOTTOM }]} />
      )}
      <Animated.ScrollView
        ref={list}
        horizontal
        tabIndex={0}
        testID="chart-columns"
        contentOffset={opening}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        style={[styles.list, { width: listWidth, height: chartHeight }]}
        contentContainerStyle={{ width: getContentWidth(layout), height: chartHeight }}
        onScroll={(event) => {
          const { x } = event.nativeEvent.contentOffset
          listeners.onScroll(event)
          pages.current?.follow(x)
          place.note(days, getScrolledColumn(layout, x))
        }}
      >
        <Pages ref={pages} opening={opening.x} layout={layout} renderPage={renderPage} />
        {renderOver?.(offset)}
      </Animated.ScrollView>
    </>
  )
}

interface PagesHandle {
  follow(offset: number): void
}

interface PagesProps extends Pick<ColumnListProps, 'layout' | 'renderPage'> {
  ref: Ref<PagesHandle>
  opening: number
}

/** Keeps to itself which pages are built, so that a new one does not draw the scroll view again. */
function Pages({ ref, opening, layout, renderPage }: PagesProps) {
  const [built, setBuilt] = useState(() => getPagesNear(layout, opening))

  useImperativeHandle(ref, () => ({
    follow(offset) {
      // As soon as she scrolls, each page is built before it comes into view.
      const near = getPagesNear(layout, offset, 1)
      if (near.first !== built.first || near.last !== built.last) setBuilt(near)
    },
  }))

  return range(built.first, built.last).map((page) => <Page key={page} page={page} render={renderPage} />)
}

/** A scroll step builds the page that enters, and leaves the others alone. */
const Page = memo(function Page({ page, render }: { page: number; render: (page: number) => ReactNode }) {
  return render(page)
})

const styles = StyleSheet.create({
  earlier: { left: AXIS_WIDTH - 14, marginTop: 3 },
  list: { position: 'absolute', left: AXIS_WIDTH, top: 0 },
})
