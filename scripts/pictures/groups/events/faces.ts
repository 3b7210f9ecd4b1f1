// Moods, pain and the symptoms that show in a face.
import { lettering } from '../../kit/lettering.ts'
import {
  blue,
  green,
  hair,
  type Hue,
  ink,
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
import {
  blob,
  bolt,
  box,
  disc,
  dots,
  drop,
  fade,
  fill,
  mirrored,
  moon,
  move,
  oval,
  ring,
  sparkle,
  stroke,
  turn,
  zoom,
} from '../../kit/shapes.ts'
import { folder, item, onDisc } from './item.ts'

/**
 * One ink and one weight for the line features, so that any eyes, brows and mouth look drawn by
 * the same pen.
 */
const trait = (d: string) => stroke(d, ink, 1.7)
/**
 * Takes the left half of a feature and adds its reflection about x 24, so 18.5 is matched by 29.5.
 * Give left-hand coordinates only.
 */
const pair = (...parts: string[]) => mirrored(24, ...parts)

/**
 * Each pair sits around 18.5, 23 on the left, which lets any of them be swapped without moving
 * brows or mouth. In the wide eyes the pupil is 0.3 right of the white, and the reflection makes
 * both look slightly inward.
 */
const eyes = {
  open: pair(oval(18.5, 23, 1.6, 1.9, ink)),
  laughing: pair(trait('M16 23.5Q18.5 20 21 23.5')),
  closed: pair(trait('M16 22.5Q18.5 25 21 22.5')),
  squeezed: pair(trait('M16.5 20.8L20.5 23L16.5 25.2')),
  wide: pair(disc(18.5, 23, 3.2, white), disc(18.8, 23, 1.6, ink)),
  heavy: pair(
    fade(0.8, stroke('M16 26Q18.5 27.8 21 26', purple.main, 1.5)),
    trait('M15.5 22H21.5'),
    fill('M16.7 22H20.3A1.8 2.2 0 0 1 16.7 22Z', ink),
  ),
  spinning: pair(stroke('M18.5 23a.9 .9 0 0 1 1.5 .8a1.9 1.9 0 0 1-3.7-.6a2.9 2.9 0 0 1 5.2-1.6', ink, 1.2)),
}
/**
 * The higher x is the end nearer the nose. Worried brows rise towards it, from y 19 to 17, and
 * angry ones fall, from 17.8 to 20.2.
 */
const brows = { worried: pair(trait('M15.5 19L20.5 17')), angry: pair(trait('M15.5 17.8L21 20.2')) }
/**
 * Drawn whole around x 24 rather than through pair. The wavy mouth starts at 19 and takes four
 * steps of 2.5, ending at 29, so a change in step length needs a new start to stay centred.
 */
const mouth = {
  smile: trait('M19.5 28.5Q24 33 28.5 28.5'),
  laugh: blob('M19 28H29A5 5.5 0 0 1 19 28Z', ink, 1) + oval(24, 32, 2.8, 1.6, red.main),
  calm: trait('M21 29.7Q24 30.8 27 29.7'),
  flat: trait('M21 30.5H27'),
  frown: trait('M20.3 31.5Q24 28 27.7 31.5'),
  wavy: trait('M19 31q1.25-2 2.5 0t2.5 0t2.5 0t2.5 0'),
  wail: blob('M20 33A4 4.5 0 0 1 28 33Z', ink, 1.4),
  round: oval(24, 31, 2, 2.4, ink),
}
/**
 * Translucent, so the blush tints whatever face colour lies below and must come after the face.
 */
const cheeks = pair(fade(0.45, oval(14.5, 27.5, 2.6, 1.7, pink.main)))

/**
 * The face takes the soft tone and the disc behind it the pale one of the same hue. Features
 * follow in the order given and may lie outside the face, as the sparkle and the drop do.
 */
const mood = (hue: Hue, ...features: string[]) => item(hue, disc(24, 24, 16.5, hue.soft), ...features)

/**
 * The category shows the same face as happy, so change the two together. In very-pain the white
 * tears are listed before the eyes, so that the closed lids are drawn over their upper ends.
 */
export const feelings = folder('state/feeling', mood(yellow, eyes.open, cheeks, mouth.smile), {
  'very-happy': mood(yellow, eyes.laughing, cheeks, mouth.laugh, sparkle(37, 11.5, 9, yellow.deep)),
  happy: mood(yellow, eyes.open, cheeks, mouth.smile),
  normal: mood(green, eyes.closed, cheeks, mouth.calm),
  unhappy: mood(blue, eyes.open, brows.worried, mouth.frown),
  'very-pain': mood(purple, pair(stroke('M17 25V33', white, 3)), eyes.closed, brows.worried, mouth.wail),
  agitated: mood(pink, eyes.squeezed, mouth.wavy, pair(stroke('M7 15L4.5 14M9.5 11L7.5 9', pink.main, 1.6))),
  anxious: mood(blue, eyes.wide, brows.worried, mouth.wavy, drop(35, 15, 9, blue.deep)),
  irritable: mood(red, eyes.open, brows.angry, mouth.frown),
})

/**
 * Unlike mood, the ground stays pink and only the face colour varies, which lets the face deepen
 * from white to the main pink as the level rises.
 */
const pain = (color: string, ...features: string[]) => item(pink, disc(24, 24, 16.5, color), ...features)
/**
 * A larger white bolt underneath gives the yellow one a rim that keeps it readable over hair or a
 * coloured face. Size 13 puts a white bolt of 16 behind.
 */
const twinge = (x: number, y: number, size: number) => bolt(x, y, size + 3, white) + bolt(x, y, size, yellow.deep)

/**
 * The numeric keys turn into path endings such as state/pain/20. Each step changes the face
 * colour, the features and the bolts: none at 0, one at 10 and 20, two at 30.
 */
export const pains = folder('state/pain', item(pink, bolt(24, 24, 28, pink.main)), {
  0: pain(white, eyes.open, cheeks, mouth.smile),
  10: pain(pink.light, eyes.open, mouth.flat, twinge(36, 13, 9)),
  20: pain(pink.soft, eyes.open, brows.worried, mouth.frown, twinge(36, 13, 12)),
  30: pain(pink.main, eyes.squeezed, mouth.wail, twinge(36, 13, 13), twinge(12, 13, 13)),
})

/** Her head, with features in the same places as on a mood's face. */
const head = (features: string, complexion = skin) =>
  [
    blob('M9.5 23A14.5 14.5 0 0 1 38.5 23Q38.5 32 40 36Q37 40 30 39H18Q11 40 8 36Q9.5 32 9.5 23Z', hair, 1.6),
    box(20.5, 36, 7, 8, 2, skinShade),
    oval(24, 49, 13, 7.5, pink.soft),
    oval(24, 26.5, 12.8, 12.5, complexion),
    fill('M10 24Q10 10 24 10T38 24Q33 19.5 30 14.5Q22 20 10 24Z', hair),
    move(0, 2.8, 1, zoom(0.88, 24, 24, features)),
  ].join('')

/**
 * The pale highlight is shifted 0.5 up and left and must stay last to lie on the dark centre.
 */
const spot = (x: number, y: number) =>
  disc(x, y, 3.4, red.soft) + disc(x, y, 2.1, red.deep) + disc(x - 0.5, y - 0.5, 0.8, white)
const ear =
  blob('M13 20A9.5 9.5 0 0 1 32 20C32 27 27 28 26 33A5.5 5.5 0 0 1 15.5 32Z', skin, 2) +
  stroke('M17.5 20A5 5 0 0 1 27.5 20M18 24Q23 24 20 29.5', skinShade, 2)

/**
 * Features reach head joined with + because it takes one string, its second argument being the
 * complexion. Head shrinks them to 0.88 and lowers them by 2.8, so an eye at 18.5, 23 lands near
 * 19.2, 25.9. Spots, dots and bolts are added outside it and use plain grid positions.
 */
export const headSymptoms = folder('symptom/head', item(green, head(eyes.open + cheeks + mouth.calm)), {
  headache: item(red, head(eyes.squeezed + mouth.frown), twinge(36, 13, 14), twinge(12, 13, 14)),
  faint: item(
    purple,
    head(eyes.spinning + mouth.wavy),
    turn(-8, 24, 11, stroke('M17 7.5C4 10 12 15 24 15S44 10 31 7.5', yellow.soft, 1.8)),
    sparkle(13, 13, 9, yellow.main),
    sparkle(33, 8.5, 8, yellow.main),
  ),
  vomit: item(
    leaf,
    head(eyes.squeezed + mouth.wail, mix(skin, leaf.soft, 0.6)),
    blob('M21.5 35H26.5V40Q31 41 30 44H18Q17 41 21.5 40Z', leaf.main, 1.6),
  ),
  insomnia: onDisc(
    mix(purple.deep, white, 0.45),
    head(eyes.heavy + mouth.flat),
    moon(35, 13, 13, yellow.soft),
    sparkle(9, 15, 5, white),
  ),
  tinnitus: item(blue, move(-2, 0, 1, ear), stroke('M34 19Q37 24 34 29M38.5 15.5Q43.5 24 38.5 32.5', blue.main, 2)),
  acne: item(
    yellow,
    head(eyes.open + mouth.flat),
    dots('15,30 18,32.5 15.8,34 33,30 30,32.5 32.2,34 28,20.5 31,22.5 24,37', 1, red.deep),
  ),
  pimple: item(pink, head(eyes.open + mouth.frown), spot(32, 31.5)),
})

/**
 * A bare record without paths, since bodySymptoms spreads it into its own folder call, which adds
 * the prefix. The cold face has no mouth because the white tissue covers that place. For tired,
 * the head is shifted first and then tilted, while the letters stay outside the turn and upright.
 */
export const facesOfBodySymptoms = {
  cold: item(
    blue,
    head(eyes.closed),
    oval(24, 29.5, 2.4, 2, red.main),
    blob('M24 32L31 36L28 43L24 41L20 43L17 36Z', white, 2),
    stroke('M24 34V38', blue.light, 1.2),
  ),
  sweat: item(
    yellow,
    head(eyes.closed + cheeks + mouth.round),
    drop(35, 20, 10, blue.main),
    drop(12, 29, 9, blue.main),
    drop(38, 31, 7, blue.soft),
  ),
  tired: item(
    purple,
    turn(-14, 24, 30, move(-1, 2, 1, head(eyes.closed + mouth.round))),
    lettering('z', 35, 11.5, 13, purple.main),
    lettering('z', 41, 19, 9, purple.main),
  ),
  pms: item(
    pink,
    head(eyes.open + brows.angry + mouth.wavy),
    dots('28,11 38,11', 4, purple.soft),
    ring(33, 9, 3, purple.soft, 4),
    box(27, 10, 12, 5, 2, purple.soft),
    bolt(36, 18.5, 9, yellow.main),
  ),
}
