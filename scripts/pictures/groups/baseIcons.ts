// The icons of menu rows and buttons, by drawing style.
import { arrow, chevron, DOWN, LEFT, RIGHT, triangle } from '../kit/arrows.ts'
import { mapValues, square } from '../kit/drawing.ts'
import { asMotif, badge, line, roundel, solid, toned, twoTone } from '../kit/lineIcon.ts'
import { blue, gray, green, type Hue, ink, pink, purple, red, white, yellow } from '../kit/palette.ts'
import { glyph } from '../kit/phosphor.ts'
import { box, cross, disc, minus, tick } from '../kit/shapes.ts'
import * as outline from './outlines.ts'

/**
 * The index starts at 0, so adding 1 gives the hours 1 to 12, and the keys below run from time-1
 * to time-12 without a leading zero.
 */
const hours = Array.from({ length: 12 }, (_, index) => index + 1)
/**
 * Each face is drawn from its hour, so the twelve need no entries of their own. They join
 * linealBlack by a spread; linealColor calls the same outline.clock for its own time-4 and time-9.
 */
const clockFaces = Object.fromEntries(hours.map((hour) => [`time-${hour}`, line(outline.clock(hour), ink)]))

/**
 * badge and roundel take a motif, a function that draws its shape at the place, size and colour it
 * is given. cross, minus and tick are motifs already, while the name of a glyph has to go through
 * asMotif first. Glyph names are written out here with their -fill ending, unlike those passed to
 * mark and markOnDisc.
 */
const fill = {
  'angle-arrow-down': chevron(DOWN, gray.deep),
  'angle-arrow-right': chevron(RIGHT, gray.main),
  'backup-remind': solid('cloud-arrow-up-fill', yellow.deep),
  'cross-gray-circular': roundel(cross, gray.soft),
  'cross-gray-circular-white-border': badge(cross, gray.main),
  'delete-red-circular-white-border': badge(minus, red.main),
  'edit-yellow-circular-white-border': badge(asMotif('pencil-simple-fill'), yellow.main),
  'indicate-arrow-left': arrow(LEFT, ink),
  'indicate-arrow-right': arrow(RIGHT, ink),
  lock: solid('lock-fill', gray.main),
  'sort-yellow-circular-white-border': badge(asMotif('caret-up-down-fill'), yellow.main),
  'tick-gray-circular-white-border': badge(tick, gray.light),
  'tick-green-circular-white-border': badge(tick, green.main),
  'triangle-down-gray50': triangle(DOWN, gray.deep),
  'triangle-left-gray50': triangle(LEFT, gray.deep),
  'triangle-right-gray50': triangle(RIGHT, gray.deep),
}

/**
 * The ending is added here, so callers pass the bare name: 'device-mobile' asks for
 * device-mobile-fill. The glyph sits on the middle of the square and takes its full 40 points.
 */
const mark = (name: string, color: string) => square(40, 40, glyph(`${name}-fill`, 20, 20, 40, color))
/**
 * The disc comes first because SVG paints later shapes over earlier ones. Its radius of 20 reaches
 * the edges of the square. The glyph is reduced to 25, so that even the corners of its box, about
 * 17.7 from the middle, stay on the disc.
 */
const markOnDisc = (name: string, color: string) =>
  square(40, 40, disc(20, 20, 20, color), glyph(`${name}-fill`, 20, 20, 25, white))

/** Plain glyphs that stand for outside services without copying their marks. */
export const outsideServices = {
  apple: markOnDisc('device-mobile', '#303744'),
  'apple-white': mark('device-mobile', white),
  gmail: markOnDisc('envelope-simple', red.deep),
  google: markOnDisc('globe-simple', blue.deep),
  qq: markOnDisc('chat-teardrop-dots', '#34589F'),
  'qq-white': mark('chat-teardrop-dots', white),
  'wechat-green-circular': markOnDisc('chats-circle', '#4EAC5B'),
  'wechat-white': mark('chats-circle', white),
  weibo: markOnDisc('megaphone-simple', yellow.deep),
  xiaohongshu: markOnDisc('book-open', red.deep),
}

/**
 * The border is the part of the outer box that the inner one leaves uncovered, so their order
 * matters. The inner box starts 2 points in and is 44 wide, and 2 + 44 + 2 fills the 48. Its
 * radius is 13, which is 15 less the same 2, so the border keeps its thickness round the corners.
 */
const frame = (hue: Hue) => square(48, 48, box(0, 0, 48, 48, 15, hue.main), box(2, 2, 44, 44, 13, hue.pale))

/**
 * A string is the name of a glyph and a value from outline is a shape of this project; twoTone and
 * line accept both. Keys need not match glyph names: record shows notepad. One glyph can serve two
 * keys in different styles, as trash does for delete, in two tones, and for delete-red, through
 * toned.
 */
const linealColor = {
  add: twoTone('plus-circle', green),
  'alert-frame-blue': twoTone('bell', blue),
  'bar-me-unselected': line('user', gray.deep),
  'bar-search-unselected': line('magnifying-glass', gray.deep),
  'bar-stat-unselected': line('chart-bar', gray.deep),
  'button-add': twoTone(outline.addBox, green),
  calendar: twoTone('calendar-dots', pink),
  'calendar-7-days': twoTone(outline.calendarWeek, blue),
  'calendar-start-white': twoTone(outline.calendarStart, green),
  certification: twoTone('seal-check', yellow),
  'children-protect': twoTone('baby', yellow),
  cloud: twoTone('cloud', blue),
  'color-and-image': twoTone('palette', yellow),
  config: twoTone('gear-six', blue),
  'config-frame': twoTone(outline.switches, green),
  delete: twoTone('trash', red),
  'delete-red': toned('trash', red),
  drink: twoTone('pint-glass', blue),
  dustbin: twoTone('trash-simple', gray),
  edit: twoTone('pencil-simple', yellow),
  'edit-red': toned('pencil-simple', red),
  'exchange-circle': twoTone('arrows-clockwise', pink),
  'exchange-horizontal': twoTone('swap', blue),
  'frame-more': twoTone('dots-three-circle', purple),
  health: twoTone('first-aid', green),
  'input-backspace': line('backspace', ink, gray.pale),
  love: twoTone('heart', pink),
  'member-blue': twoTone('users', blue),
  'member-red': twoTone('user-circle', pink),
  'message-blue': twoTone('chat-circle-dots', blue),
  'message-yellow': twoTone('chat-teardrop-text', yellow),
  'password-lock': twoTone('lock-key', yellow),
  'personal-info-collection': twoTone('identification-card', green),
  policy: twoTone('shield-check', blue),
  record: twoTone('notepad', yellow),
  service: twoTone('scroll', green),
  share: twoTone('share-network', green),
  sort: twoTone(outline.sortInCircle, yellow),
  target: twoTone('target', pink),
  'text-letter': twoTone(outline.letterA, blue),
  'text-percent': twoTone('percent', pink),
  'text-type': twoTone(outline.letterT, purple),
  'tick-calendar-red': twoTone('calendar-check', red),
  'tick-frame-dark': twoTone(outline.checkBox, green),
  'time-4': twoTone(outline.clock(4), blue),
  'time-9': twoTone(outline.clock(9), blue),
  'time-start': twoTone(outline.timerStart, green),
  'time-stop': twoTone(outline.timerStop, red),
  undergoing: twoTone('hourglass-medium', yellow),
  version: twoTone('info', purple),
  widget: twoTone('squares-four', pink),
}

/**
 * The mapped entries give line no colour and so share its default; the red ones need a colour and
 * stand outside the map. The small arrow function hands on the shape alone, so nothing else from
 * mapValues can land in line's colour parameter. The clock faces are spread last and would replace
 * an entry above with the same key, such as time-4.
 */
const linealBlack = {
  ...mapValues(
    {
      calendar: 'calendar-dots',
      'calendar-start': outline.calendarStart,
      'calendar-stop': outline.calendarStop,
      'circle-add': 'plus-circle',
      'circle-cross': 'x-circle',
      'circle-del': 'minus-circle',
      'circle-edit': outline.pencilInCircle,
      'circle-sort': outline.sortInCircle,
      config: 'gear-six',
      edit: 'pencil-simple',
      'exchange-horizontal': 'arrows-left-right',
      health: 'first-aid',
      import: 'download-simple',
      information: 'info',
      'line-height': 'hourglass-medium',
      member: 'users',
      message: 'chat-teardrop-text',
      'personal-info-collection': 'identification-card',
      sleep: 'moon-stars',
      'stat-histogram': 'chart-bar',
      'stat-list': 'list-bullets',
      'stat-pie': 'chart-pie-slice',
      'text-letter': outline.letterA,
      'text-percent': 'percent',
      'text-type': outline.letterT,
      tick: 'check',
      'time-start': outline.timerStart,
      'time-stop': outline.timerStop,
    },
    (shape) => line(shape),
  ),
  'circle-del-red': line('minus-circle', red.main),
  'circle-edit-red': line(outline.pencilInCircle, red.main),
  'circle-sort-red': line(outline.sortInCircle, red.main),
  'edit-red': line('pencil-simple', red.main),
  ...clockFaces,
}

/**
 * For a tree in the tables, describe joins the keys with slashes into the path of each file, so
 * renaming a group here moves its pictures. outsideServices holds the same drawing objects that
 * common.ts spreads into frameworkIcons. Such a drawing gets one file, named after the first key
 * under which it is met, and both places point to it.
 */
export const baseIcons = {
  fill,
  'third-part': outsideServices,
  'frame-color': mapValues(
    { 'frame-blue': blue, 'frame-green': green, 'frame-pink': pink, 'frame-purple': purple },
    frame,
  ),
  'frame-color-2': { cloud: toned('cloud', blue) },
  'lineal-color': linealColor,
  'lineal-black': linealBlack,
}
