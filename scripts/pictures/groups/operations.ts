// The round buttons of the day's drawer.
import { square } from '../kit/drawing.ts'
import { badge, icon, line } from '../kit/lineIcon.ts'
import { gray, pink, slate, white } from '../kit/palette.ts'
import { glyph } from '../kit/phosphor.ts'
import {
  cross,
  disc,
  drop,
  gradient,
  type Motif,
  pennant,
  play,
  plus,
  ring,
  sprout,
  stop,
  tick,
} from '../kit/shapes.ts'

/**
 * The first argument colours what stands out, the second is the colour of what lies behind it.
 */
type Face = (color: string, ground: string) => string

/**
 * Parts are placed on a grid of 36, so 18 is the centre and a disc of radius 18 touches the edges;
 * square scales them by 40/36.
 */
const button = (...parts: string[]) => square(40, 36, ...parts)
const plain =
  (sign: Motif, size: number): Face =>
  (color) =>
    sign(18, 18, size, color)
/**
 * The sign takes the ground colour, so a pink.main tick on a white drop looks cut out of it. The
 * drop has to come first, because later SVG parts cover earlier ones.
 */
const onDrop =
  (sign: Motif): Face =>
  (color, ground) =>
    drop(18, 17.5, 22, color) + sign(18, 20, 8.5, ground)

const states = (name: string, face: Face) => ({
  [`${name}-gray`]: button(disc(18, 18, 18, gray.light), face(white, gray.main)),
  [`${name}-pink`]: button(
    gradient('#FF8FB3', pink.deep, (paint) => disc(18, 18, 18, paint)),
    face(white, pink.main),
  ),
})

export const periodButtons = { ...states('start', plain(play, 15)), ...states('stop', plain(stop, 15)) }

/**
 * Radius 17.3 plus half the width of 1.4 is 18, so the rims end exactly at the edge of the grid.
 */
export const drawerSigns = {
  add: button(ring(18, 18, 17.3, gray.soft, 1.4, white), plus(18, 18, 14, pink.main)),
  list: line('list-bullets', slate),
  undo: button(ring(18, 18, 17.3, pink.main, 1.4, pink.pale), glyph('arrow-u-up-left-bold', 18, 17.5, 19, pink.main)),
  'pink-circular-white-border': icon(disc(128, 128, 128, white), disc(128, 128, 110, pink.main)),
  'tick-pink-circular-white-border': badge(tick, pink.main),
}

export const operationIcons = {
  ...drawerSigns,
  ...periodButtons,
  ...states('pregnancy-start', plain(sprout, 19)),
  ...states('pregnancy-stop', plain(pennant, 18)),
  ...states('period-stop', onDrop(cross)),
  ...states('period-restart', onDrop(tick)),
}
