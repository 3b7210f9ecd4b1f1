// Pictures that any screen may use, and those of the shared controls.
import { arrow, chevron, DOWN, LEFT, RIGHT, triangle, UP } from '../kit/arrows.ts'
import { drawing, mapValues, square, variants } from '../kit/drawing.ts'
import { lettering } from '../kit/lettering.ts'
import { asMotif, badge, bare, icon, line, type Outline, roundel, solid, toned, twoTone } from '../kit/lineIcon.ts'
import { blue, gray, green, type Hue, ink, pink, purple, red, white, yellow } from '../kit/palette.ts'
import {
  blob,
  box,
  cross,
  disc,
  dots,
  exclamation,
  fill,
  gradient,
  heart,
  type Motif,
  play,
  plus,
  ring,
  stop,
  stroke,
  tick,
} from '../kit/shapes.ts'
import { outsideServices } from './baseIcons.ts'
import { cards } from './cards.ts'
import { patternFrames } from './homeAnimals.ts'
import { logos } from './logo.ts'
import { chartColumn, tabBar } from './navigation.ts'
import { operationIcons } from './operations.ts'
import * as outline from './outlines.ts'

/**
 * Differs from disabled just in its grey: edit-gray and edit-disabled show the same pencil, one in
 * gray.deep and one in gray.main.
 */
const resting = (shape: string | Outline) => line(shape, gray.deep)
const disabled = (shape: string | Outline) => line(shape, gray.main)

/** A choice that is grey at rest and takes a hue when it is chosen. */
const choice = (name: string, shape: string | Outline, hues: Record<string, Hue>) => ({
  [`${name}-gray`]: resting(shape),
  ...variants(name, hues, (hue) => toned(shape, hue)),
})

/**
 * Passing plain colours, not hues, is what line expects, so the dark variant is ink itself.
 */
const darkOrGray = (name: string, shape: string | Outline) =>
  variants(name, { dark: ink, gray: gray.deep }, (color) => line(shape, color))

/**
 * The third variant is not a blue: it takes gray.main, the colour that disabled uses.
 */
const threeBlues = (name: string, shape: string | Outline) =>
  variants(name, { 'dark-blue': blue.deep, 'light-blue': blue.soft, gray: gray.main }, (color) => line(shape, color))

/**
 * Not built with choice, because the chosen icons have another stem: stat-bar-gray at rest, but
 * stat-show-bar for the coloured ones.
 */
const chartChoice = (kind: string, shape: string) => ({
  [`stat-${kind}-gray`]: resting(shape),
  ...variants(`stat-show-${kind}`, { blue, pink }, (hue) => toned(shape, hue)),
})

/**
 * The sign is passed as a function, since its place, size and colour are settled here: the middle
 * of the square, 26 points, hue.main.
 */
const tile = (hue: Hue, sign: Motif) => square(60, 60, box(0, 0, 60, 60, 19, hue.pale), sign(30, 30, 26, hue.main))
/**
 * gradient hands its callback the paint to fill with, so the disc has to be drawn inside that
 * callback.
 */
const ball = (hue: Hue) =>
  square(
    80,
    80,
    gradient(hue.light, hue.main, (paint) => disc(40, 40, 40, paint)),
  )
/**
 * The text is white and has no ground of its own, so it needs a coloured one behind it. The size
 * fits the text into 28 points: 17 for a single character, 9.5 for a word of five letters.
 */
const today = (text: string, size: number) => square(28, 28, lettering(text, 14, 14, size, white))

/**
 * The bar and the two dots share one colour and merge into a single shape. The bar's radius of 8.5
 * is half its height of 17, which makes its ends round. The white sign comes last, to lie on top.
 */
const syncState = (hue: Hue, sign: Motif) =>
  square(
    60,
    60,
    disc(30, 30, 30, hue.pale),
    box(11, 26, 38, 17, 8.5, hue.main),
    dots('27,26 35,30', 10, hue.main),
    sign(30, 32, 14, white),
  )

/**
 * solid takes one colour, so avatar and member list the main shade of each hue. toned needs the
 * whole hue, so me and child pass the hue itself.
 */
const people = {
  ...variants('avatar', { blue: blue.main, gray: gray.main, pink: pink.main }, (color) => solid('user-fill', color)),
  ...variants('member', { blue: blue.main, gray: gray.main, green: green.main, pink: pink.main }, (color) =>
    solid('users-fill', color),
  ),
  ...variants('me', { green, pink }, (hue) => toned('user-circle', hue)),
  ...choice('child', 'baby', { blue }),
  baby: twoTone('baby', yellow),
}

/**
 * Each choice yields three icons, one at rest and one for each hue, so these four lines make
 * twelve.
 */
const recordModes = {
  ...choice('feeling-sunny', outline.sun, { blue, pink }),
  ...choice('note', 'notepad', { blue, pink }),
  ...choice('period-stop-mode', outline.pausedDrop, { blue, pink }),
  ...choice('pregnancy-mode', outline.pregnant, { blue, pink }),
}

/**
 * The two readings of blood pressure share one gauge and are told apart by the direction handed to
 * it: DOWN for diastolic, UP for systolic.
 */
const menuRows = {
  'blood-pressure': twoTone('gauge', red),
  'blood-pressure-diastolic': twoTone(outline.gauge(DOWN), blue),
  'blood-pressure-systolic': twoTone(outline.gauge(UP), red),
  'blood-sugar': twoTone('drop-half-bottom', red),
  bust: twoTone(outline.bust, pink),
  'calendar-max': twoTone(outline.calendarLongest, yellow),
  connect: twoTone('link', blue),
  'frame-color-lock': twoTone('lock', yellow),
  'heart-rate': twoTone('heartbeat', red),
  height: twoTone(outline.heightRule, yellow),
  hip: twoTone(outline.hip, purple),
  medicine: twoTone('pill', green),
  'menstruation-cycle': twoTone(outline.calendarDrop, pink),
  'period-max': twoTone(outline.longestCycle, purple),
  protection: twoTone('shield-check', green),
  sleep: twoTone('moon-stars', purple),
  subscript: twoTone(outline.numberOne, blue),
  switch: twoTone('toggle-right', green),
  symptom: twoTone('stethoscope', red),
  temperature: twoTone('thermometer', red),
  waist: twoTone(outline.waist, green),
  weight: twoTone(outline.scales, blue),
}

/**
 * Spread into cloud below as the same objects. A table that lists them a second time therefore
 * points to the files already named, and no copies are drawn.
 */
export const backupClouds = choice('backup-cloud', 'cloud-arrow-down', { blue })

/**
 * The tip triangle is the one picture here with a box that is not square, 22 by 10. Its curve
 * rises from the lower left corner to 11, 1 and falls in mirror image to the lower right, so it
 * stays centred on 11.
 */
const cloud = {
  ...backupClouds,
  'cloud-disconnect': resting('cloud-slash'),
  'cloud-error': line('cloud-warning', red.deep, red.pale),
  'cloud-normal': line('cloud-check', green.main, green.pale),
  'cloud-waiting': line('cloud', green.main, green.pale),
  'cloud-sync': line('cloud-arrow-up', blue.main, blue.pale),
  'icon-backup-fold': roundel(asMotif('caret-right-bold'), yellow.main),
  'icon-backup-remind': roundel(asMotif('cloud-arrow-up-fill'), yellow.main),
  'icon-sync-blue': syncState(blue, asMotif('arrows-clockwise-bold')),
  'icon-sync-green': syncState(green, tick),
  'icon-sync-red': syncState(red, exclamation),
  'icon-sync-tip-triangle': drawing(22, 10, fill('M0 10C5 10 8 1 11 1S17 10 22 10Z', white)),
}

/**
 * stat-list-dark is added by hand, because chartChoice makes no dark icon. The four numbers given
 * to bars lie 48 apart and evenly about 128, the middle of the icon box.
 */
const statistics = {
  ...chartChoice('bar', 'chart-bar'),
  ...chartChoice('line', 'chart-line'),
  ...chartChoice('list', 'list-bullets'),
  ...chartChoice('pie', 'chart-pie-slice'),
  'stat-list-dark': line('list-bullets'),
  ...darkOrGray('create-time-sort-asc', 'sort-ascending'),
  ...darkOrGray('create-time-sort-desc', 'sort-descending'),
  ...darkOrGray('narrow-line', outline.bars(56, 104, 152, 200)),
  ...darkOrGray('wide-line', 'rows'),
  'icon-temperature-bg': chartColumn,
}

/**
 * The numbers in some keys do not choose a shade: triangle-down-blue50 takes blue.deep and
 * triangle-down-pink40 takes pink.main. Changing a colour means changing the value on the right.
 */
const signs = {
  ...variants('tick', { blue: blue.deep, gray: gray.light, pink: pink.main, white }, (color) => bare(tick, color)),
  ...variants('cross', { pink: pink.main, white }, (color) => bare(cross, color)),
  'tick-blue-circular-white-border': badge(tick, blue.main),
  'line-tick-gray': resting('check'),
  'arrow-down-white': arrow(DOWN, white),
  'arrow-up-white': arrow(UP, white),
  'arrow-gray': chevron(RIGHT, gray.main),
  go: triangle(RIGHT, gray.deep),
  next: roundel(asMotif('arrow-right-bold'), pink.main),
  'triangle-down': triangle(DOWN, gray.deep),
  'triangle-down-blue50': triangle(DOWN, blue.deep),
  'triangle-down-pink40': triangle(DOWN, pink.main),
  'triangle-left-green40': triangle(LEFT, green.main),
  'triangle-right-green40': triangle(RIGHT, green.main),
  // A shade of the cycle circle's centre, on which this pointer lies.
  'triangle-up-light-grayc30': triangle(UP, '#C9D9F7'),
}

/**
 * small-red-add gets its border from two boxes: the inner one is inset by 1.2, since 1.2 + 29.6 +
 * 1.2 is 32, and its radius of 8.8 is 10 less the same 1.2. The inner box must follow the outer
 * one, or it would be hidden.
 */
const buttons = {
  'add-disabled': disabled('plus-circle'),
  'delete-disabled': disabled('trash'),
  'edit-disabled': disabled('pencil-simple'),
  ...threeBlues('circle-add', 'plus-circle'),
  ...threeBlues('circle-del', 'minus-circle'),
  ...threeBlues('pencil-edit', 'pencil-simple-line'),
  ...darkOrGray('flag', 'flag'),
  'circle-edit-gray': disabled(outline.pencilInCircle),
  'edit-gray': resting('pencil-simple'),
  'calendar-gray': resting('calendar-dots'),
  'exchange-horizontal-gray': resting('arrows-left-right'),
  'sun-gray': resting(outline.sun),
  retry: line('arrow-clockwise', blue.main),
  'back-today': today('今', 17),
  'back-today-en': today('Today', 9.5),
  'camera-pink': tile(pink, asMotif('camera-fill')),
  'gallery-pink': tile(pink, asMotif('image-fill')),
  'small-red-add': square(
    32,
    32,
    box(0, 0, 32, 32, 10, red.soft),
    box(1.2, 1.2, 29.6, 29.6, 8.8, red.pale),
    plus(16, 16, 13, red.main),
  ),
  'start-button-pink': roundel(play, pink.main),
  'stop-button-pink': roundel(stop, pink.main),
}

/**
 * tile calls its sign as a function, so glyph names are wrapped in asMotif, while exclamation and
 * heart go in as they are.
 */
const tiles = {
  'rect-config': tile(blue, asMotif('gear-six-fill')),
  'rect-end': tile(yellow, asMotif('lock-open-fill')),
  'rect-error': tile(red, exclamation),
  'rect-login': tile(purple, asMotif('sign-in-bold')),
  'rect-question': tile(blue, asMotif('question-mark-bold')),
  'rect-start': tile(green, asMotif('lock-fill')),
  'health-app-with-frame': tile(pink, heart),
}

/**
 * The key red stands for the pink hue here. In the frames, the radius of 112 and half the ring's
 * width of 32 add up to 128, so the white ring ends exactly at the edge of the box.
 */
const ornaments = {
  ...variants('color-ball', { blue, green, red: pink }, ball),
  ...mapValues({ 'blue-white-frame': blue.main, 'gray-white-frame': gray.soft }, (color) =>
    icon(ring(128, 128, 112, white, 32, color)),
  ),
}

/**
 * The groups are merged into one flat table, and a later spread silently replaces an earlier key
 * of the same name. A new key therefore has to be looked for in all the groups, the imported ones
 * included.
 */
export const commonIcons = {
  ...people,
  ...recordModes,
  ...menuRows,
  ...cloud,
  ...statistics,
  ...signs,
  ...buttons,
  ...tiles,
  ...ornaments,
  ...logos,
  ...cards,
  ...patternFrames,
  ...operationIcons,
}

/**
 * Names four services just to leave them out; the other six go into frameworkIcons. A service
 * added to outsideServices joins them by itself unless it is named here too.
 */
const { apple: _apple, google: _google, qq: _qq, 'qq-white': _qqWhite, ...servicesOfControls } = outsideServices

/**
 * tabBar and the services are spread last, so they would win over an equal key above. In
 * icon-unselect-with-white-edge the disc must precede the ring. The ring reaches 100 + 10 = 110
 * from the middle, which leaves 18 of the disc's 128 as the white edge.
 */
export const frameworkIcons = {
  'button-arrow-back': chevron(LEFT, ink),
  'button-arrow-down': chevron(DOWN, gray.deep),
  'button-arrow-up': chevron(UP, gray.deep),
  'button-triangle-arrow-right': drawing(7, 14, stroke('M1.2 2.5L5.7 7L1.2 11.5', gray.main, 1.6)),
  'icon-lock': solid('lock-fill', gray.main),
  'icon-select-with-no-edge': roundel(tick, green.main),
  'icon-select-with-white-edge': badge(tick, green.main),
  'icon-unselect-with-no-edge': icon(ring(128, 128, 113, gray.soft, 22, white)),
  'icon-unselect-with-white-edge': icon(disc(128, 128, 128, white), ring(128, 128, 100, gray.soft, 20)),
  'icon-share': line('export'),
  'icon-signal': square(
    48,
    48,
    blob('M6 26L13 12H35L42 26Z', gray.light, 4),
    blob('M6 26H16Q18 32 24 32T32 26H42V38H6Z', gray.soft, 4),
  ),
  'input-backspace': line('backspace'),
  ...tabBar,
  ...servicesOfControls,
}
