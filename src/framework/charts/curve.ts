import { curveMonotoneX, line } from 'd3-shape'

export interface Point {
  x: number
  y: number
}

const traceCurve = line<Point>()
  .x(({ x }) => x)
  .y(({ y }) => y)
  .curve(curveMonotoneX)

/** SVG path data of a smooth curve through points that ascend in x. It never overshoots between two of them. */
export function getCurvePath(points: readonly Point[]): string {
  return traceCurve(points) ?? ''
}
