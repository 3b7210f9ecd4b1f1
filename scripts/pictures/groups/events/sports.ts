/*
 * Draws the sports pictures from two main building blocks: a small figure posed by a few paths,
 * and a ball whose seams are cut to its outline. A pose goes through one function that paints the
 * body and another that adds equipment behind or in front of it and hands the result to the item
 * helper. Balls and poses are plain constants, so several pictures can share one. Sports without a
 * figure or a ball are composed directly from shapes.
 */
import { lettering } from '../../kit/lettering.ts'
import {
  blue,
  brown,
  gray,
  green,
  hair,
  type Hue,
  leaf,
  pink,
  purple,
  red,
  skinShade,
  slate,
  white,
  yellow,
} from '../../kit/palette.ts'
import {
  around,
  blob,
  box,
  disc,
  fill,
  mirrored,
  move,
  oval,
  ring,
  sparkle,
  stroke,
  turn,
  within,
} from '../../kit/shapes.ts'
import { folder, item, onDisc } from './item.ts'

/**
 * The head is the centre of the hair. The other three are SVG path data, and one string holds both
 * arms or both legs as separate subpaths, each with its own M.
 */
type Pose = { head: [x: number, y: number]; trunk: string; arms: string; legs: string }

/** A woman in a few round strokes, with her hair in a bun. */
function athlete(hue: Hue, { head: [x, y], trunk, arms, legs }: Pose) {
  // The face is a smaller disc set 0.7 to the right and 0.8 down on the hair, so hair shows 1.5
  // wide on the left but only 0.1 on the right. With the bun at the upper left, this makes each
  // figure look to the right. The order matters, as the face would vanish under the hair.
  const face = disc(x - 3.4, y - 2.8, 2, hair) + disc(x, y, 3.9, hair) + disc(x + 0.7, y + 0.8, 3.1, skinShade)
  // Limbs come first so that the thicker trunk covers the shoulders where the arms start. The head
  // is last and hides whatever passes behind it, such as the raised hands in yoga.
  return stroke(arms, skinShade, 2.8) + stroke(legs, slate, 3.6) + stroke(trunk, hue.main, 6) + face
}

/**
 * Equipment can go under or over the figure. To give only the front part, pass an empty string for
 * the one behind, as swimming does: its water has to cover the lower body.
 */
const doing = (hue: Hue, pose: Pose, behind = '', before = '') => item(hue, behind, athlete(hue, pose), before)

/**
 * Both arms start at the shoulder, 26, 18, and both legs at the hip, 23, 27. When moving the
 * trunk, move these starting points along with it, or the limbs come loose.
 */
const running: Pose = {
  head: [28, 11],
  trunk: 'M26 18.5L23.5 25',
  arms: 'M26 18L19 17L15 21M26 18L31 23L36 21',
  legs: 'M23 27L30 31L28 39M23 27L19 34L11 33',
}
/**
 * Shared by walk and travel-on-foot, so a change shows in both. The stick of the latter is placed
 * to meet the front hand: at the hand's height of 25 it stands at x 33.5, and the hand ends at 32.
 */
const walking: Pose = {
  head: [24.5, 10.5],
  trunk: 'M24 18.5V25',
  arms: 'M24 18L19 22L17.5 27M24 18L28 23L32 25',
  legs: 'M24 27L28 33L29.5 40M24 27L21.5 34L17.5 39.5',
}

/**
 * Only the left weights are written out, and the mirror at x 24 adds the right ones: 14 to 19.5
 * becomes 28.5 to 34. The turn is outermost so that the mirror axis can stay vertical.
 */
const dumbbell = turn(
  -30,
  24,
  24,
  stroke('M9 24H39', gray.deep, 3.4),
  mirrored(24, box(14, 15, 5.5, 18, 2.2, blue.main), box(9.5, 18.5, 5, 11, 2, blue.soft)),
)
/**
 * The turning point 24, 35 is also the foot of the feather, so feathers of different angles fan
 * out from one spot. The shuttlecock covers that spot with its base, which must therefore be drawn
 * after them.
 */
const feather = (degrees: number, color: string) =>
  turn(degrees, 24, 35, fill('M24 35C17 22 19 12 24 8C29 12 31 22 24 35Z', color))

/**
 * Seams are clipped to a disc of the same size as the ball, so they may run past the edge and
 * still end exactly on it. Keep the two radii equal. The colour is a plain string and not a hue,
 * which lets tennis pass a shade of its own.
 */
const ball = (color: string, ...seams: string[]) => disc(24, 24, 14, color) + within(disc(24, 24, 14, white), ...seams)
/**
 * The straight seams reach 15 from the centre, one more than the radius, so the clip and not the
 * line's end forms the border, even after the turn.
 */
const basketball = ball(
  yellow.deep,
  turn(20, 24, 24, stroke('M24 9V39M9 24H39M13 13Q23 24 13 35M35 13Q25 24 35 35', brown.deep, 1.3)),
)
/**
 * One fifth of the pattern, repeated five times around the centre. The first blob is a wedge whose
 * corners lie 5 from the centre and 72 degrees apart: 5 x sin 72 is about 4.8 and 5 x cos 72 about
 * 1.5, which gives 28.8, 22.5. The five wedges close into a pentagon, so changing one corner alone
 * opens a gap.
 */
const football = ball(
  white,
  around(
    5,
    24,
    24,
    blob('M24 24V19L28.8 22.5Z', slate, 0.6),
    stroke('M24 19V14', slate, 1.2),
    blob('M24 14L19 10H29Z', slate, 1),
  ),
)

/**
 * The group picture for ball sports reuses the full balls at a smaller scale. Scaling by 0.72 puts
 * the basketball's centre at 2.5 + 24 x 0.72, about 19.8, with a radius near 10, and the football
 * overlaps it because it comes later. Badminton and football are mostly white and use the disc
 * helper, which is given a single colour where the item helper is given a hue.
 */
export const sports = {
  ...folder(
    'sports',
    item(
      blue,
      blob('M10 16Q15 21 20 15Q26 25 36 26Q39 27 39 31H9Z', blue.main, 2),
      stroke('M9.5 33H38.5', white, 4),
      stroke('M23.5 20.5L21 23M27.5 23.5L25 26', white, 1.6),
    ),
  ),
  ...folder('sports/indoor', item(blue, dumbbell), {
    yoga: doing(purple, {
      head: [24, 14],
      trunk: 'M24 21V26',
      arms: 'M23 21L16.5 14L24 6L31.5 14L25 21',
      legs: 'M23.5 28V42M25 28L32 32L25 35',
    }),
    'keep-fit': doing(
      blue,
      {
        head: [24, 16],
        trunk: 'M24 23V28',
        arms: 'M24 23L16.5 19V11M24 23L31.5 19V11',
        legs: 'M23 30L18.5 34V40M25 30L29.5 34V40',
      },
      '',
      stroke('M11 10.5H37', gray.deep, 1.8) + stroke('M12.5 8V13M35.5 8V13', blue.deep, 3.2),
    ),
    dance: doing(
      pink,
      {
        head: [24, 11.5],
        trunk: 'M24 19V24',
        arms: 'M24 19L17 20L11 17M24 19L31 15L32 8.5',
        legs: 'M23 28V41M25 28L32 33L38 30',
      },
      '',
      blob('M22 24H26L32 29Q24 33 16 29Z', pink.main, 2),
    ),
    swim: doing(
      blue,
      { head: [33, 21], trunk: 'M26 25L18 28', arms: 'M26 24L21 15L29 11.5', legs: 'M16 29L8 30' },
      '',
      fill('M0 30q4-3 8 0t8 0t8 0t8 0t8 0t8 0V48H0Z', blue.soft) + stroke('M12 37q3 2 6 0t6 0t6 0t6 0', white, 1.5),
    ),
    meditation: doing(green, {
      head: [24, 13],
      trunk: 'M24 21V29',
      arms: 'M24 20.5L17.5 28L11.5 29M24 20.5L30.5 28L36.5 29',
      legs: 'M23 32L13.5 34L27 37.5M25 32L34.5 34L21 37.5',
    }),
    'rope-skipping': doing(
      yellow,
      {
        head: [24, 14],
        trunk: 'M24 21.5V27',
        arms: 'M24 21L18 26L13 25M24 21L30 26L35 25',
        legs: 'M22.8 29L21.5 35L22.5 40M25.2 29L26.5 35L25.5 40',
      },
      stroke('M12.5 25C5 0 43 0 35.5 25', pink.main, 1.5),
    ),
    pilates: doing(
      pink,
      { head: [12.5, 18], trunk: 'M16 25L21 31', arms: 'M16 24L28 20', legs: 'M23 32L37 17' },
      stroke('M10 36.5H38', purple.soft, 2.8),
    ),
    housework: item(
      green,
      turn(
        30,
        24,
        24,
        stroke('M24 7V25', brown.main, 2.6),
        blob('M20.5 26H27.5L32 39H16Z', yellow.soft, 2),
        stroke('M20 26H28', red.main, 3),
        stroke('M21 33L20 39.5M27 33L28 39.5', yellow.deep, 1.2),
      ),
      sparkle(14, 16, 8, green.main),
      sparkle(35, 31, 6, green.soft),
    ),
  }),
  ...folder(
    'sports/outdoors',
    item(
      green,
      disc(33, 15, 4.5, yellow.soft),
      blob('M22 36L31 23L40 36Z', green.soft, 3),
      blob('M8 36L20 15L32 36Z', green.main, 3),
    ),
    {
      walk: doing(green, walking),
      running: doing(red, running),
      'travel-on-foot': doing(
        yellow,
        walking,
        box(15, 15.5, 7, 11, 3, green.main) + stroke('M33 20L35 40', brown.main, 1.6),
      ),
      'mountain-climbing': item(
        blue,
        blob('M5 42L24 18L43 42V48H5Z', blue.main, 3),
        blob('M24 18L30 25.5L27 28L24 25.5L21 28L18 25.5Z', white, 2.4),
        stroke('M24 17V7', slate, 1.4),
        blob('M25 7L32 10L25 13Z', red.main, 1.4),
      ),
      'ride-bike': doing(
        purple,
        { head: [29.5, 11.5], trunk: 'M26 17L20.5 21.5', arms: 'M26 17L29 22H33', legs: 'M20 23L26 27L23.5 33' },
        ring(13.5, 32, 6, purple.soft, 2.2) +
          ring(34.5, 32, 6, purple.soft, 2.2) +
          stroke('M13.5 32L19 25M13.5 32H24L32 24M34.5 32L32 22', purple.deep, 1.5),
      ),
    },
  ),
  ...folder('sports/ball', item(yellow, move(2.5, 3, 0.72, basketball), move(15, 14.5, 0.62, football)), {
    badminton: onDisc(
      blue.light,
      turn(
        35,
        24,
        24,
        blob('M20 30L13.5 12Q17 8 20.5 11Q24 7 27.5 11Q31 8 34.5 12L28 30Z', white, 1.6),
        stroke('M20.5 12L22.5 30M27.5 12L25.5 30M17 21H31', blue.soft, 1.3),
        fill('M19 31H29V34A5 5 0 0 1 19 34Z', white),
        stroke('M19.5 31H28.5', red.main, 2.4),
      ),
    ),
    basketball: item(yellow, basketball),
    billiard: item(green, disc(24, 24, 14, slate), disc(25, 22.5, 6.6, white), lettering('8', 25, 22.5, 10, slate)),
    football: onDisc(leaf.light, football),
    golf: item(
      leaf,
      oval(24, 35, 15, 5.5, leaf.soft),
      oval(22, 35, 3.6, 1.4, leaf.deep),
      stroke('M22 34.5V10', slate, 1.6),
      blob('M23.5 10L34 14.5L23.5 19Z', red.main, 1.6),
      disc(31, 34, 2.5, white),
    ),
    shuttlecock: item(
      pink,
      feather(-28, green.main),
      feather(28, yellow.main),
      feather(0, pink.main),
      box(18, 34, 12, 4.5, 2.2, slate),
    ),
    'table-tennis': item(
      red,
      turn(35, 24, 24, stroke('M24 28V39', brown.soft, 5), disc(24, 19, 11, red.main)),
      ring(35, 34, 3.6, yellow.soft, 1.2, white),
    ),
    tennis: item(leaf, ball('#C4D95C', turn(30, 24, 24, mirrored(24, stroke('M13 13Q25 24 13 35', white, 2.2))))),
    volleyball: item(
      blue,
      ball(
        blue.main,
        around(
          3,
          24,
          24,
          fill('M24 24Q19 16 25 9L34 12Q28 17 30.5 25Q27 25.5 24 24Z', yellow.soft),
          stroke('M24 24Q19 16 25 9', white, 1.4),
        ),
      ),
    ),
  }),
}
