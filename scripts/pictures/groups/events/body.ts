/*
 * Builds the body symptom pictures as strings of shapes painted in order, so a later part covers
 * an earlier one. Shared parts such as the trunk, chest and toilet roll are placed on a tinted
 * disc by item or onDisc, and folder keys the finished drawings by path. Faces come ready made
 * from the faces module and are merged in by name. Everything is drawn while the module loads, so
 * a constant has to stand above the folder call that uses it.
 */
import {
  blue,
  brown,
  gray,
  green,
  type Hue,
  leaf,
  mix,
  pink,
  purple,
  red,
  skin,
  skinShade,
  white,
  yellow,
} from '../../kit/palette.ts'
import { glyph } from '../../kit/phosphor.ts'
import {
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
  move,
  oval,
  ring,
  stroke,
  within,
} from '../../kit/shapes.ts'
import { facesOfBodySymptoms } from './faces.ts'
// Symptoms of the body.
import { bowlOfRice } from './food.ts'
import { folder, item, note, onDisc } from './item.ts'

/**
 * Mirror-symmetric about x 24, narrowing from 24 units at the top to 18 at y 22 and widening to 30
 * at y 48. It runs to both edges of the grid, so no cut end shows inside the disc.
 */
const TRUNK = 'M12 0H36C37 10 33 16 33 22C33 29 39 33 39 48H9C9 33 15 29 15 22C15 16 11 10 12 0Z'
/**
 * Same top edge, but the sides bulge to about 33 units near y 26 instead of drawing in.
 */
const ROUND_TRUNK = 'M12 0H36C36 8 35 11 35 14C42 21 42 31 38 37V48H10V37C6 31 6 21 13 14C13 11 12 8 12 0Z'

/**
 * The outline is given twice, first as the bound for within and then as painted skin. The two
 * garments span the full 48 units and rely on that bound for their sides, so they fit either
 * shape. At x 24 bare skin runs from y 12.5 to 37.5.
 */
export const trunk = (hue: Hue, shape = TRUNK) =>
  within(
    fill(shape, skin),
    fill(shape, skin),
    fill('M0 0H48V10Q24 15 0 10Z', hue.soft),
    fill('M0 34Q24 41 48 34V48H0Z', hue.soft),
  )
/**
 * Kept out of trunk so that a picture can leave it off, as where a sore spot or a spine takes its
 * place.
 */
const navel = stroke('M24 26V27.5', skinShade, 1.6)

export const chest = (hue: Hue) =>
  blob('M20 0V7Q19 11 12 12Q7 13 7 19V48H41V19Q41 13 36 12Q29 11 28 7V0Z', skin, 1) +
  blob(
    'M14.5 12H17Q18 21 24 21T31 12H33.5Q33.5 19 36 24Q37.5 29 34.5 34H13.5Q10.5 29 12 24Q14.5 19 14.5 12Z',
    hue.soft,
    1,
  ) +
  box(13, 33, 22, 3.5, 1.5, hue.main) +
  mirrored(24, stroke('M12.6 38V48', skinShade, 1.2))

const briefs = (hue: Hue) =>
  blob('M9 17H39V22Q30 25 28 35H20Q18 25 9 22Z', hue.soft, 3) + stroke('M9 17H39', hue.main, 3)
/**
 * The translucent discs add up towards the middle, and the opaque core goes last. A radius of 9
 * gives discs of 9, 5.94 and 2.97.
 */
const soreSpot = (x: number, y: number, r: number) =>
  fade(0.3, disc(x, y, r, red.main)) + fade(0.55, disc(x, y, r * 0.66, red.main)) + disc(x, y, r * 0.33, red.deep)
/**
 * Rises 10 units from the given point, bowing left and then right, because t mirrors the control
 * point before it.
 */
const wisp = (x: number, y: number, color: string) => stroke(`M${x} ${y}q-2.5-2.5 0-5t0-5`, color, 1.9)

/**
 * The loose sheet is painted first so that the roll covers its upper part. Its right edge, 25 + 13
 * = 38, meets the roll's, 31 + 7.
 */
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
/**
 * Both tubes share the body's colour and run into it, so the joins vanish; recolour them together.
 */
export const stomach =
  stroke('M21 9V14Q21 17 25 17M17 30Q11 29 11 37', red.soft, 5) +
  fill('M22 14C32 9 40 17 37 28C34 39 22 39 15 32L17 27C25 29 24 21 22 14Z', red.soft)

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
    trunk(yellow),
    fade(0.3, oval(24, 30, 10, 6, red.main)),
    stroke('M24 18V31M19.5 27L24 31.5L28.5 27', red.deep, 2.4),
  ),
  swelling: item(
    blue,
    trunk(blue, ROUND_TRUNK),
    navel,
    mirrored(24, stroke('M20 24H13M16 20.5L12.5 24L16 27.5', blue.deep, 2.2)),
  ),
  diarrhea: onDisc(blue.light, toilet, drop(27, 17, 8, blue.deep), drop(34, 14, 7, blue.deep)),
  constipation: onDisc(
    yellow.light,
    toiletRoll,
    disc(33, 33, 8.5, white),
    glyph('hourglass-medium-fill', 33, 33, 12.5, yellow.deep),
  ),
})

/**
 * The faces are spread first, so a symptom of the same name added below would replace its face.
 * For smell the briefs move down 6, which takes the waistband from y 17 to 23, clear of the wisps
 * that start at 17 and 18.
 */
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
      blob(
        'M9 36Q8 24 14 13Q19 9 24 12Q25 17 19 18V26Q28 18 37 27Q41 36 32 37Q20 40 9 36Z',
        mix(skin, skinShade, 0.5),
        2,
      ),
      stroke('M19 27Q24 30 30 28', red.main, 1.4),
      bolt(31, 14, 11, red.deep),
      bolt(38.5, 20, 8, red.deep),
    ),
    anorexia: onDisc(green.light, bowlOfRice(green.main), note(cross, red.main)),
    'breast-tenderness': item(
      pink,
      chest(pink),
      mirrored(24, bolt(17.5, 26.5, 10, white)),
      mirrored(24, stroke('M8.5 24L5 22.5M8.5 29L5 30.5', red.deep, 1.8)),
    ),
    dyspepsia: item(
      yellow,
      stomach,
      ring(30, 22, 2.4, white, 1.4),
      ring(27, 30, 1.8, white, 1.4),
      dots('33,28.5 22,32', 1.2, white),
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

/**
 * With no values given, this yields just the category picture and its grey twin. The pink disc is
 * placed by hand for a glyph of size 30 at the centre, so move both together.
 */
export const symptomGroup = folder(
  'symptom',
  item(green, glyph('stethoscope-bold', 24, 24, 30, green.main), disc(33.4, 27.7, 3.5, pink.main)),
)
