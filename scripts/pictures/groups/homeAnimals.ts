// An animal peeks over the home screen's status board and holds it with its paws.
import { type Drawing, square } from '../kit/drawing.ts'
import { blue, brown, gray, ink, pink, white, yellow } from '../kit/palette.ts'
import { blob, box, disc, dots, fade, fill, mirrored, oval, ring, stroke, turn, within } from '../kit/shapes.ts'

/**
 * Fur fills and edge outlines the body parts. A given nose replaces the default nose together with
 * its mouth, so it must bring its own mouth if it wants one. The points set the output size only,
 * and coordinates stay on the grid of 110.
 */
type Animal = { fur: string; edge: string; ears: string; markings?: string; nose?: string; points?: number }

/**
 * Used both as the visible head and as the clip for the markings, so the two cannot drift apart.
 * It is symmetric about x 55, the axis of the mirrored parts.
 */
const HEAD = 'M55 21C72 21 83 33 83 47C83 60 70 66 55 66S27 60 27 47C27 33 38 21 55 21Z'

/** On a grid of 110, where the board lies from 10 to 100 across and from 56 to 88 down. */
function animal(name: string, { fur, edge, ears, markings = '', nose, points = 110 }: Animal): Record<string, Drawing> {
  const part = (d: string) => stroke(d, edge, 1.3, fur)
  // Only the left eye and cheek are given, and the mirror at 55 puts the other eye at 66.5. The
  // plus binds tighter than the ?? operator, so the fallback is nose and mouth together. An empty
  // string would count as a nose and leave the face without one.
  const face = [
    mirrored(
      55,
      oval(43.5, 42.5, 2.3, 2.7, ink),
      disc(44.2, 41.5, 0.8, white),
      fade(0.7, oval(36.5, 48.5, 4.4, 2.8, pink.soft)),
    ),
    nose ?? oval(55, 45.5, 2.6, 1.9, ink) + mirrored(55, stroke('M55 47C55 51 51.5 51.5 50.3 49.8', ink, 1.2)),
  ]
  // Spans about 51 to 63 and so grips the board's upper edge at 56.
  const paw = part('M19 57C19 49 33 49 33 57C33 65 19 65 19 57Z') + stroke('M24 59.5V62M28 59.5V62', edge, 1.1)
  // Spans about 85 to 100 and so overlaps the board's lower edge at 88.
  const foot =
    part('M31 93C31 82 47 82 47 93C47 103 31 103 31 93Z') +
    oval(39, 95, 3.4, 2.8, pink.light) +
    dots('35,90.5 39,88.8 43,90.5', 1.3, pink.light)
  // Two layers with the board between them: body and head behind, paws and feet in front. Both
  // need the same size and grid to line up. Within the back layer the head follows the ears to
  // cover their lower ends, and the face follows the markings.
  return {
    [`${name}-bg`]: square(
      points,
      110,
      part('M33 60H77Q86 97 55 97T33 60Z'),
      ears,
      part(HEAD),
      within(fill(HEAD, fur), markings),
      ...face,
    ),
    [`${name}-fg`]: square(points, 110, mirrored(55, paw, foot)),
  }
}

/**
 * The colours stand apart from the calls below because the ears are built there, before the animal
 * function runs, and need the same fur and edge.
 */
const BUNNY = { fur: '#FFFAFA', edge: '#EDB9C8' }
const CAT = { fur: '#FFDFA8', edge: '#E9AE5C' }
const KOALA = { fur: '#D3DCEA', edge: '#9FAFC8' }
const BEAR = { fur: '#DDB48C', edge: brown.main }
const DEER = { fur: '#F5C398', edge: '#D39560' }

/**
 * Each name yields two entries, so bunny becomes bunny-bg and bunny-fg. Ears are not clipped to
 * the head, but markings are and may spill over its outline.
 */
export const animals = {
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
