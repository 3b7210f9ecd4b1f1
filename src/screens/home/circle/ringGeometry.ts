/** The measures of the ring. Angles are degrees, clockwise from the top. */
import type { Point } from '@/framework/charts/curve'

export const BAND_WIDTH = 36
export const DOT_SIZE = 22

const SLOT_LENGTH = 24
/** Between the band and the centre disc, where the pointer runs. */
const POINTER_LANE = 28
/** On a small phone the lane gives up to half of itself, so that the centre still holds its three lines. */
const LEAST_CENTRE = 92

export interface RingSizes {
  /** The diameters of the three discs. */
  outer: number
  inner: number
  centre: number
  /** The radius of the circle on which the days stand. */
  radius: number
  /** A ring of more days than this is thinned out. */
  detailCap: number
  /** How many full dots go round a thinned ring. */
  slots: number
}

export function getRingSizes(width: number, height: number, isLongScreen: boolean): RingSizes {
  const base = Math.min(width, height)
  const outer = base - Math.max(base / 4, isLongScreen ? 70 : 50)
  const inner = outer - 2 * BAND_WIDTH
  const radius = (outer - BAND_WIDTH) / 2
  const detailCap = isLongScreen ? 34 : 31
  const slots = Math.max(6, Math.min(detailCap, Math.floor(getArcLength(radius, 360) / SLOT_LENGTH)))
  const centre = Math.max(inner - 2 * POINTER_LANE, Math.min(LEAST_CENTRE, inner - POINTER_LANE))
  return { outer, inner, centre, radius, detailCap, slots }
}

export function getArcLength(radius: number, degrees: number): number {
  return (Math.PI * radius * degrees) / 180
}

/** Below 1 on a ring so small that full dots a step apart would cover each other's dates. */
export function getDotScale(radius: number, step: number): number {
  return Math.min(1, Math.max(0.75, getArcLength(radius, step) / SLOT_LENGTH))
}

/** A point of the circle with that radius around (`centre`, `centre`). */
export function getPointAt(centre: number, radius: number, degrees: number): Point {
  const radians = (degrees * Math.PI) / 180
  return { x: centre + radius * Math.sin(radians), y: centre - radius * Math.cos(radians) }
}

/** The place of a box whose middle is on that circle. `half` is half its side. */
export function calcPos(centre: number, radius: number, half: number, degrees: number) {
  const { x, y } = getPointAt(centre, radius, degrees)
  return { left: x - half, top: y - half }
}

export function getDegreeOf(centre: number, { x, y }: Point): number {
  return (Math.atan2(x - centre, centre - y) * 180) / Math.PI
}

/** The shorter way round from one angle to another; negative against the clock. */
export function getTurn(from: number, to: number): number {
  return to - from - 360 * Math.round((to - from) / 360)
}
