/*
 * Measures the room above a legend and hands that size to renderChart, so the caller's chart is
 * built to fit. It also holds one ScrollPlace for the charts inside, handed down by context. The
 * small legend components are for callers to compose the `legend` node from.
 */
import { type ReactNode, useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { TAB_BAR_HEIGHT } from '@/framework/ui/tab-bar/TabBar'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'

import { useMeasuredSize } from '../useMeasuredSize'
import type { ChartSize } from './ChartLayout'
import { ScrollPlace, ScrollPlaceContext } from './ScrollPlace'

/** On a shorter screen the panel scrolls rather than flatten the chart further. */
const LEAST_CHART_HEIGHT = 160

interface ChartPanelProps {
  legend: ReactNode
  renderChart: (size: ChartSize) => ReactNode
}

/** Fills its place with a chart and the legend under it. The chart gets the height that the legend leaves. */
export function ChartPanel({ legend, renderChart }: ChartPanelProps) {
  // There is no size before the first layout, so the first render shows the legend alone and the
  // chart follows once the room is measured.
  const [size, onLayout] = useMeasuredSize()
  // Created once and kept as long as the panel. ColumnList is mounted anew when the width of its
  // columns or window changes, and finds the column it stood at here; a ScrollPlace made in each
  // render would have forgotten it.
  const [place] = useState(() => new ScrollPlace())
  return (
    <ScrollView tabIndex={0} showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
      <View style={styles.room} onLayout={onLayout}>
        <View style={styles.chart}>
          <ScrollPlaceContext value={place}>
            {size && renderChart({ chartWidth: size.width, chartHeight: size.height })}
          </ScrollPlaceContext>
        </View>
      </View>
      <View style={styles.legend}>{legend}</View>
    </ScrollView>
  )
}

export function LegendRow({ children }: { children: ReactNode }) {
  return <View style={styles.row}>{children}</View>
}

/** Explains a mark line. */
export function LineLegend({ color, text }: { color: string; text: string }) {
  return (
    <View style={styles.item}>
      <View style={[styles.line, { backgroundColor: color }]} />
      <VeltoText style={styles.text}>{text}</VeltoText>
    </View>
  )
}

/** Explains a bar. */
export function BarLegend({ color, borderColor = color, text }: { color: string; borderColor?: string; text: string }) {
  // Without a borderColor the border takes the fill colour and the square looks solid.
  return (
    <View style={styles.item}>
      <View style={[styles.square, { backgroundColor: color, borderColor }]} />
      <VeltoText style={styles.text}>{text}</VeltoText>
    </View>
  )
}

/**
 * `content` grows to at least the height of the scroll view, and `room` takes what the legend
 * leaves, but never less than 160. `chart` is absolute so that its own height does not count in
 * `room`; otherwise a chart once drawn tall would keep the room from shrinking again.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, paddingTop: 10, paddingBottom: TAB_BAR_HEIGHT + 10 },
  room: { flexGrow: 1, minHeight: LEAST_CHART_HEIGHT },
  chart: { position: 'absolute' },
  legend: { minHeight: 30, marginTop: 10, paddingHorizontal: 10, gap: 12 },
  row: { ...BaseStyles.flexRowCenter, flexWrap: 'wrap', columnGap: 12, rowGap: 2 },
  item: { ...BaseStyles.flexRowLeft, gap: 6 },
  line: { width: 12, height: 1 },
  square: { width: 8, height: 8, borderRadius: 2, borderWidth: 1 },
  text: getFont('Font-10N-Gray50'),
})
