// The style of menus, tabs and buttons: one stroke width on Phosphor's grid of 256, with or without a tinted inside.
import { type Drawing, square } from './drawing.ts'
import { type Hue, ink, mix, white } from './palette.ts'
import { glyph, phosphor } from './phosphor.ts'
import { disc, type Motif, ring, stroke, zoom } from './shapes.ts'

const STROKE = 19
const PHOSPHOR_STROKE = 16

/** A line drawing that is still to be given its colours. */
export type Outline = (color: string, tint: string) => string

export const pen = (d: string, color: string, inside?: string) => stroke(d, color, STROKE, inside)
export const penRing = (x: number, y: number, r: number, color: string, inside?: string) =>
  ring(x, y, r, color, STROKE, inside)

/** Phosphor's strokes are filled shapes, so an outline around them brings them to our width. */
export const fromPhosphor =
  (name: string): Outline =>
  (color, tint) => {
    const body = tint === 'none' ? phosphor(name) : phosphor(`${name}-duotone`)
    const tinted = body.replace(/<path d="([^"]+)" opacity="\.2"\/>/g, `<path d="$1" fill="${tint}" stroke="none"/>`)
    const widened = `stroke="${color}" stroke-width="${STROKE - PHOSPHOR_STROKE}" stroke-linejoin="round"`
    return `<g ${widened}>${tinted.replaceAll('currentColor', color)}</g>`
  }

export const icon = (...parts: string[]) => square(28, 256, ...parts)

/** A line icon: a Phosphor drawing by its name, or one of our own. */
export function line(shape: string | Outline, color = ink, tint = 'none'): Drawing {
  const outline = typeof shape === 'string' ? fromPhosphor(shape) : shape
  return icon(zoom(1.06, 128, 128, outline(color, tint)))
}

const tintOf = (hue: Hue) => mix(hue.soft, hue.light, 0.4)

/** A dark line around a coloured inside. */
export const twoTone = (shape: string | Outline, hue: Hue) => line(shape, ink, tintOf(hue))

/** Line and inside in one hue. */
export const toned = (shape: string | Outline, hue: Hue) => line(shape, hue.main, hue.light)

export const solid = (name: string, color: string) => icon(glyph(name, 128, 128, 272, color))

/** A sign that fills its box. */
export const bare = (sign: Motif, color: string) => icon(sign(128, 128, 230, color))

/** A white sign on a coloured disc. */
export const roundel = (sign: Motif, color: string) => icon(disc(128, 128, 124, color), sign(128, 128, 128, white))

/** A roundel with a white rim, to be laid over another picture. */
export const badge = (sign: Motif, color: string) =>
  icon(disc(128, 128, 128, white), disc(128, 128, 110, color), sign(128, 128, 122, white))

export const asMotif =
  (name: string): Motif =>
  (x, y, size, color) =>
    glyph(name, x, y, size * 1.15, color)
