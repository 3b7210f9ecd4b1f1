/*
 * Draws meals, drinks and kinds of food from a few shared shapes and gathers them in one record
 * keyed by path. Small helpers return strings of shapes, which item and onDisc set on a tinted
 * ground and folder names. The order of parts matters throughout, since later ones cover earlier
 * ones. The bowl of rice is also lent to the body symptoms.
 */
import { blue, brown, green, leaf, pink, purple, red, white, yellow } from '../../kit/palette.ts'
import { blob, box, disc, dots, fill, mirrored, ring, stroke, turn } from '../../kit/shapes.ts'
import { folder, item, onDisc } from './item.ts'

/**
 * The rim is a straight edge at y 24 from x 10 to 38. Paint the contents first and the bowl after
 * them, so that it hides their lower parts.
 */
const bowl = (color: string) => blob('M10 24H38Q37 33 29 35V37H19V35Q11 33 10 24Z', color, 1.6)
/**
 * Three curls, each rising 8 units from y: a start of 19 ends at 11. Pass a y above the rim of the
 * dish.
 */
const steam = (y: number, color: string) =>
  stroke([18, 24, 30].map((x) => `M${x} ${y}q-2-2 0-4t0-4`).join(''), color, 1.7)

/**
 * The rice is centred at or above y 23, so its tops show over the rim at 24 while the bowl covers
 * the rest.
 */
export const bowlOfRice = (color: string) => dots('17,23 24,20.5 31,23', 5.6, white) + bowl(color)

/**
 * The water narrows with the glass and starts at y 20, leaving a white margin at the sides and an
 * empty top.
 */
const glassOfWater =
  blob('M14.5 11H33.5L31 37H17Z', white, 3) +
  blob('M16.5 20Q20 18 24 20T31.5 20L30 36H18Z', blue.main, 1.6) +
  dots('22,30 26.5,25.5', 1.3, blue.light)

/**
 * Stroked and filled in one go, the stroke making the crust.
 */
const TOAST = 'M15 36V22C8 20 11 12 24 12S40 20 33 22V36Z'
/**
 * The left half of an ear of grain; cereal mirrors it about the stalk at x 24. Each grain is 8
 * high but the rows are 6 apart, so neighbours overlap by 2.
 */
const grains = [13, 19, 25]
  .map((y) => fill(`M24 ${y + 8}Q15.5 ${y + 8} 16 ${y}Q24 ${y} 24 ${y + 8}Z`, yellow.main))
  .join('')

/**
 * Drink has no values, so it yields only a category and its grey twin. The ear and the meat are
 * drawn upright and then turned as a whole, which keeps their coordinates simple. In meat the bone
 * runs up to y 28, under the flesh that ends at 31, so no gap opens.
 */
export const foodAndDrink = {
  ...folder(
    'food-drink',
    item(
      yellow,
      disc(24, 24, 10, yellow.soft),
      disc(24, 24, 6.5, white),
      stroke('M9.5 22V33M7 16V20Q9.5 24 12 20V16M39 33V16Q36 19 37 25H39', yellow.deep, 1.8),
    ),
  ),
  ...folder('food-drink/drink', item(blue, glassOfWater)),
  ...folder(
    'food-drink/meals',
    item(yellow, steam(19, yellow.main), bowl(red.main), stroke('M15 28H33', red.light, 1.6)),
    {
      breakfast: item(
        yellow,
        stroke(TOAST, brown.soft, 3, yellow.light),
        fill('M18 24C17 18 24 17 27 19S32 25 30 29S19 33 18 24Z', white),
        disc(24, 24.5, 3.4, yellow.main),
      ),
      lunch: onDisc(green.light, stroke('M26 17L38 9M28 19L40 14', brown.main, 1.7), bowlOfRice(green.main)),
      'afternoon-tea': item(
        pink,
        steam(17, pink.soft),
        ring(34, 26, 3.8, pink.main, 2.4),
        blob('M13 21H33Q34 34 23 34T13 21Z', pink.main, 2),
        stroke('M12 37.5H35', pink.soft, 2.6),
      ),
      supper: item(
        purple,
        disc(24, 15, 2.6, purple.main),
        fill('M10.5 30A13.5 13.5 0 0 1 37.5 30Z', purple.main),
        stroke('M15.5 26Q17 22 21 20.8', white, 1.7),
        stroke('M9.5 33.5H38.5', purple.soft, 3.2),
      ),
    },
  ),
  ...folder(
    'food-drink/nutrition',
    item(
      leaf,
      dots('16,21 24,17.5', 6, leaf.soft),
      disc(31, 20.5, 5.6, leaf.main),
      disc(22.5, 22, 4, red.main),
      bowl(yellow.soft),
    ),
    {
      cereal: item(
        yellow,
        turn(
          25,
          24,
          24,
          stroke('M24 18V41', yellow.deep, 1.8),
          mirrored(24, grains),
          fill('M24 17Q18 11.5 24 6Q30 11.5 24 17Z', yellow.deep),
        ),
      ),
      fruit: item(
        red,
        stroke('M24 18Q24 13 22 11', brown.deep, 2),
        fill('M25 15q0-7 9-6q-1 7-9 6Z', leaf.main),
        fill('M24 18C33 12 39 19 37 28S28 40 24 37.5C20 40 13 37 11 28S15 12 24 18Z', red.main),
        stroke('M15 25Q15 21.5 18 20.7', white, 1.8),
      ),
      meat: item(
        brown,
        turn(
          45,
          24,
          24,
          stroke('M24 28V38', white, 4.6),
          dots('21.6,40 26.4,40', 3, white),
          fill('M24 7C36 7 36 21 28 31H20C12 21 12 7 24 7Z', brown.main),
          stroke('M19 17Q19 13 22 12', brown.light, 1.8),
        ),
      ),
      protein: onDisc(
        blue.light,
        box(14, 9, 9, 4, 1.5, blue.deep),
        blob('M15 14H22L26 21V36H11V21Z', white, 2),
        box(10, 24, 17, 8, 0, blue.main),
        fill('M31 20C36 20 39 27 39 31A8 7.5 0 0 1 23 31C23 27 26 20 31 20Z', yellow.soft),
      ),
      vegetable: item(
        leaf,
        blob('M18 24H30L27 31V38H21V31Z', leaf.soft, 2),
        dots('15,21 33,21 24,22', 6, leaf.main),
        dots('20,15 28,15', 6, leaf.main),
        dots('18,17 26,14 31,21 22,22', 1.2, leaf.light),
      ),
    },
  ),
}
