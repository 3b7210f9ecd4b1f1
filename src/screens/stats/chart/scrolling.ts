import { clamp } from '@/engine/cycle/numbers'

import { type ChartLayout, getColumnLeft, LABEL_OVERHANG, LIST_PADDING } from './ChartLayout'

/** Both ends belong to it. */
export interface IndexRange {
  first: number
  last: number
}

/** Columns are built and drawn this many at a time. */
const PAGE_COLUMNS = 5

/** Where a column is the leftmost, as far as the list can be scrolled. It opens with today as the last one in view. */
export function getOpeningOffset(layout: ChartLayout, column = layout.todayIndex + 1 - countInView(layout)): number {
  const leftmost = Math.min(column, layout.columnCount - countInView(layout))
  return leftmost > 0 ? getColumnLeft(layout, leftmost) - layout.leadIn : 0
}

/** The leftmost column after she has scrolled; undefined while the list stands where it opens by itself. */
export function getScrolledColumn(layout: ChartLayout, offset: number): number | undefined {
  if (Math.abs(offset - getOpeningOffset(layout)) < 1) return undefined
  return Math.round((offset + layout.leadIn - LIST_PADDING) / layout.dayWidth)
}

const countInView = ({ dayWidth, listWidth, leadIn }: ChartLayout) =>
  Math.floor((listWidth - leadIn - LABEL_OVERHANG) / dayWidth)

/** Ends with some blank, so that the list can be scrolled to its end and still begin with a whole column. */
export function getContentWidth(layout: ChartLayout): number {
  const lastOffset = getOpeningOffset(layout, Infinity)
  return Math.max(
    lastOffset + layout.listWidth,
    lastOffset ? 0 : getColumnLeft(layout, layout.columnCount) + LIST_PADDING,
  )
}

/** The pages that reach into the window, and `spare` more on either side. */
export function getPagesNear({ columnCount, dayWidth, listWidth }: ChartLayout, offset: number, spare = 0): IndexRange {
  const lastPage = Math.floor((columnCount - 1) / PAGE_COLUMNS)
  const pageAt = (x: number) => Math.floor((x - LIST_PADDING) / dayWidth / PAGE_COLUMNS)
  return {
    first: clamp(pageAt(offset) - spare, 0, lastPage),
    last: clamp(pageAt(offset + listWidth) + spare, 0, lastPage),
  }
}

/** The columns of a page and its place. The outermost pages reach to the ends of the list. */
export function getPage(layout: ChartLayout, page: number): IndexRange & { left: number; width: number } {
  const first = page * PAGE_COLUMNS
  const end = Math.min(first + PAGE_COLUMNS, layout.columnCount)
  const left = first === 0 ? 0 : getColumnLeft(layout, first)
  const right = end === layout.columnCount ? getContentWidth(layout) : getColumnLeft(layout, end)
  return { first, last: end - 1, left, width: right - left }
}
