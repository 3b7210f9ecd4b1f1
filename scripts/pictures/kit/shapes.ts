// SVG as short function calls. Every stroke has round ends and corners.
import { hash } from 'node:crypto'

const idOf = (content: string) => `i${hash('sha1', content).slice(0, 8)}`

export const fill = (d: string, color: string) => `<path d="${d}" fill="${color}"/>`

export const stroke = (d: string, color: string, width: number, inside = 'none') =>
  `<path d="${d}" fill="${inside}" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`

/** A filled shape with its corners rounded off, which makes it larger by half of `rounding`. */
export const blob = (d: string, color: string, rounding = 2) => stroke(d, color, rounding, color)

export const oval = (x: number, y: number, rx: number, ry: number, color: string) =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${color}"/>`

export const disc = (x: number, y: number, r: number, color: string) => oval(x, y, r, r, color)

export const ring = (x: number, y: number, r: number, color: string, width: number, inside = 'none') =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${inside}" stroke="${color}" stroke-width="${width}"/>`

export const box = (x: number, y: number, width: number, height: number, radius: number, color: string) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${color}"/>`

/** Discs of one size, their centres written as "x,y x,y". */
export const dots = (centres: string, r: number, color: string) =>
  stroke(
    centres
      .split(' ')
      .map((centre) => `M${centre}h.001`)
      .join(''),
    color,
    2 * r,
  )

const transformed = (transform: string, parts: string[]) => `<g transform="${transform}">${parts.join('')}</g>`

export const move = (x: number, y: number, scale: number, ...parts: string[]) =>
  transformed(`translate(${x} ${y}) scale(${scale})`, parts)

export const turn = (degrees: number, x: number, y: number, ...parts: string[]) =>
  transformed(`rotate(${degrees} ${x} ${y})`, parts)

/** Scales around a point. */
export const zoom = (scale: number, x: number, y: number, ...parts: string[]) =>
  move(x - x * scale, y - y * scale, scale, ...parts)

/** The parts, and their mirror image across the vertical through `x`. */
export const mirrored = (x: number, ...parts: string[]) =>
  parts.join('') + transformed(`translate(${2 * x} 0) scale(-1 1)`, parts)

/** The parts repeated around a point. */
export const around = (count: number, x: number, y: number, ...parts: string[]) =>
  Array.from({ length: count }, (_, index) => turn((360 * index) / count, x, y, ...parts)).join('')

export const fade = (opacity: number, ...parts: string[]) => `<g opacity="${opacity}">${parts.join('')}</g>`

/** Shows the parts only inside a filled shape. */
export const within = (shape: string, ...parts: string[]) =>
  `<clipPath id="${idOf(shape)}">${shape}</clipPath><g clip-path="url(#${idOf(shape)})">${parts.join('')}</g>`

/** A shape filled from its top left to its bottom right corner. */
export function gradient(from: string, to: string, shape: (paint: string) => string) {
  const id = idOf(from + to)
  const stops = `<stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/>`
  return `<linearGradient id="${id}" x2="1" y2="1">${stops}</linearGradient>${shape(`url(#${id})`)}`
}

/** Turns an outline around the origin, 20 across, into a shape that is placed by its centre and size. */
const motif = (d: string) => (x: number, y: number, size: number, color: string) =>
  move(x, y, size / 20, blob(d, color, 1.6))

export const heartOutline = 'M0 8.2C-3 6.4-9.2 2.4-9.2-3A5 5 0 0 1 0-5.6A5 5 0 0 1 9.2-3C9.2 2.4 3 6.4 0 8.2Z'
export const dropOutline = 'M0-9.2C2.5-6 6.8-2 6.8 2.4A6.8 6.8 0 0 1-6.8 2.4C-6.8-2-2.5-6 0-9.2Z'

export const heart = motif(heartOutline)
export const drop = motif(dropOutline)
export const sparkle = motif('M0-9.2Q1.6-1.6 9.2 0Q1.6 1.6 0 9.2Q-1.6 1.6-9.2 0Q-1.6-1.6 0-9.2Z')
export const bolt = motif('M2.6-9.2L-6.4 1.8H-.8L-2.6 9.2L6.4-1.8H.8Z')
export const moon = motif('M-2-9A9.2 9.2 0 1 0 9 2A8 8 0 0 1-2-9Z')
export const shield = motif('M0-9.2Q4-6.6 7.8-6.6V0C7.8 5 3.6 7.8 0 9.2C-3.6 7.8-7.8 5-7.8 0V-6.6Q-4-6.6 0-9.2Z')
export const sprout = motif(
  'M-.7 9V2.6C-6 2.6-9-.4-9-5.4C-4.4-5.4-1.4-3.4-.2-.4C.2-5.6 3.6-8.4 9-8.4C9-2.6 6 .6 .7 1V9Z',
)
export const pennant = motif('M-6.6 9.2V-9L8-3.4L-5.4 2V9.2Z')

const sign = (d: string, width: number) => (x: number, y: number, size: number, color: string) =>
  move(x, y, size / 20, stroke(d, color, width))
const solidSign = (d: string) => (x: number, y: number, size: number, color: string) =>
  move(x, y, size / 20, blob(d, color, 5))

export const tick = sign('M-8 .6L-2.6 6L8-5.6', 3.8)
export const cross = sign('M-6.5-6.5L6.5 6.5M6.5-6.5L-6.5 6.5', 3.8)
export const plus = sign('M-8 0H8M0-8V8', 3.6)
export const minus = sign('M-8 0H8', 3.8)
export const exclamation = sign('M0-8V2M0 8v.01', 4.2)
export const ellipsis = sign('M-7.5 0h.01M0 0h.01M7.5 0h.01', 5)
export const play = solidSign('M-4.4-7.5L8 0L-4.4 7.5Z')
export const stop = solidSign('M-6-6H6V6H-6Z')

export type Motif = typeof heart
