import { StyleSheet } from 'react-native'
import Svg, { Path } from 'react-native-svg'

import { getCurvePath } from '@/framework/charts/curve'
import { getStatColor } from '@/resources/colors'

import type { EventChartLayout } from './chartLayout'

/** Room for the dots on the plot's edges. */
const BLEED = 10
const DOT_RADIUS = 3
/** The curve between two dots is shaped by one more on either side. */
const NEIGHBOURS = 2

/**
 * Lines, curve and dots of the columns `from` up to `to`. One drawing of the whole chart would be a bitmap wider than
 * many Android phones can show.
 */
export function ChartCurve({ layout, from, to }: { layout: EventChartLayout; from: number; to: number }) {
  const { days, dots, dayWidth, plotHeight } = layout
  const left = from * dayWidth - (from === 0 ? BLEED : 0)
  const right = to * dayWidth + (to === days.length ? BLEED : 0)
  const before = dots.filter(({ x }) => x < left - DOT_RADIUS).length
  const upTo = dots.filter(({ x }) => x <= right + DOT_RADIUS).length
  const [width, height] = [right - left, plotHeight + 2 * BLEED]

  const lines = Array.from({ length: to - from + 1 }, (_, step) => `M${(from + step) * dayWidth} ${plotHeight}V0`)
  const r = DOT_RADIUS
  const discs = dots
    .slice(before, upTo)
    .map(({ x, y }) => `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`)
  const curve = getCurvePath(dots.slice(Math.max(0, before - NEIGHBOURS), upTo + NEIGHBOURS))

  return (
    <Svg
      aria-hidden
      width={width}
      height={height}
      viewBox={`${left} ${-BLEED} ${width} ${height}`}
      style={[styles.drawing, { left: left - from * dayWidth }]}
    >
      <Path d={lines.join('')} stroke="#E2F4FF" strokeWidth={2} strokeDasharray="10,10" />
      <Path d={curve} fill="none" stroke={getStatColor('Pink-40')} strokeWidth={1.5} />
      <Path d={discs.join('')} fill={getStatColor('Pink-40')} />
    </Svg>
  )
}

const styles = StyleSheet.create({
  drawing: { position: 'absolute', top: -BLEED, pointerEvents: 'none' },
})
