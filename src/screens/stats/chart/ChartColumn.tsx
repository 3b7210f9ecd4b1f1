import type { ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'

import { getLatinFace, VeltoText } from '@/framework/ui/text/VeltoText'
import { getStatColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

import { type ChartDay, type ChartLayout, LIST_PADDING, PLOT_BOTTOM, PLOT_TOP, SPAN_LABEL_HEIGHT } from './ChartLayout'

const SPAN_LABEL_WIDTH = 70

interface ChartColumnProps {
  day: ChartDay
  index: number
  layout: ChartLayout
  /** What the column says, for screen readers. */
  label: string
  children?: ReactNode
}

/** One column: its tint, its date, and what the chart draws in it. */
export function ChartColumn({ day, index, layout, label, children }: ChartColumnProps) {
  const { dayWidth: width, plotHeight } = layout
  const left = LIST_PADDING + index * width
  const tint = day.chartBgColor ?? (index % 2 ? getStatColor('Gray-08') : undefined)
  // The columns of one phase overlap by a hair, or a seam would show between them.
  const seam = day.spanIndex ? StyleSheet.hairlineWidth : 0
  const tintBox = { left: left - seam, width: width + seam, height: plotHeight, backgroundColor: tint }

  return (
    <>
      {tint ? <View style={[styles.tint, tintBox, !day.chartBgColor && styles.rounded]} /> : null}
      {label ? (
        <View accessible role="img" aria-label={label} style={[styles.column, { left, width }]}>
          {children}
          <View style={[styles.dates, { top: PLOT_TOP + plotHeight + PLOT_BOTTOM }]}>
            <Text allowFontScaling={false} style={[styles.date, { fontSize: layout.dateSize }]}>
              {day.dateStr}
            </Text>
            {day.yearStr.trim() ? (
              <Text allowFontScaling={false} style={styles.year}>
                {day.yearStr}
              </Text>
            ) : null}
          </View>
          {day.spanIndex === 0 && (
            <VeltoText allowFontScaling={false} style={styles.spanLabel}>
              {day.spanLabel}
            </VeltoText>
          )}
        </View>
      ) : null}
    </>
  )
}

const styles = StyleSheet.create({
  tint: { position: 'absolute', top: PLOT_TOP },
  rounded: { borderRadius: 3 },
  // Labels are wider than their column, and must not vanish under the tint of the next.
  column: { position: 'absolute', insetBlock: 0, zIndex: 1 },
  dates: { position: 'absolute', insetInline: -LIST_PADDING },
  date: getLatinFace(getFont('Font-10N-Black20')),
  year: getLatinFace(getFont('Font-10N-Gray55')),
  spanLabel: {
    ...getFont('Font-10N-Gray55'),
    position: 'absolute',
    left: '50%',
    bottom: 0,
    width: SPAN_LABEL_WIDTH,
    height: SPAN_LABEL_HEIGHT,
    marginLeft: -SPAN_LABEL_WIDTH / 2,
  },
})
