/** The parts of a chart that do not scroll. */
import { StyleSheet, View } from 'react-native'

import { transEventValue } from '@/domain/events/eventUnits'
import { getAxisTicks } from '@/framework/charts/valueAxis'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

import { AXIS_WIDTH, type EventChartLayout, MARK_LABEL_WIDTH, PLOT_MARGIN, scaleMarkY, scaleY } from './chartLayout'
import type { MarkLineData, Measure } from './markLines'

/**
 * Besides the row's height, this is the room that one label needs when the labels are thinned out.
 */
const TICK_HEIGHT = 14
const MARK_LABEL_HEIGHT = 22

export function ValueAxis({ layout, measure: { eventType, unitKey } }: { layout: EventChartLayout; measure: Measure }) {
  const ticks = getAxisTicks(layout.axis)
  // Eleven ticks on a plot 100 high need 14 * 10 = 140, so the step is 1.4 rounded up to 2: every
  // second tick gets a figure. The others keep their small line.
  const labelEvery = Math.ceil((TICK_HEIGHT * (ticks.length - 1)) / layout.plotHeight)
  return (
    <View aria-hidden style={[styles.axis, { height: layout.plotHeight }]}>
      {ticks.map((value, index) => (
        <View key={value} style={[styles.tickRow, { top: scaleY(layout, value) - TICK_HEIGHT / 2 }]}>
          <VeltoText numberOfLines={1} maxFontSizeMultiplier={1.3} style={getFont('Font-10N-Gray60')}>
            {index % labelEvery === 0 && transEventValue(eventType, value, unitKey)}
          </VeltoText>
          <View style={styles.tick} />
        </View>
      ))}
    </View>
  )
}

/**
 * Handles at most two lines, because each label looks for its one neighbour at `1 - index`. The
 * colours serve as keys and must differ.
 */
export function MarkLines({ layout, lines }: { layout: EventChartLayout; lines: readonly MarkLineData[] }) {
  // The heights are worked out first, as each label needs the other's too. The top margin is added
  // because these rows are placed from the top of the chart, not of the plot.
  const heights = lines.map(({ value }) => PLOT_MARGIN.top + scaleMarkY(layout, value))
  return lines.map(({ label, lineColor, fontColor }, index) => {
    const y = heights[index]!
    // When her average meets her target, the two labels make room for each other.
    const other = heights[1 - index] ?? Infinity
    // A line without a neighbour is infinitely far from it, which makes the overlap 0.
    const overlap = Math.max(0, MARK_LABEL_HEIGHT - Math.abs(y - other))
    // Each label gives way by half the overlap, away from the other: at 100 and 110 they overlap
    // by 12 and move to -6 and +6, ending 22 apart. At equal heights the sign is 0, so the index
    // decides: the first goes up, the second down. The lines themselves stay at their true
    // heights.
    const shift = ((Math.sign(y - other) || 2 * index - 1) * overlap) / 2
    return (
      <View key={lineColor} style={[styles.mark, { top: y - MARK_LABEL_HEIGHT / 2 }]}>
        <View style={[styles.line, { backgroundColor: lineColor }]} />
        <VeltoText maxFontSizeMultiplier={1.3} style={[styles.markLabel, { color: fontColor, top: shift }]}>
          {label}
        </VeltoText>
      </View>
    )
  })
}

const styles = StyleSheet.create({
  axis: { marginTop: PLOT_MARGIN.top, width: AXIS_WIDTH, borderRightWidth: 1, borderColor: getColor('Gray-30') },
  tickRow: { ...BaseStyles.flexRowRight, position: 'absolute', left: 0, right: -1, height: TICK_HEIGHT, gap: 4.5 },
  tick: { width: 6, height: 1, backgroundColor: getColor('Gray-30') },
  mark: {
    ...BaseStyles.flexRowCenter,
    position: 'absolute',
    left: AXIS_WIDTH - 1,
    right: 0,
    height: MARK_LABEL_HEIGHT,
  },
  line: { flex: 1, height: 1, opacity: 0.7 },
  markLabel: { ...getFont('Font-8B-Pink40'), width: MARK_LABEL_WIDTH },
})
