/**
 * A wheel's position is counted in rows: at 3 the fourth option stands in the middle. An endless wheel counts on in
 * both directions. These functions run on the animation thread.
 */
export interface WheelRange {
  count: number
  loop: boolean
}

/** A fling coasts as far as its speed would carry it in this many seconds. */
const COAST_SECONDS = 0.28
/** In rows a second. A slower finger has only let go of the wheel, not flung it. */
const MIN_FLING_SPEED = 4
/** How many rows a finger can pull a wheel past its end. */
const MAX_OVERPULL = 0.9

export function wrap(row: number, count: number): number {
  'worklet'
  return ((row % count) + count) % count
}

export function limitRow(row: number, { count, loop }: WheelRange): number {
  'worklet'
  return loop ? row : Math.max(0, Math.min(count - 1, row))
}

/** The row nearest to `position` among those that lie a whole number of `period`s from `row`. */
export function nearestRepeat(row: number, period: number, position: number): number {
  'worklet'
  return row + period * Math.round((position - row) / period)
}

/** Past its ends a wheel follows the finger less and less. */
export function resist(position: number, range: WheelRange): number {
  'worklet'
  const end = limitRow(position, range)
  const beyond = position - end
  return end + (MAX_OVERPULL * beyond) / (Math.abs(beyond) + 2)
}

/** The row where a wheel comes to rest when it is let go at `position` with `speed` rows a second. */
export function restingRow(position: number, speed: number, range: WheelRange, stepwise: boolean): number {
  'worklet'
  if (Math.abs(speed) < MIN_FLING_SPEED) return limitRow(Math.round(position), range)
  if (stepwise) return limitRow(speed > 0 ? Math.ceil(position) : Math.floor(position), range)
  return limitRow(Math.round(position + speed * COAST_SECONDS), range)
}

/** In milliseconds: so long that a cubic ease-out starts at the finger's speed. */
export function glideDuration(rows: number, speed: number): number {
  'worklet'
  const distance = Math.abs(rows)
  if (Math.abs(speed) < MIN_FLING_SPEED) return Math.min(400, 180 + 20 * distance)
  return Math.max(180, Math.min(1000, (3000 * distance) / Math.abs(speed)))
}
