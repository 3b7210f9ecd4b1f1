/*
 * Draws signs that point up on the grid of 256 and turns them clockwise about its centre, so a
 * turn of 90 sends the tip to the right.
 */
import { icon } from './lineIcon.ts'
import { blob, stroke, turn } from './shapes.ts'

export const UP = 0
export const RIGHT = 90
export const DOWN = 180
export const LEFT = 270

export const triangle = (degrees: number, color: string) =>
  icon(turn(degrees, 128, 128, blob('M128 68L216 184H40Z', color, 44)))
export const chevron = (degrees: number, color: string) =>
  icon(turn(degrees, 128, 128, stroke('M44 168L128 84L212 168', color, 30)))
export const arrow = (degrees: number, color: string) =>
  icon(turn(degrees, 128, 128, stroke('M128 224V36M52 110L128 34L204 110', color, 26)))
