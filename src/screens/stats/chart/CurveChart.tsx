/*
 * Draws smooth curves with dots and figures into a chart frame. Days, axis and today become a
 * layout, and the series are laid out on it once, for all columns together. The frame gets
 * callbacks that cut out the part for the column indexes it passes, so the drawing and the boxes
 * around the figures rest on the same points.
 */
import { Path } from 'react-native-svg'

import { getCurvePath } from '@/framework/charts/curve'
import type { ValueAxis } from '@/framework/charts/valueAxis'
import { useToday } from '@/framework/store/hooks'
import { getFont } from '@/resources/fonts'

import { circle, getNumeralBox } from '../shapes'
import { Numerals } from '../SvgBatches'
import { ChartFrame } from './ChartFrame'
import { type ChartDay, type ChartSize, getLayout } from './ChartLayout'
import { type Curve, layOutCurves, type Series, sliceCurve } from './curves'
import type { ChartMarkLine } from './MarkLines'

const DOT_RADIUS = 3
/** The label of a morning's reading begins before its column. */
const LEAD_IN = 6

interface CurveChartProps {
  size: ChartSize
  /**
   * Matched to the columns of each series by index alone, so both must have the same order and
   * length.
   */
  days: readonly ChartDay[]
  /** Later ones lie on top. */
  series: readonly Series[]
  axis: ValueAxis
  inverted?: boolean
  markLines: readonly ChartMarkLine[]
  getValueLabel: (value: number) => string
}

/** One or more smooth curves over the same days. */
export function CurveChart({ size, days, series, axis, inverted, markLines, getValueLabel }: CurveChartProps) {
  const today = useToday()
  const layout = getLayout(days, axis, { ...size, today, inverted, leadIn: LEAD_IN })
  const curves = layOutCurves(series, layout)
  return (
    <ChartFrame
      days={days}
      layout={layout}
      markLines={markLines}
      getValueLabel={getValueLabel}
      content={{
        describe: (index) =>
          series
            .flatMap(({ columns }) => columns[index] ?? [])
            .map(({ valueStr }) => valueStr)
            .join(', '),
        draw: (indexes) => curves.map((curve) => <CurveSlice key={curve.color} curve={curve} indexes={indexes} />),
        getLabelBoxes: (indexes) =>
          curves.flatMap((curve) => getFigures(curve, indexes).map((figure) => getNumeralBox(figure, curve.fontSize))),
      }}
    />
  )
}

/**
 * Takes the indexes as one unbroken span from smallest to largest. A point whose label found no
 * room gives no figure but keeps its dot.
 */
function getFigures(curve: Curve, indexes: readonly number[]) {
  const { own } = sliceCurve(curve, Math.min(...indexes), Math.max(...indexes))
  return own.flatMap(({ label, valueStr }) => (label ? { ...label, value: valueStr } : []))
}

/**
 * The line runs through `around`, up to two points further on either side, so it crosses columns
 * without readings and bends alike in adjoining slices. Dots come from `own` alone.
 */
function CurveSlice({ curve, indexes }: { curve: Curve; indexes: readonly number[] }) {
  const { own, around } = sliceCurve(curve, Math.min(...indexes), Math.max(...indexes))
  return (
    <>
      <Path d={getCurvePath(around)} stroke={curve.color} strokeWidth={1.5} fill="none" />
      <Path d={own.map(({ x, y }) => circle(x, y, DOT_RADIUS)).join('')} fill={curve.color} />
      <Numerals
        numerals={getFigures(curve, indexes)}
        font={{ ...getFont('Font-12N-Gray60'), fontSize: curve.fontSize }}
      />
    </>
  )
}
