// Medicines differ by form and colour, and carry their usual abbreviation where they have one.
import { lettering } from '../../kit/lettering.ts'
import { blue, brown, gray, green, type Hue, leaf, pink, purple, red, white, yellow } from '../../kit/palette.ts'
import {
  around,
  blob,
  bolt,
  box,
  disc,
  dots,
  drop,
  ellipsis,
  fill,
  moon,
  type Motif,
  plus,
  ring,
  shield,
  sparkle,
  sprout,
  stroke,
  turn,
  zoom,
} from '../../kit/shapes.ts'
import { stomach } from './body.ts'
import { folder, item, note } from './item.ts'

/**
 * Drawn lying flat and turned as a whole, so edit it in level coordinates. The coloured half must
 * repeat the rounding of the box: its arcs of radius 7 start at x 15 and reach 8, the left end of
 * the box. The second parameter hides the function of the same name further down and is just a
 * colour here.
 */
const capsule = (color: string, other = white) =>
  turn(
    -45,
    24,
    24,
    box(8, 17, 32, 14, 7, other),
    fill('M24 17H15A7 7 0 0 0 15 31H24Z', color),
    stroke('M14.5 20.5H20', white, 1.5),
  )

/**
 * The same disc twice, the darker one 2.5 lower, which leaves a rim along the bottom edge. The
 * face is laid on top unchanged, so it has to be centred on 24, 23, the middle of the upper disc.
 */
const tablet = (hue: Hue, face: string) => disc(24, 25.5, 14, hue.main) + disc(24, 23, 14, hue.soft) + face
/**
 * The face goes inside the turn and tilts with the pill, unlike the face of a tablet. It is placed
 * as if the pill lay level, with the upper box running from 15 to 31.5.
 */
const caplet = (hue: Hue, face: string) =>
  turn(-25, 24, 24, box(7, 17, 34, 17, 8.5, hue.main), box(7, 15, 34, 16.5, 8.2, hue.soft), face)
/**
 * The point 24, 23 suits both pill shapes, so one helper serves them. The size must follow the
 * shape: 17 fits the round tablet, 13 the lower caplet.
 */
const stamp = (text: string, size: number) => lettering(text, 24, 23, size, white)

/**
 * The white band runs from 20.5 to 34, so its middle is about 27.3, the height at which the
 * helpers below place their signs and letters. The label comes last because the band would cover
 * it otherwise.
 */
const bottle = (hue: Hue, label: string) =>
  box(16, 8.5, 16, 6, 2, hue.deep) + box(13, 15, 22, 24.5, 5, hue.soft) + box(13, 20.5, 22, 13.5, 0, white) + label
/**
 * Takes the motif as a function, not as a finished drawing, so that place, size and colour are set
 * here and match the bottle.
 */
const bottleWith = (hue: Hue, sign: Motif) => item(hue, bottle(hue, sign(24, 27.3, 10.5, hue.main)))
/**
 * More than two letters get the smaller size to stay within the 22 wide band: hCG is set at 9.5,
 * while a text of two letters would get 12.
 */
const bottleOf = (hue: Hue, text: string) =>
  item(hue, bottle(hue, lettering(text, 24, 27.3, text.length > 2 ? 9.5 : 12, hue.deep)))
/**
 * The closing entry of each group below, told apart by hue alone. In the groups it stands beside a
 * key of the same name, which does not hide this function.
 */
const other = (hue: Hue) => item(hue, bottle(hue, ellipsis(24, 27.3, 13, hue.main)))

/**
 * Drawn upright with the needle down, then turned. The needle starts at 33, inside the barrel that
 * ends at 34, and is painted first so that the barrel covers the joint. The white barrel and the
 * coloured filling share that lower end. The filling starts at 21 and the barrel at 13, so the 8
 * between them look empty.
 */
const syringe = (hue: Hue) =>
  turn(
    45,
    24,
    24,
    stroke('M24 33V43M24 7V14', gray.deep, 1.6),
    box(19.5, 13, 9, 21, 2, white),
    box(19.5, 21, 9, 13, 2, hue.main),
    stroke('M20 6.5H28M17.5 13H30.5', hue.deep, 2.2),
    stroke('M20.5 25H24M20.5 29H24', white, 1.2),
  )

/**
 * Nine places in rows of three, 7 apart. The list holds eight, and the ninth at 31, 31 is drawn on
 * its own in yellow. Moving the grid means moving that disc too.
 */
export const blister = (hue: Hue) =>
  box(11, 11, 26, 26, 5, hue.main) +
  dots('17,17 24,17 31,17 17,24 24,24 31,24 17,31 24,31', 2.4, white) +
  disc(31, 31, 2.4, yellow.soft)

/**
 * Each group passes its path, its own picture and then the pictures of its entries under short
 * keys. Pictures are built once when the module loads, and small ones reuse big ones: the shield
 * of contraception shrinks a capsule to 0.48 around 24, 23, so its length of 32 becomes about 15
 * and fits the shield of 31. Entries need not share the hue of their group, as the last one of
 * gynaecology shows.
 */
export const medicines = {
  ...folder(
    'medicine',
    item(blue, capsule(blue.main, blue.soft), disc(34, 34, 6, pink.main), stroke('M31.5 36.5L36.5 31.5', white, 1.4)),
  ),
  ...folder('medicine/pain-killer', item(green, capsule(green.main, green.soft), note(bolt, yellow.main)), {
    ibp: item(red, capsule(red.main, yellow.soft)),
    apap: item(blue, caplet(blue, stroke('M24 18V28.5', white, 1.8))),
    asa: item(green, tablet(green, stroke('M16 23H32M24 15V31', white, 1.8))),
    'dic-s': item(
      yellow,
      blob('M24 16L34 33H14Z', yellow.deep, 8),
      blob('M24 14L34 31H14Z', yellow.soft, 8),
      lettering('D', 24, 25, 13, white),
    ),
    other: other(green),
  }),
  ...folder('medicine/fertility', bottleWith(pink, sprout), {
    fsh: item(purple, syringe(purple)),
    hcg: bottleOf(blue, 'hCG'),
    p: item(yellow, tablet(yellow, lettering('P', 24.5, 23, 17, white))),
    other: other(pink),
  }),
  ...folder('medicine/nutrition', bottleWith(yellow, sparkle), {
    pro: item(
      blue,
      box(11, 10.5, 26, 6, 2, blue.deep),
      box(10, 17, 28, 21, 5, blue.main),
      lettering('PRO', 24, 27.5, 10.5, white),
    ),
    fa: item(leaf, fill('M11 35C8 18 20 10 37 11C38 28 29 39 11 35Z', leaf.main), lettering('B9', 23.5, 24, 12, white)),
    v: item(
      yellow,
      disc(24, 24, 14.5, yellow.deep),
      disc(24, 24, 12.5, white),
      around(6, 24, 24, blob('M24 21.5L20 14.5Q24 13 28 14.5Z', yellow.main, 1.4)),
    ),
    other: other(yellow),
  }),
  ...folder(
    'medicine/contraception',
    item(purple, shield(24, 24, 31, purple.main), zoom(0.48, 24, 23, capsule(pink.soft))),
    {
      ecp: item(red, box(10, 13, 28, 22, 5, red.main), disc(19, 24, 5, white), bolt(31, 24, 12, yellow.soft)),
      coc: item(pink, blister(pink)),
      'ee-lng': item(
        purple,
        disc(24, 24, 15.5, purple.main),
        around(10, 24, 24, disc(24, 13, 2, white)),
        moon(24, 24, 10, yellow.soft),
      ),
      other: other(purple),
    },
  ),
  ...folder(
    'medicine/gynaecology',
    item(pink, ring(24, 19, 8.5, pink.main, 3.8, white), stroke('M24 28V39M18.5 34H29.5', pink.main, 3.8)),
    {
      antibiotics: item(blue, capsule(blue.deep, yellow.soft)),
      antifungus: item(
        green,
        turn(
          40,
          24,
          24,
          blob('M16.5 9H31.5L28.5 32H19.5Z', white, 2),
          box(15.5, 7.5, 17, 3.5, 1, green.main),
          box(20, 33, 8, 7, 1.5, green.main),
          plus(24, 20, 9, green.main),
        ),
      ),
      estrogen: item(pink, tablet(pink, stamp('E', 17))),
      progesterone: item(purple, caplet(purple, stamp('P', 13))),
      tcm: item(
        brown,
        stroke('M26 25L35 12', brown.soft, 4.5),
        sprout(18, 16, 14, leaf.main),
        blob('M11 23H37Q36 33 29 35L30 38H18L19 35Q12 33 11 23Z', brown.main, 2),
      ),
      suppositories: item(
        blue,
        turn(
          35,
          24,
          24,
          blob('M24 9C31 14 31 24 29 37H19C17 24 17 14 24 9Z', blue.soft, 2),
          stroke('M22.5 16Q21 21 21.3 27', white, 1.7),
        ),
      ),
      lotions: item(
        green,
        stroke('M23 17V10.5H30', green.deep, 2.6),
        box(19.5, 14.5, 7, 5, 1, green.deep),
        box(14.5, 19, 17, 20.5, 5.5, green.soft),
        drop(23, 29, 11, white),
        ring(36, 20, 2.4, blue.soft, 1.3),
        ring(36, 28, 1.5, blue.soft, 1.2),
      ),
      other: other(red),
    },
  ),
  ...folder(
    'medicine/commonly-used',
    item(blue, stroke('M19 16V12H29V16', blue.deep, 2.4), box(10, 16, 28, 21, 5, blue.main), plus(24, 26.5, 12, white)),
    {
      cold: item(
        blue,
        stroke('M19 16q-2-2 0-4t0-3M26 16q-2-2 0-4t0-3', blue.soft, 1.8),
        ring(33, 27, 4.5, blue.main, 2.6),
        blob('M13 21H32V31Q32 37 26 37H19Q13 37 13 31Z', blue.main, 2),
        around(3, 22.5, 28.5, stroke('M22.5 24V33', white, 1.5)),
      ),
      'anti-inflammatory': item(
        red,
        blob('M23 9C24 17 34 19 34 28A10.5 10.5 0 0 1 13 28Q13 22 17 19Q18 23 20 23Q19 15 23 9Z', red.main, 1.6),
        drop(23, 31, 11, yellow.soft),
        note(plus, green.main),
      ),
      stomach: item(yellow, stomach, note(plus, green.main)),
      other: other(blue),
    },
  ),
}
