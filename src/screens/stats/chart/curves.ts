import { clamp } from '@/engine/cycle/numbers'
import type { Point } from '@/framework/charts/curve'

import { getNumeralWidth } from '../shapes'
import { type ChartLayout, getColumnLeft, LABEL_OVERHANG, LIST_PADDING, PLOT_TOP, scaleX, scaleY } from './ChartLayout'
import { fitFontSize } from './labels'

export interface Reading {
  /** Its time of day places the dot inside the column. */
  time: number
  value: number
  valueStr: string
}

export interface Series {
  color: string
  /** The readings of each column. */
  columns: readonly (readonly Reading[])[]
}

/** `x` counts from the left end of the list, `y` from the top of the chart. */
export interface ChartPoint extends Point {
  valueStr: string
  /** The centre of the label; absent where its neighbours leave it no room. */
  label?: Point
}

export interface Curve {
  color: string
  points: ChartPoint[]
  /** For each column, and once more for the end: how many points lie before it. */
  starts: number[]
  fontSize: number
}

const LABEL_SIZE = 12
/** From a dot to the centre of its label. */
const LABEL_DISTANCE = 14
const VALLEY_DEPTH = 8
/** The course of a curve between two points depends on the point before and the point after them. */
const NEIGHBOURS = 2
/** Further back than this, a label is too far left to be in the way. */
const LABELS_IN_REACH = 6

export function layOutCurves(series: readonly Series[], layout: ChartLayout): Curve[] {
  const labels = series.flatMap(({ columns }) => columns.flat().map(({ valueStr }) => valueStr))
  const fontSize = fitFontSize(labels, layout.dayWidth, LABEL_SIZE)
  return series.map((each) => layOutCurve(each, layout, fontSize))
}

function layOutCurve({ color, columns }: Series, layout: ChartLayout, fontSize: number): Curve {
  const points: ChartPoint[] = []
  const starts = [0]
  columns.forEach((readings, index) => {
    for (const { time, value, valueStr } of readings.length > 1
      ? [...readings].sort((a, b) => a.time - b.time)
      : readings) {
      points.push({ x: getColumnLeft(layout, index) + scaleX(layout, time), y: scaleY(layout, value), valueStr })
    }
    starts.push(points.length)
  })
  placeLabels(points, fontSize, { x: getColumnLeft(layout, columns.length), y: PLOT_TOP + layout.plotHeight })
  return { color, points, starts, fontSize }
}

/** The points of some columns, and the stretch of the curve that decides how it passes through them. */
export function sliceCurve(
  { points, starts }: Curve,
  first: number,
  last: number,
): { own: ChartPoint[]; around: ChartPoint[] } {
  const start = starts[first] ?? 0
  const end = starts[last + 1] ?? start
  return { own: points.slice(start, end), around: points.slice(Math.max(0, start - NEIGHBOURS), end + NEIGHBOURS) }
}

/**
 * Puts each label above its dot. It goes below the dot in a valley, where the curve would cross it, and where an
 * earlier label is in the way. `corner` is the lower right one of the plot.
 */
function placeLabels(points: ChartPoint[], fontSize: number, corner: Point): void {
  const placed: (Point & { reach: number })[] = []
  points.forEach((point, index) => {
    const reach = getNumeralWidth(point.valueStr, fontSize) / 2
    const x = clamp(point.x, LIST_PADDING - LABEL_OVERHANG + reach, corner.x + LABEL_OVERHANG - reach)
    const isFree = (y: number) =>
      y <= corner.y &&
      placed
        .slice(-LABELS_IN_REACH)
        .every((other) => Math.abs(other.x - x) > other.reach + reach || Math.abs(other.y - y) >= fontSize)

    const neighboursY = ((points[index - 1] ?? point).y + (points[index + 1] ?? point).y) / 2
    const side = point.y - neighboursY > VALLEY_DEPTH ? LABEL_DISTANCE : -LABEL_DISTANCE
    const y = [point.y + side, point.y - side].find(isFree)
    if (y === undefined) return
    point.label = { x, y }
    placed.push({ x, y, reach })
  })
}
