/*
 * Stacks the chart's layers: axis and mark lines stand still, while the columns, the cursor and
 * the picked value share one horizontally scrolled plot. Taps in the columns go to the cursor
 * state, whose time comes back as an x and a column to highlight. The same x drives the scrolling,
 * which pauses its corrections while the cursor is being dragged.
 */
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { getCommIcon } from '@/resources/pictures/IconRegistry'

import { ChartColumns } from './ChartColumns'
import { ChartCursor } from './ChartCursor'
import { AXIS_WIDTH, type EventChartLayout, findColumn, PLOT_MARGIN, scaleX } from './chartLayout'
import { MarkLines, ValueAxis } from './ChartScales'
import type { MarkLineData, Measure } from './markLines'
import { PickedValue } from './PickedValue'
import { UnitSwitch } from './UnitSwitch'
import type { ChartCursorState } from './useChartCursor'

interface EventChartProps {
  layout: EventChartLayout
  measure: Measure
  markLines: readonly MarkLineData[]
  cursor: ChartCursorState
}

/** The days scroll sideways between a value axis and mark lines that stand still. */
export function EventChart({ layout, measure, markLines, cursor }: EventChartProps) {
  const { listWidth, plotWidth, plotHeight, dayWidth } = layout
  // Shared by the cursor, which sets it, and the scrolling, which must not move the plot under a
  // held finger.
  const [cursorMoving, setCursorMoving] = useState(false)
  const x = scaleX(layout, cursor.time)
  // Negative when the time falls in no column; then nothing is highlighted.
  const column = findColumn(layout, cursor.time)
  const scrolling = useScrollToCursor(x, layout, cursorMoving)

  return (
    <View style={{ height: PLOT_MARGIN.top + plotHeight + PLOT_MARGIN.bottom }}>
      <ValueAxis layout={layout} measure={measure} />
      <MarkLines layout={layout} lines={markLines} />
      <ScrollView
        {...scrolling}
        horizontal
        bounces={false}
        showsHorizontalScrollIndicator={false}
        style={[styles.list, { width: listWidth }]}
      >
        <View style={[styles.plot, { width: plotWidth }]}>
          {column >= 0 && (
            <MyImage
              source={getCommIcon('icon-temperature-bg')}
              resizeMode="stretch"
              style={[styles.highlight, { left: column * dayWidth, width: dayWidth, height: plotHeight }]}
            />
          )}
          <ChartColumns
            layout={layout}
            measure={measure}
            selected={column}
            onTapAt={cursor.tapAt}
            onChoose={cursor.moveTo}
          />
          <ChartCursor layout={layout} cursor={cursor} x={x} moving={cursorMoving} onMoving={setCursorMoving} />
          {cursor.picked && <PickedValue dot={cursor.picked} measure={measure} plotWidth={plotWidth} />}
        </View>
      </ScrollView>
      <UnitSwitch {...measure} />
    </View>
  )
}

/** Opens at the cursor, and follows it when it is sent out of sight: to today, or to a new value. */
function useScrollToCursor(x: number, { listWidth, dayWidth }: EventChartLayout, cursorMoving: boolean) {
  const ref = useRef<ScrollViewInstance>(null)
  // Undefined until the content has been measured, which also tells the functions below whether
  // the chart has opened yet.
  const offset = useRef<number>(undefined)
  // So that the first date in sight is a whole one.
  const toColumnEdge = (at: number) =>
    at <= PLOT_MARGIN.left ? 0 : PLOT_MARGIN.left + Math.round((at - PLOT_MARGIN.left) / dayWidth) * dayWidth
  // The state keeps the first result, so later moves do not change the opening place. With a list
  // 300 wide, columns of 40 and x at 1000, the left edge would be 850 into the plot; it is rounded
  // to 840, the start of column 21.
  const [opening] = useState(toColumnEdge(PLOT_MARGIN.left + x - listWidth / 2))

  // A browser can scroll before the first frame; a phone only once it has measured the content.
  useLayoutEffect(() => ref.current?.scrollTo({ x: opening, animated: false }), [opening])
  function onContentSizeChange(width: number) {
    // Later size changes must not throw her back to the opening place.
    if (offset.current !== undefined) return
    // The list cannot scroll past its end, so the remembered offset is limited to what is really
    // reached.
    offset.current = Math.min(width - listWidth, opening)
    ref.current?.scrollTo({ x: offset.current, animated: false })
  }

  // As an effect event it sees the current `cursorMoving` without making the effect run when a
  // drag starts or ends.
  const reveal = useEffectEvent((left: number) => {
    if (cursorMoving || offset.current === undefined) return
    const isInSight = offset.current <= left && left <= offset.current + listWidth
    // A cursor still in sight causes no scrolling. Otherwise it is brought to about the middle of
    // the list.
    if (!isInSight) ref.current?.scrollTo({ x: toColumnEdge(left - listWidth / 2) })
  })
  // Offsets count from the start of the scrolled content, so the left margin is added to the
  // plot's x.
  useEffect(() => reveal(PLOT_MARGIN.left + x), [x])

  function onScroll({ nativeEvent }: { nativeEvent: { contentOffset: { x: number } } }) {
    // A ref is enough here: scrolling need not render anything.
    offset.current = nativeEvent.contentOffset.x
  }
  return { ref, onContentSizeChange, onScroll, scrollEventThrottle: 50 }
}

const styles = StyleSheet.create({
  list: { position: 'absolute', top: 0, bottom: 0, left: AXIS_WIDTH },
  plot: { marginTop: PLOT_MARGIN.top, marginLeft: PLOT_MARGIN.left, marginRight: PLOT_MARGIN.right },
  highlight: { position: 'absolute', top: 0 },
})
