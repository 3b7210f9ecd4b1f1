// The companions on the home screen. An animal peeks over the status board and holds it with its paws.
import { type Drawing, square } from '../kit/drawing.ts'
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
import { blossom } from './logo.ts'

type Animal = { fur: string; edge: string; ears: string; markings?: string; nose?: string; points?: number }

const HEAD = 'M55 21C72 21 83 33 83 47C83 60 70 66 55 66S27 60 27 47C27 33 38 21 55 21Z'

/** On a grid of 110, where the board lies from 10 to 100 across and from 56 to 88 down. */
function animal(name: string, { fur, edge, ears, markings = '', nose, points = 110 }: Animal): Record<string, Drawing> {
  const part = (d: string) => stroke(d, edge, 1.3, fur)
  const face = [
    mirrored(
      55,
      oval(43.5, 42.5, 2.3, 2.7, ink),
      disc(44.2, 41.5, 0.8, white),
      fade(0.7, oval(36.5, 48.5, 4.4, 2.8, pink.soft)),
    ),
    nose ?? oval(55, 45.5, 2.6, 1.9, ink) + mirrored(55, stroke('M55 47C55 51 51.5 51.5 50.3 49.8', ink, 1.2)),
  ]
  const paw = part('M19 57C19 49 33 49 33 57C33 65 19 65 19 57Z') + stroke('M24 59.5V62M28 59.5V62', edge, 1.1)
  const foot =
    part('M31 93C31 82 47 82 47 93C47 103 31 103 31 93Z') +
    oval(39, 95, 3.4, 2.8, pink.light) +
    dots('35,90.5 39,88.8 43,90.5', 1.3, pink.light)
  return {
    [`${name}-bg`]: square(
      points,
      110,
      part('M36 62H74Q82 98 55 98T36 62Z'),
      ears,
      part(HEAD),
      within(fill(HEAD, fur), markings),
      ...face,
    ),
    [`${name}-fg`]: square(points, 110, mirrored(55, paw, foot)),
  }
}

const BUNNY = { fur: '#FFFAFA', edge: '#EDB9C8' }
const CAT = { fur: '#FFDFA8', edge: '#E9AE5C' }
const KOALA = { fur: '#D3DCEA', edge: '#9FAFC8' }
const BEAR = { fur: '#DDB48C', edge: brown.main }
const DEER = { fur: '#F5C398', edge: '#D39560' }

const animals = {
  ...animal('bunny', {
    ...BUNNY,
    // The setup screens draw it larger.
    points: 220,
    ears: mirrored(
      55,
      turn(
        -13,
        45,
        28,
        stroke('M39 30C33 14 38 1.5 45 1.5S56 14 51 30Z', BUNNY.edge, 1.3, BUNNY.fur),
        oval(45, 16, 3.2, 9.5, pink.light),
      ),
    ),
    nose:
      blob('M53.3 45H56.7L55 46.8Z', pink.main, 1.6) +
      mirrored(55, stroke('M55 47.5C55 51 51.8 51.5 50.6 49.9', ink, 1.2)),
  }),
  ...animal('cat', {
    ...CAT,
    ears: mirrored(
      55,
      stroke('M29 39Q26 22 31 13Q43 15 50 24Z', CAT.edge, 1.3, CAT.fur),
      blob('M33 29Q32 23 33.5 18.5Q39 20 42 24Z', pink.soft, 1),
    ),
    markings:
      oval(55, 53, 13, 11, '#FFF7E6') +
      stroke('M55 22V30M48.5 23V28M61.5 23V28', yellow.deep, 2.6) +
      mirrored(55, stroke('M27 41L33 42M27 45.5H31', yellow.deep, 1.8)),
  }),
  ...animal('koala', {
    ...KOALA,
    ears: mirrored(55, ring(27, 29, 14, KOALA.edge, 1.3, KOALA.fur), disc(27.5, 30, 8.5, pink.pale)),
    nose: oval(55, 44.5, 5, 6.5, '#566881') + oval(53.5, 41.5, 1.2, 1.8, gray.main),
  }),
  ...animal('bear', {
    ...BEAR,
    ears: mirrored(55, ring(34, 25, 9.5, BEAR.edge, 1.3, BEAR.fur), disc(34, 25, 5, brown.pale)),
    markings: oval(55, 48.5, 9, 7.5, brown.pale),
  }),
  ...animal('dear', {
    ...DEER,
    ears: mirrored(
      55,
      stroke('M46 24Q40 16 41 5M42 16Q36 15 34 10M41 12Q46 11 47.5 7', brown.deep, 3),
      stroke('M34 36Q19 37 15 24Q30 19 38 29Z', DEER.edge, 1.3, DEER.fur),
      fill('M31 32Q23 32 20.5 26.5Q28 25 33 29Z', pink.light),
    ),
    markings: mirrored(55, oval(43, 51, 14, 14, '#FFF3E6')) + dots('55,27 50,30.5 60,30.5', 1.5, white),
  }),
}

const pattern = (...parts: string[]) => square(48, 40, ...parts)

const smile = (x: number, y: number) =>
  mirrored(x, disc(x - 3.6, y, 1, ink), fade(0.6, oval(x - 6, y + 2.2, 1.6, 1, pink.main))) +
  stroke(`M${x - 1.5} ${y + 1.6}q1.5 1.6 3 0`, ink, 0.9)

const potted = (hue: Hue, ...plant: string[]) =>
  pattern(
    ...plant,
    blob('M11.5 27H28.5L26.5 38.5H13.5Z', hue.light, 3),
    box(8.5, 24, 23, 4.6, 2, hue.soft),
    smile(20, 32.5),
  )

const blade = (degrees: number, length: number, color: string) =>
  turn(
    degrees,
    20,
    25,
    fill(`M20 26Q11 ${26 - length * 0.65} 20 ${25 - length}Q29 ${26 - length * 0.65} 20 26Z`, color),
  )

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

const SOCK = 'M0 0H11V19Q11 23 8 26L2 31C-3 35-10 28-5 23L0 18Z'
const sock = (x: number, y: number, hue: Hue) =>
  `<g transform="translate(${x} ${y})">${within(fill(SOCK, white), fill(SOCK, hue.soft), box(-1, 0, 13, 4, 0, hue.main), stroke('M0 8H11M0 12H11', white, 1.6), disc(-4, 30, 6, hue.main), disc(12, 23, 4.5, hue.main))}</g>`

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

const tree = (...crown: string[]) =>
  pattern(oval(20, 38.5, 10, 1.5, leaf.light), box(18, 22, 4, 17, 1.5, brown.main), ...crown)
const billow = (color: string) => disc(20, 11, 10, color) + dots('11.5,20 28.5,20 20,21', 8.5, color)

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

export const characterIcons = { ...animals, ...plants, ...fruits, ...things, ...trees }

/** The cell of the pattern chooser, and the board that an animal holds in it. Both take the cell's whole box. */
export const patternFrames = {
  'character-frame-outer': square(60, 60, box(0, 0, 60, 60, 16, gray.pale), box(1, 1, 58, 58, 15, '#F8FAFF')),
  'character-frame-inner-low': square(
    60,
    110,
    box(10, 56, 90, 32, 12, blue.soft),
    box(11.5, 57.5, 87, 29, 10.5, blue.pale),
  ),
}
