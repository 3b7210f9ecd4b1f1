// Flow, discharge and stool: shown as simple signs, never as likenesses.
import { mapValues, square } from '../../kit/drawing.ts'
import { blue, brown, gray, grayed, green, leaf, mix, pink, purple, red, white, yellow } from '../../kit/palette.ts'
import {
  blob,
  box,
  disc,
  dots,
  drop,
  dropOutline,
  ellipsis,
  exclamation,
  fill,
  move,
  oval,
  plus,
  ring,
  stroke,
  tick,
  turn,
  within,
  zoom,
} from '../../kit/shapes.ts'
import { toiletRoll } from './body.ts'
import { folder, item, note, onDisc } from './item.ts'

/** A drop that is filled to a share of its height. */
function gauge(share: number, color: string) {
  // The drop is drawn around 0, 0 with y growing downwards, so share 0 gives 9.2 at the bottom and
  // share 1 gives -9.2 at the top. A share of 0.54 gives about -0.74, just above the middle.
  const level = 9.2 - 18.4 * share
  // The surface swells 0.7 above the level on the left half and dips 0.7 below it on the right.
  // The fill is wider than the drop and relies on within to trim it.
  const wave = fill(`M-8 ${level}q4-1.4 8 0t8 0V10H-8Z`, color)
  return move(
    24,
    23.5,
    1.62,
    fill(dropOutline, white),
    within(fill(dropOutline, white), wave),
    stroke(dropOutline, color, 1.1),
  )
}

/**
 * White, so it shows only on a coloured drop; it is placed for one centred near 24, 23.5.
 */
const gleam = stroke('M17.5 27.5Q18 32 22 33.5', white, 1.8)

/**
 * The share for 40 is 1.1 on purpose of the wave: its level of -11.04 lifts even the dip past the
 * top at -9.2, leaving the drop full. In 50 a drop in the ground colour sits behind the smaller
 * one and cuts a gap between the two, so ground must match the disc.
 */
const levels = (ground: string, color: string) => ({
  10: onDisc(ground, gauge(0.16, color)),
  20: onDisc(ground, gauge(0.34, color)),
  30: onDisc(ground, gauge(0.54, color)),
  40: onDisc(ground, gauge(1.1, color), gleam),
  50: onDisc(
    ground,
    drop(20, 23.5, 29, color),
    drop(33, 29, 21, ground),
    drop(33, 29.3, 17, color),
    drop(34, 13.5, 9, color),
    move(-3, 0, 1, gleam),
  ),
})

/**
 * The keys become the last part of each picture's path, so renaming one renames the picture. Three
 * of the colours also appear in the category drawing.
 */
const flowColors = {
  pink: '#FF7CA8',
  orange: '#FF9B6B',
  red: '#FB4C4C',
  'dark-red': '#A02D2D',
  brown: '#5C2D2A',
  black: '#332C2C',
}

const clock = item(pink, ring(24, 24, 13, pink.main, 3, white), stroke('M24 17V24L29 27', pink.main, 2.6))

/**
 * The three folders have different paths, so spreading them into one record loses nothing. Folder
 * makes a grey twin for the category alone, which is why time-gray is passed in by hand.
 */
export const menstruation = {
  ...folder('state/menstruation/amount', item(pink, gauge(0.54, pink.main)), levels(pink.pale, pink.main)),
  ...folder(
    'state/menstruation/color',
    item(
      pink,
      drop(24, 16, 16, flowColors.red),
      drop(16, 29.5, 16, flowColors.pink),
      drop(32, 29.5, 16, flowColors['dark-red']),
    ),
    mapValues(flowColors, (color) => item(pink, drop(24, 23.5, 31, color), gleam)),
  ),
  ...folder('period', item(pink, drop(24, 23.5, 31, pink.main), gleam), { time: clock, 'time-gray': grayed(clock) }),
}

/**
 * Sets the thick and bean-curd-residue signs slightly apart from the pure white ones.
 */
const CREAM = '#FFF8E7'

/** Each texture, and the colour that tells it from the others where it is only a few points wide. */
const textures: Record<string, [sign: string, color: string]> = {
  dry: [move(24, 23.5, 1.45, stroke(dropOutline, white, 1.6)) + stroke('M13 12L35 36', white, 2.4), gray.main],
  thick: [
    blob(
      'M12 14H36Q35 18 33 19V25A2.2 2.2 0 0 1 28.6 25V21H24.6V33A2.8 2.8 0 0 1 19 33V22Q17 19 15 20Q12 18 12 14Z',
      CREAM,
      2,
    ),
    yellow.main,
  ],
  latex: [drop(24, 20, 21, white) + oval(24, 35, 12, 3.2, white), purple.main],
  aqueous: [stroke([16, 24, 32].map((y) => `M12 ${y}q3-3.5 6 0t6 0t6 0t6 0`).join(''), white, 2.8), blue.main],
  'egg-white': [blob('M15 11H33Q25.5 15 25 24Q25.5 33 33 37H15Q22.5 33 23 24Q22.5 15 15 11Z', white, 2.4), green.main],
  'with-blood': [drop(24, 23.5, 29, white) + drop(25.5, 28, 11, red.deep) + disc(20, 24, 1.4, red.deep), red.main],
  foam: [
    ring(19, 28, 7, white, 2.4) +
      ring(30, 17, 5, white, 2.4) +
      ring(33, 31, 3.2, white, 2.2) +
      ring(17.5, 14.5, 2.2, white, 2),
    '#56B3CA',
  ],
  'bean-curd-residue': [
    blob('M13 28l4-3l4 3l-1 5h-5ZM27 29l4-4l5 3l-1 5l-6 1ZM20 16l5-3l4 4l-2 4h-6Z', CREAM, 3) +
      dots('13,19 35,18 24,37', 1.8, CREAM),
    brown.soft,
  ],
  increase: [drop(19.5, 24, 25, white) + stroke('M34.5 32V16M30 20.5L34.5 16L39 20.5', white, 2.6), pink.main],
  other: [drop(24, 23.5, 29, white) + ellipsis(24, 27.5, 13, purple.main), leaf.main],
}

/**
 * The ground for the state and shape pictures; the amount pictures use the pale purple instead.
 */
const DISCHARGE = '#C3C9F3'
/**
 * Slightly smaller than the category's drop and a little up and to the left, which leaves room for
 * the note at 33, 33.
 */
const whiteDrop = drop(23, 23, 28, white)

/**
 * Shapes take just the sign from each texture and share one ground. The texture's own colour is
 * left for the heat map cells.
 */
export const discharge = {
  ...folder(
    'state/leucorrhea/amount',
    item(purple, gauge(0.54, purple.soft)),
    levels(purple.pale, mix(purple.soft, purple.main, 0.4)),
  ),
  ...folder('state/leucorrhea/state', onDisc(DISCHARGE, drop(24, 23.5, 29, white)), {
    normal: onDisc(DISCHARGE, whiteDrop, note(tick, green.main)),
    abnormal: onDisc(DISCHARGE, whiteDrop, note(exclamation, pink.main)),
  }),
  ...folder(
    'state/leucorrhea/shape',
    onDisc(DISCHARGE, drop(24, 23.5, 29, white), stroke('M18 28q3-3 6 0t6 0', purple.main, 1.9)),
    mapValues(textures, ([sign]) => onDisc(DISCHARGE, sign)),
  ),
}

/**
 * Signs are functions here because each is drawn in two colourings: brown on a disc, and white on
 * a coloured cell. Only sausage uses detail, for the creases across it.
 */
const stools: Record<string, [sign: (color: string, detail: string) => string, color: string]> = {
  block: [(color) => dots('16,19 31,17 24,28', 4.4, color) + dots('13.5,30 34.5,29', 3.4, color), brown.deep],
  'soft-block': [(color) => dots('13.5,28 19,23 24,27 28,20 34,22 22,21', 5.4, color), brown.main],
  sausage: [
    (color, detail) =>
      turn(-22, 24, 24, box(8, 18, 32, 12, 6, color), stroke('M17 18l1.5 5M24 30l-1-5M31 18l-1 5', detail, 1.6)),
    yellow.main,
  ],
  banana: [(color) => stroke('M14 16Q16 34 35 31', color, 9.5), green.main],
  mushy: [
    (color) => dots('15,29 33,29 24,29', 6, color) + dots('20,22 28,23', 5.5, color) + dots('34,16 13,18', 1.8, color),
    pink.main,
  ],
  fluid: [
    (color) =>
      fill('M9 32C9 27 17 29 22 27C30 25 39 28 39 32S30 36 25 37S9 37 9 32Z', color) +
      drop(20, 17, 11, color) +
      drop(30, 19, 8, color),
    blue.main,
  ],
}

const swirl =
  box(11, 28, 26, 9, 4.5, brown.main) +
  box(14.5, 21, 19, 9, 4.5, brown.soft) +
  blob('M19 21Q18 17 23 15Q25 13 24.5 11Q31 15 29 21Z', brown.main, 2)

/**
 * The shapes share one mixed brown, with pale brown for the detail, which matches the disc behind
 * so that creases look cut through.
 */
export const stool = {
  ...folder('state/excrement/state', onDisc(brown.light, toiletRoll), {
    normal: onDisc(brown.light, toiletRoll, note(tick, green.main)),
    abnormal: onDisc(brown.light, toiletRoll, note(exclamation, pink.main)),
  }),
  ...folder(
    'state/excrement/shape',
    item(brown, swirl),
    mapValues(stools, ([sign]) => item(brown, sign(mix(brown.main, brown.soft, 0.5), brown.pale))),
  ),
}

/**
 * Enlarges the sign by 1.2 about the centre, so one reaching from x 9 to 39 then spans 6 to 42 and
 * still fits the cell. The cells reuse paths found in discharge and stool, so merging those
 * records with statIcons would overwrite pictures.
 */
const swatch = (sign: string, color: string) => square(20, 48, box(0, 0, 48, 48, 10, color), zoom(1.2, 24, 24, sign))

/** The cells of the year's heat map. */
export const statIcons = Object.fromEntries([
  ...Object.entries(textures).map(
    ([name, [sign, color]]) => [`state/leucorrhea/shape/${name}`, swatch(sign, color)] as const,
  ),
  ['state/leucorrhea/shape/more', swatch(plus(24, 24, 24, white), gray.deep)] as const,
  ...Object.entries(stools).map(
    ([name, [sign, color]]) => [`state/excrement/shape/${name}`, swatch(sign(white, color), color)] as const,
  ),
])
