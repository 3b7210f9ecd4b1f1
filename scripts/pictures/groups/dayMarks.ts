// What the calendar draws a day with, on a grid of 32, in each colour she can choose.
import { ThemeColors } from '../../../src/domain/theme/Theme.ts'
import { drawing, type Drawing, mapValues } from '../kit/drawing.ts'
import { lettering } from '../kit/lettering.ts'
import { ink, mix, white } from '../kit/palette.ts'
import {
  around,
  blob,
  bolt,
  box,
  cross,
  disc,
  drop,
  heart,
  heartOutline,
  type Motif,
  move,
  pennant,
  sparkle,
  sprout,
  stroke,
  tick,
  turn,
} from '../kit/shapes.ts'

const mark = (...parts: string[]) => drawing(32, 32, ...parts)

/** Layers of one shape, each given by how far it stays inside the box, so that their edges run parallel. */
const layers = (radius: number, ...steps: [inset: number, color: string][]) =>
  mark(...steps.map(([inset, color]) => box(inset, inset, 32 - 2 * inset, 32 - 2 * inset, radius - inset, color)))

function frames(name: string, radius: number, color: string) {
  const strong = mix(color, ink, 0.14)
  return {
    [`@${name}`]: layers(radius, [0, color]),
    [`@${name}-edge`]: layers(radius, [0, color], [1.6, mix(color, white, 0.93)]),
    [`@${name}-selected`]: layers(radius, [0, strong], [1.6, white], [3.2, color]),
    [`@${name}-edge-selected`]: layers(radius, [0, strong], [2, white], [3.6, mix(color, white, 0.68)]),
  }
}

/** Drawn over a frame in place of the date, and as large as the frame. */
const boundaries = (color: string) => ({
  '@pregnant-start': mark(sprout(16, 15.5, 15, color)),
  '@pregnant-stop': mark(pennant(16.5, 15.5, 15, color)),
  '@period-stop': mark(cross(16, 16, 14, color)),
  '@period-start': mark(tick(16, 16, 14, color)),
})

const filling = (shape: Motif, color: string) => mark(shape(16, 16, 31, color))

const whiteFrame = move(16, 16, 1.3, blob(heartOutline, white, 6))
const hollowHeart = (scale: number, color: string) => move(16, 16, scale, stroke(heartOutline, color, 2.8, white))

function colorSet(color: string) {
  const solidHeart = filling(heart, color)
  const theme: Record<string, Drawing> = {
    ...frames('rect', 10, color),
    ...frames('circle', 16, color),
    ...boundaries(color),
    '@heart': solidHeart,
    '@heart-edge': mark(hollowHeart(1.48, color)),
    '@heart-with-white-frame': mark(whiteFrame, heart(16, 16, 25, color)),
    '@heart-edge-with-white-frame': mark(whiteFrame, hollowHeart(1.18, color)),
    // The legend shows the same signs as the days, without the room around them.
    '@button-start': filling(sprout, color),
    '@button-stop': filling(pennant, color),
    '@cross': filling(cross, color),
    '@tick': filling(tick, color),
    '@gestational-week': mark(disc(16, 16, 16, color), lettering('8', 16, 16, 24, white)),
  }
  const markers = {
    flag: mark(stroke('M5.5 3V29.5', color, 4), blob('M6 3.5H28L23 11.5L28 19.5H6Z', color, 3)),
    'four-pointed-star': filling(sparkle, color),
    lightning: filling(bolt, color),
    pill: mark(
      turn(-45, 16, 16, box(-2, 8, 36, 16, 8, color), box(16, 11, 15, 10, 5, white), box(16, 11, 7, 10, 0, white)),
    ),
    drop: filling(drop, color),
    sun: mark(disc(16, 16, 8.5, color), around(8, 16, 16, stroke('M16 1.8V3.8', color, 3.6))),
    tree: mark(blob('M16 2L24 13H21L28 24H4L11 13H8Z', color, 3), stroke('M16 24V29.5', color, 5)),
    heart: solidHeart,
  }
  return { theme, markers }
}

const sets = mapValues(ThemeColors, colorSet)

export const themeIcons = { ...mapValues(sets, (set) => set.theme), white: boundaries(white) }
export const markerIcons = mapValues(sets, (set) => set.markers)
