import { clamp } from '@/engine/cycle/numbers'

import { type Box, getNumeralWidth } from '../shapes'

const SMALLEST_SIZE = 8
const LEAST_GAP = 3

/** The size, up to `largest`, at which the longest of the labels stays clear of the next column's. */
export function fitFontSize(labels: readonly string[], dayWidth: number, largest: number): number {
  const widest = [...new Set(labels)].reduce((width, label) => Math.max(width, getNumeralWidth(label, 1)), 0)
  return clamp(Math.floor((dayWidth - LEAST_GAP) / widest), SMALLEST_SIZE, largest)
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

/** Cuts gaps into a level line for the labels in its way, and answers the stretches that are left. */
export function cutLine(y: number, from: number, to: number, labels: readonly Box[]): [from: number, to: number][] {
  const crossed = labels.filter(({ top, bottom }) => top <= y && y <= bottom).sort((a, b) => a.left - b.left)
  const stretches: [number, number][] = []
  let start = from
  for (const { left, right } of crossed) {
    stretches.push([start, Math.min(to, left - LEAST_GAP)])
    start = Math.max(start, right + LEAST_GAP)
  }
  stretches.push([start, to])
  return stretches.filter(([left, right]) => left < right)
}
