// The mark: a sleeping moon that holds a blossom of five drops.
import { square } from '../kit/drawing.ts'
import { pink, white, yellow } from '../kit/palette.ts'
import { around, blob, box, disc, drop, fade, gradient, move, stroke, turn, zoom } from '../kit/shapes.ts'

const DAWN = '#FFA9A0'
const ROSE = '#FF5C97'

/** Five petals around a point, `size` across. */
export const blossom = (x: number, y: number, size: number, petals: string, middle: string) =>
  move(x, y, size / 40, around(5, 0, 0, turn(180, 0, -11, drop(0, -11, 18.5, petals))), disc(0, 0, 3.8, middle))

const CRESCENT = 'M42 19.5A32 32 0 1 0 80.5 58A27.6 27.6 0 0 1 42 19.5Z'

/** On a grid of 100. */
const mark = (moon: string, face: string, petals: string) =>
  blob(CRESCENT, moon, 3) +
  stroke('M28 55Q31 62.5 39 61.5', face, 2.4) +
  fade(0.35, disc(35, 69.5, 3.8, face)) +
  turn(14, 62, 38, blossom(62, 38, 33, petals, yellow.soft))

const whiteMark = move(0.5, -1, 1, mark(white, pink.main, white))
const ground = (radius: number) => gradient(DAWN, ROSE, (paint) => box(0, 0, 100, 100, radius, paint))

/** The mark on its ground, on a grid of 100. */
export const logoTile = (radius: number) => ground(radius) + zoom(0.92, 50, 50, whiteMark)

const roundLogo = square(80, 100, logoTile(50))

export const logos = {
  logo: roundLogo,
  'logo-icon': roundLogo,
  'logo-icon-with-round-bg': square(
    80,
    100,
    disc(50, 50, 50, pink.pale),
    zoom(0.9, 50, 50, mark(pink.main, white, pink.soft)),
  ),
  'logo-with-frame': square(96, 100, logoTile(24)),
}

/** In pixels. The app configuration names these files. */
export const appPictures = {
  icon: square(1024, 100, logoTile(0)),
  // A launcher shows the middle two thirds, cut to a shape of its own.
  'adaptive-icon': square(1024, 100, ground(0), zoom(0.62, 50, 50, whiteMark)),
  splash: square(768, 100, zoom(0.66, 50, 50, logoTile(50))),
  favicon: square(96, 100, logoTile(24)),
}
