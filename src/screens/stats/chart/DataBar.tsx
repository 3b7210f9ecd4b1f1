/*
 * Renders one column's bar on its own SVG surface, with the labels as native text over it. Heights
 * come from the layout's scale; the bar is measured up from the plot's floor, while the labels are
 * placed from the lower edge of the parent. An optional inner bar shares the floor and pushes the
 * outer label up when the two are close.
 */
import { StyleSheet, Text, View } from 'react-native'
import Svg, { Path } from 'react-native-svg'

import { getLatinFace, VeltoText } from '@/framework/ui/text/VeltoText'
import { getColor, getStatColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

import { bar } from '../shapes'
import { type ChartLayout, PLOT_TOP, scaleH } from './ChartLayout'

export const BAR_LABEL_SIZE = 11
/**
 * Also the least distance between the two labels: bars 100 and 95 high put the outer label at
 * max(100, 95 + 15) = 110.
 */
export const BAR_LABEL_HEIGHT = 15
const LABEL_WIDTH = 60

interface DataBarProps {
  layout: ChartLayout
  value: number
  valueStr: string
  /** A line above the label. */
  caption?: string
  /** A second bar inside the first: the bleeding days of a cycle. */
  innerValue?: number
  color?: string
  /**
   * Affects the outer label only; the inner one and the caption keep the size of their fonts.
   */
  fontSize?: number
}

/** The bar of one column, with its label. */
export function DataBar(props: DataBarProps) {
  const { layout, value, valueStr, caption, innerValue, color = getStatColor('Blue-10'), fontSize } = props
  const width = Math.ceil(layout.dayWidth * 0.6)
  const x = (layout.dayWidth - width) / 2
  const bottom = PLOT_TOP + layout.plotHeight
  const height = scaleH(layout, value)
  const innerHeight = scaleH(layout, innerValue ?? 0)
  // A stroke of width 1 lies half outside its path, so an inset of 0.5 keeps the outer bar at its
  // true size. At 1.5 the white outline of the inner bar starts just where the outer stroke ends.
  const inset = (by: number, outer: number) => bar(x + by, bottom - by, width - 2 * by, outer - 2 * by)
  // Turns a height above the plot's floor into a distance from the bottom of the parent, which has
  // to be `chartHeight` tall.
  const above = (barHeight: number) => ({ bottom: layout.chartHeight - bottom + barHeight })

  // Zero counts as an inner value and still gets its label; only undefined means a single bar.
  const hasInner = innerValue !== undefined
  // Early in a cycle the two bars are nearly alike, and the outer label makes way for the inner.
  const labelBase = hasInner ? Math.max(height, innerHeight + BAR_LABEL_HEIGHT) : height

  return (
    <>
      <Svg width={layout.dayWidth} height={bottom}>
        <Path d={inset(0.5, height)} fill={color} stroke={getStatColor('Blue-30')} />
        {hasInner && <Path d={inset(1.5, innerHeight)} fill={getStatColor('Pink-40')} stroke={getColor('White')} />}
      </Svg>
      <View style={[styles.labels, above(labelBase)]}>
        {caption ? (
          <VeltoText allowFontScaling={false} style={styles.caption}>
            {caption}
          </VeltoText>
        ) : null}
        {value !== innerValue && (
          <Text allowFontScaling={false} style={[styles.label, fontSize ? { fontSize } : undefined]}>
            {valueStr}
          </Text>
        )}
      </View>
      {hasInner && (
        <Text allowFontScaling={false} style={[styles.labels, styles.innerLabel, above(innerHeight)]}>
          {innerValue}
        </Text>
      )}
    </>
  )
}

const styles = StyleSheet.create({
  labels: { position: 'absolute', left: '50%', width: LABEL_WIDTH, marginLeft: -LABEL_WIDTH / 2 },
  caption: getFont('Font-10B-Gray60'),
  label: { ...getLatinFace(getFont('Font-11N-Gray60')), lineHeight: BAR_LABEL_HEIGHT },
  innerLabel: { ...getLatinFace(getFont('Font-11B-Pink40')), lineHeight: BAR_LABEL_HEIGHT },
})
