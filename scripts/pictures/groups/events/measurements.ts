/*
 * Builds the pictures for body measurements and keys them by paths such as indicator/weight. Six
 * of them are composed inline from basic shapes, while bust, waist and hip lay a shared measuring
 * tape over a torso figure. Two of those figures come from body.ts and the third is drawn here.
 * The finished object is spread into the full set of icons in statusIcons.ts.
 */
import { blue, green, ink, pink, purple, red, skin, slate, white, yellow } from '../../kit/palette.ts'
import { blob, box, disc, drop, fill, heart, move, oval, ring, stroke } from '../../kit/shapes.ts'
import { chest, trunk } from './body.ts'
import { folder, item } from './item.ts'

/**
 * Ticks start 3 in from the left and repeat every 3.5, and the count is rounded down so that the
 * last one stays at least 2.5 short of the right end. A width of 30 gives 28 / 3.5 = 8 ticks, the
 * last at x + 27.5. Below a width of 5.5 there are no ticks.
 */
const tape = (x: number, y: number, width: number) =>
  box(x, y, width, 5.5, 1.5, yellow.main) +
  stroke(
    Array.from({ length: Math.floor((width - 2) / 3.5) }, (_, index) => `M${x + 3 + index * 3.5} ${y + 0.6}v2`).join(
      '',
    ),
    white,
    1,
  )

/**
 * The figure is 62 tall and moved up by 13, so its cut edges fall at -13 and 49, beyond the
 * picture's 0 to 48.
 */
const hips = move(
  0,
  -13,
  1,
  fill('M15 0H33V22C33 29 42 35 39 62H25L24 50L23 62H9C6 35 15 29 15 22Z', skin),
  blob('M12.5 32H35.5L37.5 38Q28 41 26 48H22Q20 41 10.5 38Z', purple.soft, 1),
)

/**
 * Parts are listed from back to front. The sugar meter's strip starts at 32, under a body that
 * ends at 34, so no gap shows.
 */
export const measurements = {
  ...folder(
    'indicator/temperature',
    item(
      red,
      stroke('M22 12V30', white, 9),
      disc(22, 32, 7.5, white),
      stroke('M22 18V31', red.main, 3.6),
      disc(22, 32, 4.8, red.main),
      stroke('M30 13H35M30 18H33M30 23H35', red.soft, 1.9),
    ),
  ),
  ...folder(
    'indicator/weight',
    item(
      blue,
      box(10, 10, 28, 28, 8, blue.main),
      blob('M16 17.5Q24 11.5 32 17.5L28.5 23H19.5Z', white, 2),
      stroke('M24 22.5L26 17', red.main, 1.8),
      stroke('M19 29V33M29 29V33', blue.soft, 3.6),
    ),
  ),
  ...folder(
    'indicator/height',
    item(
      yellow,
      box(24, 9, 11, 30, 2.5, yellow.main),
      stroke('M25 14H30M25 19H28M25 24H30M25 29H28M25 34H30', white, 1.5),
      stroke('M16 12V36M12.5 15.5L16 12L19.5 15.5M12.5 32.5L16 36L19.5 32.5', green.main, 2.2),
    ),
  ),
  ...folder(
    'indicator/heart-rate',
    item(pink, heart(24, 25, 29, pink.main), stroke('M11 24H18L21 18.5L26 30L29 24H37', white, 2.1)),
  ),
  ...folder(
    'indicator/blood-pressure',
    item(
      purple,
      stroke('M20 28V33Q20 39 26 39T34 31', slate, 2),
      oval(35, 27, 4, 6, red.main),
      ring(20, 19.5, 9.5, purple.main, 3, white),
      stroke('M20 20.5L24 15.5', red.deep, 1.9),
      disc(20, 20.5, 1.9, ink),
    ),
  ),
  ...folder(
    'indicator/blood-sugar',
    item(
      green,
      box(19, 32, 5, 9, 1, white),
      box(12, 9, 19, 25, 6, green.main),
      box(15, 13, 13, 9, 2, white),
      stroke('M18 17.5H25', green.soft, 2),
      disc(21.5, 27.5, 2.4, green.light),
      drop(34, 32, 13, red.main),
    ),
  ),
  ...folder('indicator/bust', item(pink, chest(pink), tape(9, 25, 30))),
  ...folder('indicator/waist', item(green, trunk(green), tape(12.5, 20, 23))),
  ...folder('indicator/hip', item(purple, hips, tape(7.5, 24, 33))),
}
