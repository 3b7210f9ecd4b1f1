/*
 * Draws the value axis: a vertical line, with a label and a short tick for each tick value. The
 * ticks are read from the layout and placed with its scale, so they agree with whatever else is
 * drawn by that layout. All labels share one font size, fitted to the widest.
 */
import { StyleSheet, Text, View } from 'react-native'

import { getAxisTicks } from '@/framework/charts/valueAxis'
import { getLatinFace } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

import { AXIS_WIDTH, type ChartLayout, PLOT_TOP, scaleY } from './ChartLayout'
import { fitFontSize } from './labels'

const ROW_HEIGHT = 16
const TICK_WIDTH = 6
const TICK_GAP = 4.5

export function YAxis({ layout, getValueLabel }: { layout: ChartLayout; getValueLabel?: (value: number) => string }) {
  const ticks = getAxisTicks(layout)
  // The plain number stands in both when no formatter is given and when it returns an empty
  // string.
  const labels = ticks.map((value) => getValueLabel?.(value) || `${value}`)
  // The room left beside tick and gap takes the place of a column's width. The result stays
  // between 8 and 11, so a very long label may still be shortened to its one line.
  const fontSize = fitFontSize(labels, AXIS_WIDTH - TICK_WIDTH - TICK_GAP, 11)
  return (
    <View aria-hidden testID="value-axis" style={styles.axis}>
      <View style={[styles.line, { height: layout.plotHeight }]} />
      {ticks.map((value, index) => (
        <View key={value} style={[styles.row, { top: scaleY(layout, value) - ROW_HEIGHT / 2 }]}>
          <Text allowFontScaling={false} numberOfLines={1} style={[styles.label, { fontSize }]}>
            {labels[index]}
          </Text>
          <View style={styles.tick} />
        </View>
      ))}
    </View>
  )
}

/**
 * The axis has no height of its own; line and rows are placed from its top, which must coincide
 * with the chart's top because `scaleY` counts from there.
 */
const styles = StyleSheet.create({
  axis: { position: 'absolute', left: 0, top: 0, width: AXIS_WIDTH },
  line: { position: 'absolute', top: PLOT_TOP, right: 0, width: 1, backgroundColor: getColor('Gray-30') },
  row: { ...BaseStyles.flexRowRight, position: 'absolute', insetInline: 0, height: ROW_HEIGHT, gap: TICK_GAP },
  label: { ...getLatinFace(getFont('Font-11N-Gray60')), flexShrink: 1 },
  tick: { width: TICK_WIDTH, height: 1, borderRadius: 1, backgroundColor: getColor('Gray-30') },
})
