import { type Drawing, square } from '../../kit/drawing.ts'
import { grayed, type Hue, white } from '../../kit/palette.ts'
import { disc, type Motif, within } from '../../kit/shapes.ts'

/** An event's picture: a flat drawing on a disc, on a grid of 48. */
export const onDisc = (ground: string, ...parts: string[]) =>
  square(40, 48, within(disc(24, 24, 24, white), disc(24, 24, 25, ground), ...parts))

export const item = (hue: Hue, ...parts: string[]) => onDisc(hue.pale, ...parts)

/** A small sign at the lower right of a drawing. */
export const note = (sign: Motif, color: string) =>
  disc(33, 33, 8, white) + disc(33, 33, 6.6, color) + sign(33, 33, 8, white)

/** The pictures of one event type under their paths: its own in colour and in grey, and those of its values. */
export function folder(path: string, category: Drawing, values: Record<string, Drawing> = {}) {
  const pictures = { category, 'category-gray': grayed(category), ...values }
  return Object.fromEntries(Object.entries(pictures).map(([name, picture]) => [`${path}/${name}`, picture]))
}
