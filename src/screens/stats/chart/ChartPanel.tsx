import type { ReactNode } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { TAB_BAR_HEIGHT } from '@/framework/ui/tab-bar/TabBar'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'

import { useMeasuredSize } from '../useMeasuredSize'
import type { ChartSize } from './ChartLayout'

/** On a short screen the panel scrolls rather than flatten the chart further. */
const LEAST_CHART_HEIGHT = 200

interface ChartPanelProps {
  legend: ReactNode
  legendHeight?: number
  renderChart: (size: ChartSize) => ReactNode
}

/** Fills its place with a chart and the legend under it. */
export function ChartPanel({ legend, legendHeight = 30, renderChart }: ChartPanelProps) {
  const [size, onLayout] = useMeasuredSize()
  const chartSize = size && {
    chartWidth: size.width,
    chartHeight: Math.max(LEAST_CHART_HEIGHT, size.height - 30 - legendHeight - TAB_BAR_HEIGHT),
  }
  return (
    <ScrollView
      tabIndex={0}
      showsVerticalScrollIndicator={false}
      contentContainerStyle={styles.content}
      onLayout={onLayout}
    >
      {chartSize && (
        <>
          {renderChart(chartSize)}
          <View style={styles.legend}>{legend}</View>
        </>
      )}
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
  return (
    <View style={styles.item}>
      <View style={[styles.square, { backgroundColor: color, borderColor }]} />
      <VeltoText style={styles.text}>{text}</VeltoText>
    </View>
  )
}

const styles = StyleSheet.create({
  content: { paddingTop: 10, paddingBottom: TAB_BAR_HEIGHT + 15 },
  legend: { marginTop: 10, paddingHorizontal: 10, gap: 12 },
  row: { ...BaseStyles.flexRowCenter, flexWrap: 'wrap', columnGap: 12, rowGap: 2 },
  item: { ...BaseStyles.flexRowLeft, gap: 6 },
  line: { width: 12, height: 1 },
  square: { width: 8, height: 8, borderRadius: 2, borderWidth: 1 },
  text: getFont('Font-10N-Gray50'),
})
