/*
 * Draws the pictures kept under state/love, layering hearts and simple objects on tinted discs.
 * The contraceptive picture borrows its blister from the medicines module, and folder adds the
 * paths and the grey category.
 */
import { blue, gray, green, pink, purple, skinShade, white } from '../../kit/palette.ts'
import { blob, box, dots, heart, oval, ring, shield, stroke, turn } from '../../kit/shapes.ts'
import { folder, item } from './item.ts'
import { blister } from './medicines.ts'

/**
 * The pale heart of size 20 cuts a gap around the one of 16. It matches the ground of a pink item,
 * so on another hue it would show as a rim.
 */
const twoHearts = heart(19.5, 22, 22, pink.main) + heart(31, 29, 20, pink.pale) + heart(31, 29, 16, pink.soft)

/**
 * The crossing-out line works the same way: a pale stroke of 6 under a dark one of 2.4 leaves 1.8
 * clear on each side.
 */
export const intimacy = folder('state/love', item(pink, twoHearts), {
  'no-protection': item(pink, heart(24, 25, 29, pink.main), stroke('M14.5 21Q14.5 17.5 18 17.2', white, 1.8)),
  condom: item(
    blue,
    turn(
      -12,
      24,
      24,
      box(11, 11, 26, 26, 3.5, blue.main),
      ring(24, 24, 7.5, white, 2.2),
      ring(24, 24, 3, blue.soft, 1.4),
    ),
  ),
  contraceptive: item(pink, blister(pink)),
  tool: item(
    purple,
    turn(
      35,
      24,
      24,
      stroke('M24 22V38', purple.main, 7),
      oval(24, 15, 6, 6.5, purple.soft),
      dots('24,28 24,32.5', 1.2, white),
    ),
    stroke('M20 10Q17.5 13 18.5 17M38 21Q35.5 24.5 32 24.5', purple.soft, 1.7),
  ),
  masturbation: item(
    pink,
    heart(25, 18, 17, pink.main),
    stroke('M8 34L15 30H24M15 35H27L37 29', skinShade, 5.5),
    blob('M0 38L14 30L18 36L4 46Z', skinShade, 2),
  ),
  'other-protection': item(green, shield(24, 24, 31, green.main), heart(24, 23.5, 14, white)),
  'no-sexual-life': item(
    gray,
    heart(24, 25, 27, gray.main),
    stroke('M12 12L36 36', gray.pale, 6),
    stroke('M12 12L36 36', gray.deep, 2.4),
  ),
})
