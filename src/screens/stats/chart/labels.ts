import { clamp } from '@/engine/cycle/numbers'

const SMALLEST_SIZE = 8

/** A digit is three fifths as wide as the font is high, a point or colon half of that. */
export function estimateWidth(text: string, fontSize: number): number {
  const narrow = Number(text.includes('.') || text.includes(':'))
  return (text.length - narrow / 2) * 0.6 * fontSize
}

/** The size, up to `largest`, at which the longest of the labels stays clear of the next column's. */
export function fitFontSize(labels: readonly string[], dayWidth: number, largest: number): number {
  const widest = labels.reduce((width, label) => Math.max(width, estimateWidth(label, 1)), 0)
  return clamp(Math.floor((dayWidth - 2) / widest), SMALLEST_SIZE, largest)
}

/** Moves labels of the given height apart where they would cover each other, as little as it can. */
export function spreadLabels(centres: readonly number[], height: number): number[] {
  const order = centres.map((centre, index) => ({ centre, index })).sort((a, b) => a.centre - b.centre)
  const stacks: { top: number; count: number }[] = []
  for (const { centre } of order) {
    let stack = { top: centre, count: 1 }
    for (let above = stacks.at(-1); above && above.top + above.count * height > stack.top; above = stacks.at(-1)) {
      stacks.pop()
      const count = above.count + stack.count
      stack = { top: (above.top * above.count + (stack.top - above.count * height) * stack.count) / count, count }
    }
    stacks.push(stack)
  }
  const places = stacks.flatMap(({ top, count }) => Array.from({ length: count }, (_, row) => top + row * height))
  return centres.map((centre, index) => places[order.findIndex((entry) => entry.index === index)] ?? centre)
}
