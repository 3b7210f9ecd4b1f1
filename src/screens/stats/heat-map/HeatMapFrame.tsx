/*
 * Lays out a fixed header above a vertical scroll view that holds the row labels and, beside them,
 * a horizontal scroll view with the grid. Vertical scrolling therefore moves labels and cells
 * together, while sideways scrolling moves the cells and leaves the labels in place. The column
 * numbers sit outside both scroll views and follow the sideways offset through a shared value and
 * an animated transform. Marks at the upper and lower edge tell whether there are more rows that
 * way.
 */
import { type ReactNode, useLayoutEffect, useRef, useState } from 'react'
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native'
import Animated, { useAnimatedRef, useAnimatedStyle, useScrollOffset, useSharedValue } from 'react-native-reanimated'
import Svg from 'react-native-svg'

import type { Point } from '@/framework/charts/curve'
import { MoreMark } from '@/framework/ui/scroll/MoreMark'
import { useScrollEnds } from '@/framework/ui/scroll/useScrollEnds'
import { range } from '@/framework/ui/wheel/PickerOption'
import { clipped } from '@/platform/visibility'
import { BaseStyles } from '@/resources/BaseStyles'
import { getStatColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

import { roundedRect } from '../shapes'
import { Numerals, Shapes } from '../SvgBatches'
import { GRID_END_PADDING, HEADER_HEIGHT, type HeatMapLayout, ROWS_TOP } from './heatMapLayout'

const HEADING_EVERY = 5

interface HeatMapFrameProps {
  layout: HeatMapLayout
  /** Where it is scrolled to at first. */
  opening: Point
  /** Above the labels. */
  corner: ReactNode
  labels: ReactNode
  children: ReactNode
}

/** Scrolls a grid both ways, while the numbers of its columns and the labels of its rows stay in view. */
export function HeatMapFrame({ layout, corner, labels, children, ...props }: HeatMapFrameProps) {
  // Kept from the first render, so a later change of the prop moves nothing. Opening somewhere
  // else takes a remount, which the parent brings about with a new key.
  const [opening] = useState(props.opening)
  const rows = useRef<ScrollViewInstance>(null)
  const columns = useAnimatedRef<Animated.ScrollView>()
  // Seeded with the opening position, so that the column numbers are already shifted before the
  // first scroll event arrives.
  const offset = useScrollOffset(columns, useSharedValue(opening.x))
  // The strip moves against the scroll: at an offset of 120 it is shifted by -120, which keeps a
  // number above its column.
  const following = useAnimatedStyle(() => ({ transform: [{ translateX: -offset.get() }] }))
  const { hasBefore, hasAfter, listeners } = useScrollEnds('y', opening.y)

  // A browser ignores `contentOffset`.
  useLayoutEffect(() => {
    // Runs before the first paint and without animation, so that the grid is not seen jumping from
    // its start.
    rows.current?.scrollTo({ y: opening.y, animated: false })
    columns.current?.scrollTo({ x: opening.x, animated: false })
  }, [columns, opening])

  return (
    <View style={StyleSheet.absoluteFill}>
      <View style={styles.header}>
        <View style={{ width: layout.labelWidth }}>{corner}</View>
        <View aria-hidden style={styles.headings}>
          <Animated.View style={[{ width: layout.contentWidth }, following]}>
            <Headings layout={layout} />
          </Animated.View>
        </View>
      </View>
      <ScrollView
        ref={rows}
        contentOffset={{ x: 0, y: opening.y }}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.rows}
        {...listeners}
      >
        <View style={{ width: layout.labelWidth }}>{labels}</View>
        <Animated.ScrollView
          ref={columns}
          horizontal
          contentOffset={{ x: opening.x, y: 0 }}
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={styles.grid}
        >
          {children}
        </Animated.ScrollView>
      </ScrollView>
      {hasBefore && <MoreMark side="up" style={styles.above} />}
      {hasAfter && <MoreMark side="down" style={styles.below} />}
    </View>
  )
}

function Headings({ layout: { columns, dayWidth, contentWidth } }: { layout: HeatMapLayout }) {
  // A number stands at the middle of its column. With a `dayWidth` of 20, day 5 is centred at (5 -
  // 0.5) * 20 = 90, by the same formula that `placeStack` uses for the cells.
  const numerals = range(1, columns)
    .filter((day) => day % HEADING_EVERY === 0)
    .map((day) => ({ value: day, x: (day - 0.5) * dayWidth, y: HEADER_HEIGHT / 2 }))
  return (
    <Svg width={contentWidth} height={HEADER_HEIGHT}>
      <Shapes shapes={[{ path: roundedRect(0, 0, contentWidth, HEADER_HEIGHT, 5), fill: getStatColor('Gray-03') }]} />
      <Numerals numerals={numerals} font={getFont('Font-11N-Gray60')} />
    </Svg>
  )
}

/**
 * The header already takes up `HEADER_HEIGHT` above the scroll view, so the rows are padded by the
 * remainder to begin at `ROWS_TOP`. The marks are placed in the whole frame and count from its
 * edges.
 */
const styles = StyleSheet.create({
  header: { ...BaseStyles.flexRow, height: HEADER_HEIGHT },
  rows: { ...BaseStyles.flexRow, paddingTop: ROWS_TOP - HEADER_HEIGHT },
  headings: { ...clipped, flex: 1 },
  grid: { paddingRight: GRID_END_PADDING },
  above: { top: ROWS_TOP + 2, left: 5 },
  below: { bottom: 2, left: 5 },
})
