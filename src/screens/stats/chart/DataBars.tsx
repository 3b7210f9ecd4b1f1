/*
 * Draws the bars of several columns in one coordinate space, with shapes and numerals handed over
 * in batches. Outer and inner bars share one outline function that differs by inset. The places of
 * the labels are worked out apart from the drawing, so that `getBarLabelBoxes` can report the same
 * places to whoever has to keep clear of them.
 */
import { getColor, getStatColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

import { bar, type Box, getNumeralBox, type Numeral } from '../shapes'
import { Numerals, Shapes } from '../SvgBatches'
import { type ChartLayout, getColumnLeft, PLOT_TOP, scaleH, scaleY } from './ChartLayout'

export const BAR_LABEL_SIZE = 11
const LABEL_HEIGHT = 15

export interface DataBar {
  /** Of its column. */
  index: number
  value: number
  valueStr: string
  /** A second bar inside the first: the bleeding days of a cycle. */
  innerValue?: number
  color?: string
}

interface DataBarsProps {
  bars: readonly DataBar[]
  layout: ChartLayout
  fontSize?: number
}

/** Bars with their labels, as SVG elements. */
export function DataBars({ bars, layout, fontSize = BAR_LABEL_SIZE }: DataBarsProps) {
  const width = Math.ceil(layout.dayWidth * 0.6)
  const middle = (index: number) => getColumnLeft(layout, index + 0.5)
  // Shrinks the bar by the inset on all four sides. With 0.5 for the outer and 1.5 for the inner
  // bar, the inner path stays 1 away from the outer one at the sides and the floor.
  const outline = (index: number, value: number, inset: number) =>
    bar(
      middle(index) - width / 2 + inset,
      PLOT_TOP + layout.plotHeight - inset,
      width - 2 * inset,
      scaleH(layout, value) - 2 * inset,
    )

  const outer = bars.map(({ index, value, color }) => ({
    path: outline(index, value, 0.5),
    fill: color ?? getStatColor('Blue-10'),
    stroke: getStatColor('Blue-30'),
  }))

  // Bars without an inner value drop out here, so positions in this list don't match those in
  // `bars`; each entry carries its own column index.
  const inner = bars.flatMap(({ index, innerValue }) => (innerValue === undefined ? [] : { index, value: innerValue }))
  const innerShapes = inner.map(({ index, value }) => ({
    path: outline(index, value, 1.5),
    fill: getStatColor('Pink-40'),
    stroke: getColor('White'),
  }))
  const figures = getFigures(bars, layout)

  return (
    <>
      <Shapes shapes={[...outer, ...innerShapes]} />
      <Numerals numerals={figures.outer} font={{ ...getFont('Font-11N-Gray60'), fontSize }} />
      <Numerals numerals={figures.inner} font={getFont('Font-11B-Pink40')} />
    </>
  )
}

/**
 * Each `y` is the middle of a label, hence the half heights. Where both values are equal the outer
 * figure is left out, and the inner one speaks for both.
 */
function getFigures(bars: readonly DataBar[], layout: ChartLayout): Record<'outer' | 'inner', Numeral[]> {
  const middle = (index: number) => getColumnLeft(layout, index + 0.5)
  return {
    outer: bars
      .filter(({ value, innerValue }) => value !== innerValue)
      .map((each) => ({
        value: each.valueStr,
        x: middle(each.index),
        y: getLabelTop(each, layout) + LABEL_HEIGHT / 2,
      })),
    inner: bars.flatMap(({ index, innerValue: value }) =>
      value === undefined ? [] : { value, x: middle(index), y: scaleY(layout, value) - LABEL_HEIGHT / 2 },
    ),
  }
}

/**
 * Needs the same bars, layout and font size as the drawing, or the boxes won't fit the figures.
 */
export function getBarLabelBoxes({ bars, layout, fontSize = BAR_LABEL_SIZE }: DataBarsProps): Box[] {
  const { outer, inner } = getFigures(bars, layout)
  return [...outer, ...inner].map((figure) => getNumeralBox(figure, fontSize))
}

/**
 * The top of the upper label. Early in a cycle the two bars are nearly equal, and the outer label moves up for the
 * inner one.
 */
export function getLabelTop({ value, innerValue }: DataBar, layout: ChartLayout): number {
  // With the outer bar's top at 100 and the inner's at 105, the result is min(100, 105 - 15) - 15
  // = 75. The label centres are then 82.5 and 97.5, exactly one label height apart. Equal values
  // need no such room, as one label is drawn.
  const isStacked = innerValue !== undefined && innerValue !== value
  return (
    Math.min(scaleY(layout, value), isStacked ? scaleY(layout, innerValue) - LABEL_HEIGHT : Infinity) - LABEL_HEIGHT
  )
}
