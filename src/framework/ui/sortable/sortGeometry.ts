/** A drag among rows of the given heights. Tops count from the first row; `to` is the index the row would get. */
export interface SortState {
  heights: readonly number[]
  from: number
  to: number
}

const SCROLL_STEP = 10

export const topOf = (heights: readonly number[], index: number): number =>
  heights.slice(0, index).reduce((sum, height) => sum + height, 0)

/** How far a row is shifted to leave the gap open. For the dragged row: how far the gap is from its old place. */
export function shiftOf({ heights, from, to }: SortState, index: number): number {
  const height = heights[from] ?? 0
  if (index === from) return topOf(moveItem(heights, from, to), to) - topOf(heights, from)
  if (index > from && index <= to) return -height
  return index < from && index >= to ? height : 0
}

/** The gap goes before the first row that lies below `top`. A row counts where the present gap has moved it. */
export function findDropIndex(state: SortState, top: number): number {
  const others = state.heights.map((_, index) => index).filter((index) => index !== state.from)
  const below = others.findIndex((index) => topOf(state.heights, index) + shiftOf(state, index) > top)
  return below < 0 ? others.length : below
}

export function moveItem<Item>(items: readonly Item[], from: number, to: number): Item[] {
  const moved = [...items]
  moved.splice(to, 0, ...moved.splice(from, 1))
  return moved
}

interface EdgeScroll {
  /** Of the lifted row, within the visible part of the list. */
  top: number
  /** How far the finger has moved. */
  offset: number
  rowHeight: number
  scroll: number
  listHeight: number
  contentHeight: number
}

/** The scroll offset after one move of the finger: a step further while the row nears the edge it is heading for. */
export function scrollNearEdge({ top, offset, rowHeight, scroll, listHeight, contentHeight }: EdgeScroll): number {
  if (offset > 0 && top + 2 * rowHeight > listHeight) {
    return Math.max(scroll, Math.min(scroll + SCROLL_STEP, contentHeight - listHeight))
  }
  return offset < 0 && top < rowHeight ? Math.max(0, scroll - SCROLL_STEP) : scroll
}
