/** What a wheel measures unless it is told otherwise. */
export const WHEEL_HEIGHT = 160
export const WHEEL_ROW_HEIGHT = 36

export interface WheelShape {
  height: number
  rowHeight: number
  /** Without it the rows lie on a drum. With it they lie flat, and those off the middle have this scale and opacity. */
  flat?: { scale: number; opacity: number }
}

const QUARTER_TURN = Math.PI / 2
const DRUM_SIDE_SCALE = 16 / 18

/** The drum is a little larger than its window, so that the rows at the edge can still be read. */
function drumRadius({ height }: WheelShape): number {
  'worklet'
  return height * 0.58
}

/** Turns an offset below the middle, in points, into a number of rows. */
export function rowsAt(offset: number, shape: WheelShape): number {
  'worklet'
  if (shape.flat) return offset / shape.rowHeight
  const radius = drumRadius(shape)
  return (Math.asin(Math.max(-1, Math.min(1, offset / radius))) * radius) / shape.rowHeight
}

/** Rows further than this from the middle are out of sight. One row is added for wheels whose middle is off centre. */
export function visibleRows(shape: WheelShape): number {
  'worklet'
  return Math.ceil(rowsAt(shape.height / 2, shape)) + 1
}

/** The look of a row that is `distance` rows below the middle. */
export function rowLook(distance: number, shape: WheelShape) {
  'worklet'
  const away = Math.min(1, Math.abs(distance))
  if (shape.flat) {
    const scale = 1 + (shape.flat.scale - 1) * away
    return {
      opacity: 1 + (shape.flat.opacity - 1) * away,
      transform: [{ translateY: distance * shape.rowHeight }, { scaleX: scale }, { scaleY: scale }],
    }
  }
  const radius = drumRadius(shape)
  const angle = Math.max(-QUARTER_TURN, Math.min(QUARTER_TURN, (distance * shape.rowHeight) / radius))
  const facing = Math.cos(angle)
  const scale = 1 + (DRUM_SIDE_SCALE - 1) * away
  return {
    opacity: Math.max(0, (facing - 0.35) / 0.65),
    transform: [{ translateY: radius * Math.sin(angle) }, { scaleX: scale }, { scaleY: scale * facing }],
  }
}
