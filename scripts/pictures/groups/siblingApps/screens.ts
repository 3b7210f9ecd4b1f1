// Five kinds of screen, in the colour and with the glyphs of each application.
import { drawing } from '../../kit/drawing.ts'
import { lettering } from '../../kit/lettering.ts'
import { gray, ink, slate, white } from '../../kit/palette.ts'
import { glyph } from '../../kit/phosphor.ts'
import { box, disc, plus, ring, stroke, tick } from '../../kit/shapes.ts'
import type { Look } from './looks.ts'

/**
 * The positions below are worked out for this size: cards run from x 14 to 193, and the content of
 * each screen ends at y 374, above the tab bar at 400.
 */
const WIDTH = 207
const HEIGHT = 448
const MIDDLE = WIDTH / 2

const times = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, index) => draw(index)).join('')

/** A number below `range` that is always the same for one application and place. */
const vary = ({ glyphs }: Look, place: number, range: number) =>
  (glyphs[0].charCodeAt(place % glyphs[0].length) * (place + 7)) % range

const card = (y: number, height: number) => box(14, y, WIDTH - 28, height, 12, white)
/** Stands for a line of text. */
const textLine = (x: number, y: number, width: number, color = gray.light) => box(x, y - 2.5, width, 5, 2.5, color)

/**
 * Index 0 to 3 pick the second to fifth glyph and index 4 wraps round to the first, so five rows
 * show five different glyphs.
 */
const thing = ({ hue, glyphs }: Look, index: number, x: number, y: number, radius: number) =>
  disc(x, y, radius, hue.pale) + glyph(`${glyphs[(index + 1) % 5]}-duotone`, x, y, radius * 1.2, hue.main)

/**
 * The text lines get their lengths from vary, at the places index and index + 3, so rows look
 * uneven yet come out the same in every build.
 */
function row(look: Look, index: number, y: number, isDone: boolean) {
  return (
    card(y, 50) +
    thing(look, index, 40, y + 25, 16) +
    textLine(64, y + 19, 48 + vary(look, index, 36), gray.main) +
    textLine(64, y + 32, 30 + vary(look, index + 3, 30)) +
    (isDone
      ? disc(172, y + 25, 8, look.hue.main) + tick(172, y + 25, 8, white)
      : ring(172, y + 25, 7.4, gray.light, 1.2))
  )
}

/**
 * The arc is fixed at about 250 degrees of the ring, whatever the figure says. It ends 58.3 to the
 * left of the centre and 21.2 below it, which is 62 away, the ring's radius.
 */
const dial = (look: Look) =>
  card(76, 236) +
  ring(MIDDLE, 166, 62, look.hue.pale, 12) +
  stroke(`M${MIDDLE} 104A62 62 0 1 1 ${MIDDLE - 58.3} 187.2`, look.hue.main, 12) +
  glyph(`${look.glyphs[0]}-fill`, MIDDLE, 141, 24, look.hue.soft) +
  lettering(look.figure, MIDDLE, 173, 28, ink) +
  textLine(MIDDLE - 18, 198, 36) +
  times(4, (index) => thing(look, index, 43.5 + index * 40, 276, 16)) +
  row(look, 0, 324, true)

const list = (look: Look) => times(5, (index) => row(look, index, 76 + index * 62, index < 2 + vary(look, 1, 2)))

function month(look: Look) {
  const firstMarked = 7 + vary(look, 2, 3)
  const day = (index: number) => {
    // The month starts in the third column: day 1 has place 2, so x 80 and y 128, and day 30 has
    // place 31, in the fifth row at y 228.
    const place = index + 2
    const [x, y] = [33 + (place % 7) * 23.5, 128 + Math.floor(place / 7) * 25]
    // Since vary(look, 2, 3) stays below 3, the five marked places end at 13 at the latest. They
    // share the second row and never meet day 23, which has the light disc.
    const isMarked = place >= firstMarked && place < firstMarked + 5
    const ground = isMarked ? disc(x, y, 10, look.hue.main) : index === 22 ? disc(x, y, 10, look.hue.light) : ''
    return ground + lettering(String(index + 1), x, y, 9, isMarked ? white : slate)
  }
  const weekdays = times(7, (index) => textLine(28 + index * 23.5, 101, 10))
  return card(76, 174) + weekdays + times(30, day) + row(look, 1, 262, true) + row(look, 2, 324, false)
}

function chart(look: Look) {
  const column = (index: number) => {
    // Heights lie from 60 to 135. SVG counts y downwards, so 280 - height puts the feet on one
    // line: a column of 100 starts at 180.
    const [x, height] = [28 + index * 23, 60 + vary(look, index, 76)]
    return (
      box(x, 280 - height, 13, height, 6.5, index === 5 ? look.hue.main : look.hue.light) + textLine(x + 1.5, 294, 10)
    )
  }
  const legend = textLine(28, 98, 62, gray.main) + textLine(28, 111, 38)
  return card(76, 236) + legend + times(7, column) + row(look, 3, 324, true)
}

const tiles = (look: Look) =>
  times(6, (index) => {
    // Index 3 falls in column 1 and row 1, so x 109 and y 179. The right column ends at 193, level
    // with the cards.
    const [x, y] = [14 + (index % 2) * 95, 76 + Math.floor(index / 2) * 103]
    const face =
      index < 5
        ? thing(look, index, x + 42, y + 38, 22) + textLine(x + 22, y + 74, 40)
        : plus(x + 42, y + 46, 22, look.hue.soft)
    return box(x, y, 84, 92, 12, white) + face
  })

/**
 * The place in this list sets three things at once: the number of the screenshot, the title it
 * takes and the tab that is lit.
 */
const SCREENS = [
  { draw: dial, tab: 'house' },
  { draw: list, tab: 'list-checks' },
  { draw: month, tab: 'calendar-blank' },
  { draw: chart, tab: 'chart-bar' },
  { draw: tiles, tab: 'squares-four' },
]

const tabBar = ({ hue }: Look, current: number) =>
  box(0, 400, WIDTH, HEIGHT - 400, 0, white) +
  SCREENS.map(({ tab }, index) =>
    glyph(
      index === current ? `${tab}-fill` : tab,
      27.5 + index * 38,
      421,
      18,
      index === current ? hue.main : gray.main,
    ),
  ).join('')

/** The five screenshots, by their number. */
export function screenshots(look: Look, titles?: readonly string[]) {
  const screens = SCREENS.map(({ draw }, index) => {
    const title = titles?.[index]
    // A missing title and an empty one both lead to the glyph, so the head is not left blank.
    const head = title
      ? lettering(title, MIDDLE, 45, 16, ink)
      : glyph(`${look.glyphs[0]}-fill`, MIDDLE, 45, 26, look.hue.main)
    return drawing(WIDTH, HEIGHT, box(0, 0, WIDTH, HEIGHT, 0, look.hue.pale), head, draw(look), tabBar(look, index))
  })
  return Object.fromEntries(screens.map((screen, index) => [index + 1, screen]))
}
