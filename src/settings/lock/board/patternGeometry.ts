import type { Point } from '@/framework/charts/curve'

/*
 * Places are measured in cells: the grid is 3 wide and 3 high.
 * A pattern is its dots in the order drawn. Its digest is stored and synced, so their names can never change.
 */

/** Row by row from the top left. */
export const DOTS = ['1', '2', '3', '4', '5', '6', '7', '8', '9']

/** Wider than a dot is drawn, but short of the 0.45 at which the line from 1 to 6 passes 2 and 5. */
const REACH = 0.33

export function centreOf(dot: string): Point {
  'worklet'
  const place = Number(dot) - 1
  return { x: (place % 3) + 0.5, y: Math.floor(place / 3) + 0.5 }
}

/** Where the way comes closest to the dot, as a share of the way. Null when the dot stays out of reach. */
function findPassing(dot: string, from: Point, to: Point): number | null {
  'worklet'
  const centre = centreOf(dot)
  const x = to.x - from.x
  const y = to.y - from.y
  const along = ((centre.x - from.x) * x + (centre.y - from.y) * y) / (x * x + y * y || 1)
  const share = Math.min(1, Math.max(0, along))
  return Math.hypot(from.x + share * x - centre.x, from.y + share * y - centre.y) <= REACH ? share : null
}

/** Adds the free dots on the whole way between two touch events, which a quick finger leaves far apart. */
export function extendPattern(pattern: string, from: Point, to: Point): string {
  'worklet'
  const passed: { dot: string; share: number }[] = []
  for (const dot of DOTS) {
    const share = pattern.includes(dot) ? null : findPassing(dot, from, to)
    if (share !== null) passed.push({ dot, share })
  }
  return passed.sort((a, b) => a.share - b.share).reduce((longer, { dot }) => longer + dot, pattern)
}
