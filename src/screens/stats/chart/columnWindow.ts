import { clamp } from '@/engine/cycle/numbers'

import { type ChartLayout, LIST_PADDING } from './ChartLayout'

/** Indexes of columns; both ends belong to it. */
export interface ColumnRange {
  first: number
  last: number
}

/** Columns built on either side of the window, so that they are there before they scroll in. */
const SPARE_COLUMNS = 10
/** Enough to keep up with a fling, and few enough for a slow phone to finish within the frame. */
const COLUMNS_PER_STEP = 3

export function getColumnsInView({ dayWidth, listWidth }: ChartLayout, count: number, offset: number): ColumnRange {
  const indexAt = (x: number) => clamp(Math.floor((x - LIST_PADDING) / dayWidth), 0, count - 1)
  return { first: indexAt(offset), last: indexAt(offset + listWidth) }
}

/** One step from the columns that are built towards those that should be; `built` itself once it has arrived. */
export function advanceColumns(built: ColumnRange, inView: ColumnRange, count: number): ColumnRange {
  const lowest = Math.max(0, inView.first - SPARE_COLUMNS)
  const highest = Math.min(count - 1, inView.last + SPARE_COLUMNS)
  const isLeftBehind = built.last < inView.first || built.first > inView.last
  const middle = Math.round((inView.first + inView.last) / 2)
  let first = isLeftBehind ? middle : Math.max(built.first, lowest)
  let last = isLeftBehind ? middle : Math.min(built.last, highest)

  for (let step = 0; step < COLUMNS_PER_STEP; step++) {
    const isLeftMoreUrgent = inView.first - first < last - inView.last || last === highest
    if (first > lowest && isLeftMoreUrgent) first--
    else if (last < highest) last++
  }
  return first === built.first && last === built.last ? built : { first, last }
}
