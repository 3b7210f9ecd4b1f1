// Symptoms of the body, and its measurements.
import { glyph } from '../../kit/iconSets.ts'
import {
  blue,
  brown,
  gray,
  green,
  type Hue,
  ink,
  leaf,
  pink,
  purple,
  red,
  skin,
  skinShade,
  slate,
  white,
  yellow,
} from '../../kit/palette.ts'
import {
  around,
  blob,
  bolt,
  box,
  cross,
  disc,
  dots,
  drop,
  ellipsis,
  fade,
  fill,
  heart,
  mirrored,
  moon,
  move,
  oval,
  plus,
  ring,
  sparkle,
  stroke,
  turn,
  within,
} from '../../kit/shapes.ts'
import { facesOfBodySymptoms } from './faces.ts'
import { folder, item, note } from './item.ts'

const TRUNK = 'M12 0H36C37 10 33 16 33 22C33 29 39 33 39 48H9C9 33 15 29 15 22C15 16 11 10 12 0Z'
const ROUND_TRUNK = 'M12 0H36C36 8 35 11 35 14C42 21 42 31 38 37V48H10V37C6 31 6 21 13 14C13 11 12 8 12 0Z'

const trunk = (hue: Hue, shape = TRUNK) =>
  within(
    fill(shape, skin),
    fill(shape, skin),
    fill('M0 0H48V10Q24 15 0 10Z', hue.soft),
    fill('M0 34Q24 41 48 34V48H0Z', hue.soft),
  )
const navel = stroke('M24 26V27.5', skinShade, 1.6)

const chest = (hue: Hue) =>
  blob('M20 0V8Q19 12 11 13Q7 14 7 20V48H41V20Q41 14 37 13Q29 12 28 8V0Z', skin, 1) +
  stroke('M16.5 13V23M31.5 13V23', hue.main, 1.6) +
  mirrored(
    24,
    blob('M16.5 21Q22 23 24 29V48H13.5V36C9 31 11 24 16.5 21Z', hue.soft, 1),
    stroke('M14 33.5Q20 36 23 31', hue.main, 1.2),
  )

const briefs = (hue: Hue) =>
  blob('M9 17H39V22Q30 25 28 35H20Q18 25 9 22Z', hue.soft, 3) + stroke('M9 17H39', hue.main, 3)
const soreSpot = (x: number, y: number, r: number) =>
  fade(0.3, disc(x, y, r, red.main)) + fade(0.55, disc(x, y, r * 0.66, red.main)) + disc(x, y, r * 0.33, red.deep)
const wisp = (x: number, y: number, color: string) => stroke(`M${x} ${y}q-2.5-2.5 0-5t0-5`, color, 1.9)

export const toiletRoll =
  box(25, 20, 13, 18, 1.5, white) +
  blob('M16 12H31A7 10 0 0 1 31 32H16Z', white, 0) +
  oval(16, 22, 7, 10, gray.light) +
  oval(16, 22, 2.4, 3.8, brown.soft) +
  stroke('M27 28h1.5M31 28h1.5M35 28h1', gray.soft, 1.2)

const toilet =
  box(12, 10, 9, 16, 2.5, blue.soft) +
  blob('M13 26H36Q36 33 28 34L30 38H17L18 32Q13 31 13 26Z', white, 2) +
  stroke('M12.5 25H36.5', blue.main, 2.6)
const stomach =
  stroke('M21 9V14Q21 17 25 17M17 30Q11 29 11 37', red.soft, 5) +
  fill('M22 14C32 9 40 17 37 28C34 39 22 39 15 32L17 27C25 29 24 21 22 14Z', red.soft)

export const stomachWith = (...parts: string[]) => stomach + parts.join('')

export const abdomenSymptoms = folder('symptom/waist-abdomen', item(pink, trunk(pink), navel), {
  'abdominal-pain': item(red, trunk(pink), soreSpot(24, 26, 9), bolt(24, 26, 11, white)),
  'waist-pain': item(
    purple,
    trunk(purple),
    stroke('M24 15V17M24 20.5V22.5M24 26V28M24 31.5V33', skinShade, 2.2),
    bolt(12, 24, 13, red.deep),
    bolt(36, 24, 13, red.deep),
  ),
  'sagging-distention': item(
    yellow,
    trunk(yellow, ROUND_TRUNK),
    stroke('M24 18V31M19 26.5L24 31.5L29 26.5', red.deep, 2.6),
    mirrored(24, stroke('M14 21Q12 26 14.5 31', skinShade, 1.5)),
  ),
  swelling: item(
    blue,
    blob('M17 0H29Q28 14 30 23Q33 27 38 30Q42 36 35 37H19Q13 36 14.5 29Q13 22 17 17Z', skin, 2),
    drop(22, 27, 11, blue.main),
    stroke('M10.5 20Q7.5 25 9.5 31M34 18Q36 22 40 24', blue.main, 1.8),
  ),
  diarrhea: item({ ...blue, pale: blue.light }, toilet, drop(27, 17, 8, blue.deep), drop(34, 14, 7, blue.deep)),
  constipation: item(
    { ...yellow, pale: yellow.light },
    toiletRoll,
    disc(33, 33, 8.5, white),
    glyph('hourglass-medium-fill', 33, 33, 12.5, yellow.deep),
  ),
})

export const bodySymptoms = folder(
  'symptom/body',
  item(
    blue,
    disc(24, 11.5, 4.5, blue.main),
    stroke('M12 20.5H36M21.5 28L19.5 39M26.5 28L28.5 39', blue.main, 4.4),
    box(19.3, 19, 9.4, 12, 2, blue.main),
    heart(24, 23.5, 6, white),
  ),
  {
    ...facesOfBodySymptoms,
    ache: item(
      red,
      blob('M9 36Q8 24 14 13Q19 9 24 12Q25 17 19 18V26Q28 18 37 27Q41 36 32 37Q20 40 9 36Z', skin, 2),
      soreSpot(29, 29, 7),
      bolt(34, 15, 12, red.deep),
    ),
    anorexia: item(
      green,
      dots('18,22 24,19.5 30,22', 5.5, white),
      blob('M10 23H38Q37 33 29 35V37H19V35Q11 33 10 23Z', green.main, 1.6),
      note(cross, red.main),
    ),
    'breast-tenderness': item(pink, chest(pink), soreSpot(31, 28, 7), bolt(39, 19, 10, red.deep)),
    dyspepsia: item(
      yellow,
      stomachWith(ring(30, 22, 2.4, white, 1.4), ring(27, 30, 1.8, white, 1.4), dots('33,28.5 22,32', 1.2, white)),
    ),
    'ovulation-bleeding': item(
      pink,
      ring(21, 21, 10.5, yellow.soft, 3, white),
      disc(22, 20, 4, yellow.main),
      drop(32, 31, 19, white),
      drop(32, 31.3, 15, red.deep),
    ),
    'pain-itching-private-area': item(
      red,
      briefs(pink),
      stroke('M17 24l3.5 3.5l3.5-3.5l3.5 3.5l3.5-3.5', white, 1.8),
      mirrored(24, stroke('M14 31L10.5 33M16.5 35.5L14.5 38.5', red.deep, 1.9)),
    ),
    palpitation: item(
      red,
      heart(24, 25, 26, red.main),
      bolt(24, 24.5, 13, white),
      mirrored(24, stroke('M8.5 15Q5 21 8 28', red.main, 1.7)),
    ),
    smell: item(
      leaf,
      move(0, 6, 1, briefs(green)),
      wisp(17, 18, leaf.main),
      wisp(24, 17, leaf.main),
      wisp(31, 18, leaf.main),
    ),
    other: item(blue, disc(24, 24, 14, blue.soft), ellipsis(24, 24, 17, white)),
  },
)

export const symptomGroup = folder(
  'symptom',
  item(green, glyph('stethoscope-bold', 24, 24, 30, green.main), disc(33.4, 27.7, 3.5, pink.main)),
)

const tape = (x: number, y: number, width: number) =>
  box(x, y, width, 5.5, 1.5, yellow.main) +
  stroke(
    Array.from({ length: Math.floor((width - 2) / 3.5) }, (_, index) => `M${x + 3 + index * 3.5} ${y + 0.6}v2`).join(
      '',
    ),
    white,
    1,
  )

const hips = move(
  0,
  -13,
  1,
  fill('M15 0H33V22C33 29 42 35 39 62H25L24 50L23 62H9C6 35 15 29 15 22Z', skin),
  blob('M12.5 32H35.5L37.5 38Q28 41 26 48H22Q20 41 10.5 38Z', purple.soft, 1),
)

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

const ovum =
  around(12, 24, 24, disc(24, 9.5, 2.2, yellow.soft)) +
  disc(24, 24, 11, pink.soft) +
  disc(25.5, 23, 4.8, pink.main) +
  disc(19, 19.5, 1.6, white)

export const restAndRecords = {
  ...folder('state/ovulation-day', item(pink, ovum)),
  ...folder(
    'state/sleep',
    item(purple, moon(23, 25, 27, purple.main), sparkle(31, 16, 10, yellow.main), sparkle(38, 22, 5, yellow.main)),
  ),
  ...folder(
    'diary',
    item(
      yellow,
      box(13, 10, 22, 28, 4, pink.main),
      box(13, 10, 5, 28, 2, pink.deep),
      heart(26, 21, 10, white),
      stroke('M22.5 30H29.5', pink.light, 1.8),
    ),
  ),
  ...folder('customized', item(purple, box(11, 11, 26, 26, 8, purple.main), plus(24, 24, 15, white)), {
    item: item(
      purple,
      turn(
        -45,
        24,
        24,
        blob('M11 24L18 17H36V31H18Z', purple.main, 3.5),
        disc(18.5, 24, 2, white),
        heart(28.5, 24, 8.5, white),
      ),
    ),
  }),
}
