import { memo, type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { ScrollView, type ScrollViewInstance, StyleSheet } from 'react-native'

import { range } from '@/framework/ui/wheel/PickerOption'

import { AXIS_WIDTH, type ChartLayout, getOpeningOffset, LIST_PADDING } from './ChartLayout'
import { advanceColumns, getColumnsInView } from './columnWindow'

interface ColumnListProps {
  count: number
  layout: ChartLayout
  /** Places the column itself, at its index. */
  renderColumn: (index: number) => ReactNode
}

/** Scrolls through any number of equal columns and builds only those near the window, a few in each frame. */
export function ColumnList({ count, layout, renderColumn }: ColumnListProps) {
  const { dayWidth, listWidth, chartHeight } = layout
  const list = useRef<ScrollViewInstance>(null)
  const [opening] = useState({ x: getOpeningOffset(layout, count), y: 0 })
  const offset = useRef(opening.x)
  const [built, setBuilt] = useState(() => getColumnsInView(layout, count, opening.x))

  // A browser ignores `contentOffset`.
  useLayoutEffect(() => list.current?.scrollTo({ ...opening, animated: false }), [opening])

  function follow(x: number) {
    offset.current = x
    setBuilt(advanceColumns(built, getColumnsInView(layout, count, x), count))
  }
  const catchUp = useEffectEvent(() => follow(offset.current))
  useEffect(() => {
    const frame = requestAnimationFrame(() => catchUp())
    return () => cancelAnimationFrame(frame)
  }, [built, listWidth])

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
      {range(built.first, built.last).map((index) => (
        <Column key={index} index={index} render={renderColumn} />
      ))}
    </ScrollView>
  )
}

/** A scroll step builds the columns that enter, and leaves the others alone. */
const Column = memo(function Column({ index, render }: { index: number; render: (index: number) => ReactNode }) {
  return render(index)
})

const styles = StyleSheet.create({
  list: { position: 'absolute', left: AXIS_WIDTH, top: 0 },
})
