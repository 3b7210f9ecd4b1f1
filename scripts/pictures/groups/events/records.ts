// Ovulation, sleep, the diary and her own entries.
import { pink, purple, white, yellow } from '../../kit/palette.ts'
import { around, blob, box, disc, heart, moon, sparkle, stroke, turn } from '../../kit/shapes.ts'
import { folder, item } from './item.ts'

/**
 * The twelve dots sit 14.5 from the centre with a radius of 2.2, so they stay 1.3 clear of the
 * disc of 11. A larger disc needs the dots moved outwards.
 */
const ovum =
  around(12, 24, 24, disc(24, 9.5, 2.2, yellow.soft)) +
  disc(24, 24, 11, pink.soft) +
  disc(25.5, 23, 4.8, pink.main) +
  disc(19, 19.5, 1.6, white)

/**
 * The keys have no common root. The nested key item is only a property name, so the call beside it
 * still reaches the imported function.
 */
export const records = {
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
  ...folder('customized', item(purple, box(11, 11, 26, 26, 8, purple.main), sparkle(24, 24, 18, white)), {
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
