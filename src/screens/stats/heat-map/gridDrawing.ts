/*
 * Turns the rows of days into lists of shapes, marks, pictures and numerals with their
 * coordinates, ready to be rendered. The column stripes go in first, and then each day's blocks
 * are placed from the top down. The height of a stack comes from the same pitches that move the
 * drawing on from block to block, so a change to one block's size shifts the centring with it.
 */
import type { EventType } from '@/domain/events/EventType'
import { sum } from '@/engine/cycle/numbers'
import type { Point } from '@/framework/charts/curve'
import { getStatColor } from '@/resources/colors'
import type { Picture } from '@/resources/pictures/Picture'

import { type Numeral, roundedRect, type Shape } from '../shapes'
import { type Block, getDayBlocks } from './dayBlocks'
import type { HeatMapDay, HeatMapLayout } from './heatMapLayout'

/** The whole grid, gathered by how it is drawn, so that a full year takes a handful of elements. */
export interface GridDrawing {
  shapes: Shape[]
  /** Drawn over all the shapes. */
  marks: Shape[]
  pictures: (Point & { picture: Picture })[]
  /**
   * Counts and rests are kept apart because they are rendered in different fonts.
   */
  counts: Numeral[]
  rests: Numeral[]
}

const PINK = getStatColor('Pink-40')
const BACKGROUND = getStatColor('Gray-03')
const COUNT_HEIGHT = 15
const REST_HEIGHT = 9

export function drawGrid(
  type: EventType,
  rows: readonly (readonly HeatMapDay[])[],
  layout: HeatMapLayout,
): GridDrawing {
  // Has to come first: the shapes are painted in list order, and the stripes belong under the
  // blocks.
  const drawing = drawBackground(layout)
  rows.forEach((days, row) => {
    for (const day of days) {
      const blocks = getDayBlocks(type, day.values)
      // `top` is moved on by each block's pitch, while `x` stays the middle of the column for the
      // whole stack.
      let { x, top } = placeStack(blocks, day, row, layout)
      for (const block of blocks) {
        drawBlock(drawing, block, x, top, layout)
        top += getPitch(block, layout)
      }
    }
  })
  return drawing
}

/** Centres a day's blocks in its cell. */
export function placeStack(blocks: readonly Block[], { day }: HeatMapDay, row: number, layout: HeatMapLayout) {
  // The 1 taken off is the gap under the last bar. Three bars with a `blockHeight` of 4 make 3 * 5
  // - 1 = 14. In row 0 with a `rowHeight` of 30, the top is 15 - 7 = 8 and the bottom 22.
  const height = sum(blocks.map((block) => getPitch(block, layout))) - 1
  const top = Math.round((row + 0.5) * layout.rowHeight - height / 2)
  return { x: (day - 0.5) * layout.dayWidth, top, bottom: top + height }
}

/** A block's height and the gap under it. */
function getPitch({ shape }: Block, { blockWidth, blockHeight }: HeatMapLayout): number {
  // Squares and pictures are as high as they are wide and are followed by a gap of 2. A rest adds
  // no gap, as it ends its stack.
  if (shape === 'bar') return blockHeight + 1
  if (shape === 'count') return COUNT_HEIGHT + 1
  return shape === 'rest' ? REST_HEIGHT : blockWidth + 2
}

function drawBackground({ columns, dayWidth, contentHeight }: HeatMapLayout): GridDrawing {
  const days = Array.from({ length: columns }, (_, index) => index + 1)
  // A stripe covers the middle 80% of its column: with a `dayWidth` of 10, day 1 runs from 1 to 9.
  // The stripes are joined into a single path and so cost one element.
  const stripes = days.map((day) => roundedRect((day - 0.9) * dayWidth, 0, 0.8 * dayWidth, contentHeight, 2))
  return {
    shapes: [{ path: stripes.join(''), fill: BACKGROUND }],
    marks: [],
    pictures: [],
    counts: [],
    rests: [],
  }
}

/** `x` is the middle of the column. */
function drawBlock(drawing: GridDrawing, block: Block, x: number, top: number, layout: HeatMapLayout): void {
  const { blockWidth: side, blockHeight } = layout
  const left = x - side / 2
  switch (block.shape) {
    case 'bar':
      drawing.shapes.push({ path: roundedRect(left, top, side, blockHeight, 1), fill: block.fill })
      break
    case 'square': {
      // A stroke lies half inside and half outside its path, so the square is drawn half a unit
      // in. A border one unit wide then stays within `side`.
      const path = roundedRect(left + 0.5, top + 0.5, side - 1, side - 1, 1.5)
      drawing.shapes.push({ path, fill: block.fill, stroke: block.border })
      // Kept in its own list, so that it is painted over the squares. With a `side` of 8 its
      // centre is 4 below the top and it reaches 2 from there.
      if (block.mark) drawing.marks.push(drawMark(block.mark, x, top + side / 2, side / 4))
      break
    }
    case 'picture':
      drawing.pictures.push({ x: left, y: top, picture: block.picture })
      break
    case 'count':
      // The number is centred in the upper part of the block, and the dash takes the last 2 of its
      // 15 units, from `top + 13` to `top + 15`.
      drawing.counts.push({ value: block.count, x, y: top + 7 })
      drawing.shapes.push({ path: roundedRect(left, top + COUNT_HEIGHT - 2, side, 2, 1), fill: PINK })
      break
    case 'rest':
      drawing.rests.push({ value: block.count, x, y: top + REST_HEIGHT / 2 - 1 })
  }
}

/** Reaches `r` from its centre in each direction. */
function drawMark(mark: 'tick' | 'cross' | 'dot', x: number, y: number, r: number): Shape {
  // The dot is a filled, slightly rounded square, unlike the other two marks, which are open
  // lines.
  if (mark === 'dot') return { path: roundedRect(x - r, y - r, 2 * r, 2 * r, 1), fill: PINK }
  // Around a centre of 0, 0 and with `r` at 4, the tick goes from -4, 0 down to -1, 3 and up to 4,
  // -3, since y grows downwards.
  const tick = `M${x - r} ${y}L${x - r / 4} ${y + 0.75 * r}L${x + r} ${y - 0.75 * r}`
  // The arms of the cross are diagonal and therefore shortened: with `r` at 4 they end 3.2 from
  // the centre along each axis.
  const arm = 0.8 * r
  const cross = `M${x - arm} ${y - arm}L${x + arm} ${y + arm}M${x + arm} ${y - arm}L${x - arm} ${y + arm}`
  return { path: mark === 'tick' ? tick : cross, stroke: getStatColor('White') }
}
