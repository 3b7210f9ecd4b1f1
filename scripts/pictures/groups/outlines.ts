// The line drawings that Phosphor does not have, on its grid and with its proportions.
import { fromPhosphor, type Outline, pen, penRing } from '../kit/lineIcon.ts'
import { around, blob, disc, dots, drop, heart, type Motif, play, stop, turn } from '../kit/shapes.ts'

/**
 * The long hand stays at twelve and the short one turns clockwise, by 30 degrees an hour: hour 3
 * gives 90 and points right.
 */
export const clock =
  (hour: number): Outline =>
  (color, tint) =>
    penRing(128, 128, 96, color, tint) +
    pen('M128 128V66', color) +
    turn(hour * 30, 128, 128, pen('M128 128V84', color))

/** A stopwatch with a sign on its face. */
const timer =
  (sign: Motif): Outline =>
  (color, tint) =>
    penRing(128, 140, 86, color, tint) + pen('M102 20H154', color) + sign(128, 140, 76, color)

export const timerStart = timer(play)
export const timerStop = timer(stop)

/**
 * Hands the tint to the calendar alone. The content follows in the line colour, so that the tinted
 * sheet does not cover it.
 */
const calendarWith =
  (content: (color: string) => string): Outline =>
  (color, tint) =>
    fromPhosphor('calendar-blank')(color, tint) + content(color)

export const calendarStart = calendarWith((color) => play(128, 152, 72, color))
export const calendarStop = calendarWith((color) => stop(128, 152, 66, color))
export const calendarWeek = calendarWith((color) => pen('M104 126H152L122 182', color))
export const calendarLongest = calendarWith((color) => pen('M80 152H146M124 130L146 152L124 174M178 126V178', color))
export const calendarDrop = calendarWith((color) => drop(128, 152, 80, color))

/**
 * The arc runs clockwise from the top to the left, three quarters of a circle of radius 94. Both
 * dots lie on the same circle, in the open quarter: 46.6,81 is 81.4 and 47 away from the centre,
 * which makes 94. A new radius means working out the dots again.
 */
export const cycle: Outline = (color, tint) =>
  disc(128, 128, 94, tint) +
  pen('M128 34A94 94 0 1 1 34 128', color) +
  dots('46.6,81 81,46.6', 12, color) +
  drop(128, 126, 90, color)

export const longestCycle: Outline = (color, tint) =>
  penRing(128, 128, 96, color, tint) + pen('M76 128H146M122 104L146 128L122 152M178 100V156', color)

export const heightRule: Outline = (color, tint) =>
  pen('M124 32H208V224H124Z', color, tint) +
  pen('M124 80H160M124 128H172M124 176H160M60 36V220M36 60L60 36L84 60M36 196L60 220L84 196', color)

export const pencilInCircle: Outline = (color, tint) =>
  penRing(128, 128, 96, color, tint) + blob('M90 166L95 140L146 89L167 110L116 161Z', color, 10)

export const sortInCircle: Outline = (color, tint) =>
  penRing(128, 128, 96, color, tint) + pen('M100 106L128 78L156 106M100 150L128 178L156 150', color)

export const pregnant: Outline = (color, tint) =>
  penRing(116, 48, 26, color, tint) +
  pen('M92 104H122Q138 108 140 128C204 138 208 214 144 228H80Q92 190 80 160Q70 124 92 104Z', color, tint) +
  heart(142, 182, 44, color)

export const pausedDrop: Outline = (color, tint) =>
  pen('M128 22C160 52 208 94 208 146A80 80 0 0 1 48 146C48 94 96 52 128 22Z', color, tint) +
  pen('M108 122V172M148 122V172', color)

/**
 * The needle is drawn upright and turned clockwise by degrees, so 0 points straight up and -30
 * leans to the left.
 */
export const gauge =
  (needle: number): Outline =>
  (color, tint) =>
    penRing(128, 128, 96, color, tint) + turn(needle, 128, 128, pen('M128 172V84M94 118L128 84L162 118', color))

/**
 * Tint and lines are separate paths because some edges of the filled shape, such as the top of
 * waist from 64 to 192, carry no line. A rounding of 0 keeps the tint from spreading past the
 * sides.
 */
const figure =
  (sides: string, marks: string): Outline =>
  (color, tint) =>
    blob(sides, tint, 0) + pen(marks, color)

export const bust = figure(
  'M44 140Q56 100 80 84Q112 100 128 136Q144 100 176 84Q200 100 212 140A42 44 0 0 1 128 150A42 44 0 0 1 44 140Z',
  'M80 44V84Q44 112 40 150A44 44 0 0 0 128 154A44 44 0 0 0 216 150Q212 112 176 84V44M80 84Q120 108 128 154Q136 108 176 84',
)
export const waist = figure(
  'M64 36H192Q168 92 172 124Q178 160 208 220H48Q78 160 84 124Q88 92 64 36Z',
  'M64 36Q88 92 84 124Q78 160 48 220M192 36Q168 92 172 124Q178 160 208 220M84 122H172M128 170v4',
)
export const hip = figure(
  'M52 110H204Q160 140 140 188H116Q96 140 52 110Z',
  'M80 36C76 80 24 120 52 220M176 36C180 80 232 120 204 220M54 110H202Q156 136 140 186H116Q100 136 54 110M128 190V220',
)

export const sun: Outline = (color, tint) =>
  penRing(128, 128, 54, color, tint) + around(8, 128, 128, pen('M128 22V40', color))

/**
 * The numbers are distances from the top of the grid, not lengths: each gives a line of the same
 * width at that y. Without numbers the result is an empty string.
 */
export const bars =
  (...heights: number[]): Outline =>
  (color) =>
    heights.map((y) => pen(`M40 ${y}H216`, color)).join('')

/**
 * A square from 36 to 220 with corners of radius 32, so its middle is 128 like that of the grid.
 */
const FRAME = 'M68 36H188A32 32 0 0 1 220 68V188A32 32 0 0 1 188 220H68A32 32 0 0 1 36 188V68A32 32 0 0 1 68 36Z'
/**
 * The frame goes first, as its tint would otherwise cover the sign.
 */
const framed =
  (d: string): Outline =>
  (color, tint) =>
    pen(FRAME, color, tint) + pen(d, color)

export const letterA = framed('M90 174L128 80L166 174M102 148H154')
export const letterT = framed('M88 88H168M128 88V174')
export const numberOne = framed('M106 102L134 82V174')
export const checkBox = framed('M86 132L116 162L172 100')
export const addBox = framed('M88 128H168M128 88V168')
export const switches = framed('M78 100H178M78 156H178M106 82V118M150 138V174')
export const scales = framed('M80 98Q128 58 176 98M128 136L140 108')
