/*
 * Draws plants, fruits, household things and trees as companions and joins them with the animals
 * into one set. Each group has a small helper for what its members share, such as a pot, a stalk
 * or a trunk, and many of the pictures get the same smiling face. Nearly all of it relies on
 * painting order: what comes later hides the loose ends of what came before.
 */
import { square } from '../kit/drawing.ts'
import { blue, brown, gray, green, type Hue, ink, leaf, mix, pink, red, white, yellow } from '../kit/palette.ts'
import {
  blob,
  box,
  disc,
  dots,
  drop,
  fade,
  fill,
  heart,
  mirrored,
  oval,
  ring,
  stroke,
  turn,
  within,
} from '../kit/shapes.ts'
// The companions on the home screen that are a single picture.
import { animals } from './homeAnimals.ts'
import { blossom } from './logo.ts'

/**
 * Coordinates run from 0 to 40, and the result is 48 in size.
 */
const pattern = (...parts: string[]) => square(48, 40, ...parts)

/**
 * The given point lies midway between the eyes. The cheeks reach 7.6 to either side, so the
 * surface beneath should be at least about 15 wide there.
 */
const smile = (x: number, y: number) =>
  mirrored(x, disc(x - 3.6, y, 1, ink), fade(0.6, oval(x - 6, y + 2.2, 1.6, 1, pink.main))) +
  stroke(`M${x - 1.5} ${y + 1.6}q1.5 1.6 3 0`, ink, 0.9)

/**
 * The plant comes first so that the rim, from 24 to 28.6, hides the stem ends at 25 or 26.
 */
const potted = (hue: Hue, ...plant: string[]) =>
  pattern(
    ...plant,
    blob('M11.5 27H28.5L26.5 38.5H13.5Z', hue.light, 3),
    box(8.5, 24, 23, 4.6, 2, hue.soft),
    smile(20, 32.5),
  )

/**
 * The tip lies at 25 minus the length, so 24 reaches up to y 1. The width stays 9 at any length,
 * as the control points are fixed at 11 and 29 and the curve goes half as far. Blades turn about
 * 20, 25, near their foot, and so fan out of the pot.
 */
const blade = (degrees: number, length: number, color: string) =>
  turn(
    degrees,
    20,
    25,
    fill(`M20 26Q11 ${26 - length * 0.65} 20 ${25 - length}Q29 ${26 - length * 0.65} 20 26Z`, color),
  )

/**
 * In plant-3 the outer blades come first, so the upright one ends up in front.
 */
const plants = {
  'plant-1': potted(
    pink,
    stroke('M20 25V13', leaf.deep, 1.8),
    fill('M20 18C11 19 6 14 6 7C14 6 20 10 20 18Z', leaf.soft),
    fill('M20 15C19 6 25 1 34 2C35 10 29 16 20 15Z', leaf.main),
  ),
  'plant-2': potted(
    yellow,
    stroke('M20 25V10', leaf.main, 10),
    stroke('M17 19H13Q10 19 10 16V12M23 17H27Q30 17 30 14V11', leaf.main, 4.4),
    stroke('M18.3 11V13M21.7 15V17M18.3 19V21', leaf.light, 1),
    blossom(22, 5, 9, pink.main, yellow.soft),
  ),
  'plant-3': potted(
    blue,
    blade(-58, 18, leaf.soft),
    blade(58, 18, leaf.soft),
    blade(-28, 22, green.main),
    blade(28, 22, green.main),
    blade(0, 24, leaf.main),
  ),
  'plant-4': potted(
    green,
    blade(-48, 15, leaf.soft),
    blade(48, 15, leaf.soft),
    stroke('M20 25V12', leaf.deep, 1.8),
    blossom(20, 10, 19, pink.soft, yellow.main),
  ),
}

/**
 * Takes the height where the stalk meets the fruit. The fruit is drawn afterwards and covers the
 * foot: the pear passes 8 and its top is at 7.
 */
const stalk = (y: number) =>
  stroke(`M20 ${y}Q20 ${y - 3} 18.5 ${y - 5}`, brown.deep, 1.8) + fill(`M20 ${y - 1}q1-7 10-5q-2 7-10 5Z`, leaf.main)

const fruits = {
  pear: pattern(
    stalk(8),
    fill('M20 7C27 7 26 15 30 20C37 30 31 39.5 20 39.5S3 30 10 20C14 15 13 7 20 7Z', '#DDE388'),
    smile(20, 27),
  ),
  orange: pattern(
    stalk(10),
    oval(20, 24.5, 16.5, 15, '#FFB454'),
    dots('28,16 31,19 27.5,19.5', 0.7, yellow.deep),
    smile(20, 26),
  ),
  strawberry: pattern(
    fill('M20 9C30 6 36 12 35 20C34 29 26 39.5 20 39.5S6 29 5 20C4 12 10 6 20 9Z', '#FF8794'),
    dots('10,18 30,18 15,17 25,17 13,30 27,30 20,34 20,18.5', 0.8, yellow.pale),
    blob('M20 7L29 6L26 10L27 13L22 11.5L20 14.5L18 11.5L13 13L14 10L11 6Z', leaf.main, 1.6),
    stroke('M20 7L21 2', leaf.deep, 2),
    smile(20, 24),
  ),
}

/**
 * Starts at the upper left corner of the cuff, with the toe reaching nearly 7 to the left of it,
 * so leave that much room when placing a sock.
 */
const SOCK = 'M0 0H11V19Q11 23 8 26L2 31C-3 35-10 28-5 23L0 18Z'
/**
 * The outline is both clip and base colour. Heel and toe are full discs that stick out past it and
 * are trimmed to its curve.
 */
const sock = (x: number, y: number, hue: Hue) =>
  `<g transform="translate(${x} ${y})">${within(fill(SOCK, white), fill(SOCK, hue.soft), box(-1, 0, 13, 4, 0, hue.main), stroke('M0 8H11M0 12H11', white, 1.6), disc(-4, 30, 6, hue.main), disc(12, 23, 4.5, hue.main))}</g>`

/**
 * The cup's handle is a whole ring, and the body painted over it leaves just the right part
 * visible.
 */
const things = {
  socks: pattern(sock(10, 2, blue), sock(24, 7, pink)),
  cup: pattern(
    stroke('M15 11q-2-2.5 0-4.5t0-4.5M23 11q-2-2.5 0-4.5t0-4.5', gray.soft, 1.6),
    ring(31, 25.5, 5.5, green.main, 3),
    blob('M7 16H30V31Q30 38 23 38H14Q7 38 7 31Z', green.soft, 3),
    box(5.5, 14.5, 26, 3.5, 1.7, green.main),
    smile(18.5, 26),
  ),
  bottle: pattern(
    box(15.5, 1, 9, 6, 2, brown.soft),
    blob('M17 8H23V11Q30 13 30 19V34Q30 38 26 38H14Q10 38 10 34V19Q10 13 17 11Z', blue.light, 3),
    box(8.5, 20, 23, 14, 0, blue.pale),
    heart(20, 15.5, 5, pink.main),
    smile(20, 26),
  ),
}

/**
 * The crown follows the trunk and hides its top, which starts at 22.
 */
const tree = (...crown: string[]) =>
  pattern(oval(20, 38.5, 10, 1.5, leaf.light), box(18, 22, 4, 17, 1.5, brown.main), ...crown)
/**
 * Four overlapping discs of one colour that merge into a cloud from x 3 to 37.
 */
const billow = (color: string) => disc(20, 11, 10, color) + dots('11.5,20 28.5,20 20,21', 8.5, color)

/**
 * The last tree skips the shared helper because its trunk is curved.
 */
const trees = {
  'tree-1': tree(disc(20, 15.5, 14.5, leaf.soft), stroke('M20 30V15M20 24L14.5 19M20 20L25 15.5', brown.main, 2)),
  'tree-2': tree(
    blob('M20 14L33 31H7Z', green.deep, 3),
    blob('M20 8L30 22H10Z', green.main, 3),
    blob('M20 2.5L27 13H13Z', mix(green.main, white, 0.3), 3),
  ),
  'tree-3': tree(
    billow(pink.light),
    blossom(15, 11, 7, white, pink.main),
    blossom(27, 19, 8, white, pink.main),
    blossom(13, 22, 6, pink.main, white),
    disc(24, 8, 1.4, pink.main),
  ),
  'tree-4': tree(billow(leaf.main), dots('16,9 25,13 11,20 20,21 30,22', 2.2, red.soft)),
  'tree-5': tree(drop(20, 16.5, 32, yellow.soft), stroke('M20 33V13M20 26L15 21.5M20 21L24.5 17', yellow.deep, 1.8)),
  'tree-6': pattern(
    oval(20, 38.5, 12, 1.5, yellow.light),
    stroke('M18 37.5Q22 26 20 13', brown.soft, 3.6),
    mirrored(
      20,
      fill('M20 13Q8 8 3 21Q11 15 20 15Z', leaf.main),
      fill('M20 14Q17 0 5 6Q13 8 19 15Z', leaf.soft),
      fill('M20 13Q10 16 11 26Q15 19 21 15Z', leaf.deep),
    ),
    dots('18,16 22,16.5', 2, brown.deep),
  ),
}

/**
 * The groups share one set of names, and a repeated name would replace the earlier picture.
 */
export const characterIcons = { ...animals, ...plants, ...fruits, ...things, ...trees }
