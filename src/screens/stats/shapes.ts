import type { Point } from '@/framework/charts/curve'

// SVG path data. Many shapes of one colour are drawn as one path, which costs no more than a single view.

export function roundedRect(x: number, y: number, width: number, height: number, radius: number): string {
  const r = Math.min(radius, width / 2, height / 2)
  const across = width - 2 * r
  const down = height - 2 * r
  const corner = (dx: number, dy: number) => `a${r} ${r} 0 0 1 ${dx} ${dy}`
  return `M${x + r} ${y}h${across}${corner(r, r)}v${down}${corner(-r, r)}h${-across}${corner(-r, -r)}v${-down}${corner(r, -r)}z`
}

export function circle(x: number, y: number, radius: number): string {
  const half = (across: number) => `a${radius} ${radius} 0 0 1 ${across} 0`
  return `M${x - radius} ${y}${half(2 * radius)}${half(-2 * radius)}`
}

/**
 * A bar with round ends. One lower than it is wide loses its round top, and one lower than its radius is only the
 * cap of the bottom circle, so that every bar is as high as its value.
 */
export function bar(x: number, bottom: number, width: number, height: number): string {
  const r = width / 2
  if (height <= 0) return ''
  if (height >= width) return roundedRect(x, bottom - height, width, height, r)
  if (height >= r) return `M${x} ${bottom - height}h${width}v${height - r}a${r} ${r} 0 0 1 ${-width} 0z`
  const chord = 2 * Math.sqrt(r ** 2 - (r - height) ** 2)
  return `M${x + r - chord / 2} ${bottom - height}h${chord}a${r} ${r} 0 0 1 ${-chord} 0z`
}

export interface Shape {
  path: string
  fill?: string
  stroke?: string
}

/** One shape for each pair of colours, in the order of their first appearance. */
export function mergeShapes(shapes: readonly Shape[]): Shape[] {
  const merged = new Map<string, Shape>()
  for (const shape of shapes) {
    const key = `${shape.fill}/${shape.stroke}`
    merged.set(key, { ...shape, path: (merged.get(key)?.path ?? '') + shape.path })
  }
  return [...merged.values()]
}

/** Figures such as 28, "36.5" or "7H30", centred on a point. */
export interface Numeral {
  value: number | string
  x: number
  y: number
}

/** In parts of the font size. All digits are equally wide. */
const DIGIT_WIDTH = 0.6
const SIGN_WIDTHS: Partial<Record<string, number>> = { '.': 0.24, ':': 0.24, '-': 0.43, H: 0.76 }

export interface Box {
  left: number
  right: number
  top: number
  bottom: number
}

export function getBoxAround({ x, y }: Point, width: number, height: number): Box {
  return { left: x - width / 2, right: x + width / 2, top: y - height / 2, bottom: y + height / 2 }
}

export function getNumeralBox(numeral: Numeral, fontSize: number): Box {
  return getBoxAround(numeral, getNumeralWidth(`${numeral.value}`, fontSize), fontSize)
}

export function getNumeralWidth(text: string, fontSize: number): number {
  let width = 0
  for (const sign of text) width += SIGN_WIDTHS[sign] ?? DIGIT_WIDTH
  return width * fontSize
}
