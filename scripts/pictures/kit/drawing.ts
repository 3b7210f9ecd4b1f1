/** SVG content in a box of points. */
export type Drawing = { width: number; height: number; body: string }

export type PictureTree = { [key: string]: Drawing | PictureTree }

export const isDrawing = (node: Drawing | PictureTree): node is Drawing => typeof node.body === 'string'

export const toSvg = ({ width, height, body }: Drawing, density: number) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width * density}" height="${height * density}" ` +
  `viewBox="0 0 ${width} ${height}">${body}</svg>`

export const drawing = (width: number, height: number, ...parts: string[]): Drawing => ({
  width,
  height,
  body: parts.join(''),
})

/** A square picture of `points`, drawn on a grid of any size. `points` is the largest box that a screen gives it. */
export const square = (points: number, grid: number, ...parts: string[]) =>
  drawing(points, points, `<g transform="scale(${points / grid})">${parts.join('')}</g>`)

export const mapValues = <From, To>(table: Record<string, From>, map: (value: From) => To) =>
  Object.fromEntries(Object.entries(table).map(([key, value]) => [key, map(value)]))

/** `variants('tick', { blue: …, pink: … }, draw)` gives the keys "tick-blue" and "tick-pink". */
export const variants = <Value>(name: string, values: Record<string, Value>, draw: (value: Value) => Drawing) =>
  Object.fromEntries(Object.entries(values).map(([suffix, value]) => [`${name}-${suffix}`, draw(value)]))
