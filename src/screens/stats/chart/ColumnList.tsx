import { memo, type ReactNode, startTransition, useDeferredValue, useLayoutEffect, useRef, useState } from 'react'
import { ScrollView, type ScrollViewInstance, StyleSheet } from 'react-native'

import { range } from '@/framework/ui/wheel/PickerOption'

import { AXIS_WIDTH, type ChartLayout, getOpeningOffset, LIST_PADDING } from './ChartLayout'

/** Columns built on either side of the window, so that they are there before they scroll in. */
const SPARE_COLUMNS = 10

interface ColumnListProps {
  count: number
  layout: ChartLayout
  /** Places the column itself, at its index. */
  renderColumn: (index: number) => ReactNode
}

/** Scrolls through any number of equal columns and builds only those near the window, the opening ones at once. */
export function ColumnList({ count, layout, renderColumn }: ColumnListProps) {
  const { dayWidth, listWidth, chartHeight } = layout
  const list = useRef<ScrollViewInstance>(null)
  const [opening] = useState({ x: getOpeningOffset(layout, count), y: 0 })
  const [firstInView, setFirstInView] = useState(Math.floor(opening.x / dayWidth))

  // A browser ignores `contentOffset`.
  useLayoutEffect(() => list.current?.scrollTo({ ...opening, animated: false }), [opening])

  // Only what is in view holds up the first frame; every later column is built in slices, between frames.
  const spare = useDeferredValue(SPARE_COLUMNS, 1)
  const follow = (x: number) => startTransition(() => setFirstInView(Math.floor(x / dayWidth)))

  const first = Math.max(0, firstInView - spare)
  const last = Math.min(count - 1, firstInView + Math.ceil(listWidth / dayWidth) + spare)
  return (
    <ScrollView
      ref={list}
      horizontal
      testID="chart-columns"
      contentOffset={opening}
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={16}
      style={[styles.list, { width: listWidth, height: chartHeight }]}
      contentContainerStyle={{ width: count * dayWidth + 2 * LIST_PADDING, height: chartHeight }}
      onScroll={({ nativeEvent }) => follow(nativeEvent.contentOffset.x)}
    >
      {range(first, last).map((index) => (
        <Column key={index} index={index} render={renderColumn} />
      ))}
    </ScrollView>
  )
}

/** A scroll step builds the one column that enters, and leaves the others alone. */
const Column = memo(function Column({ index, render }: { index: number; render: (index: number) => ReactNode }) {
  return render(index)
})

const styles = StyleSheet.create({
  list: { position: 'absolute', left: AXIS_WIDTH, top: 0 },
})
