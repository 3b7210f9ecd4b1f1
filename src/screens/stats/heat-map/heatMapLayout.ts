import { EventType } from '@/domain/events/EventType'
import { dayOf } from '@/engine/cycle/days'
import { clamp } from '@/engine/cycle/numbers'
import type { Point } from '@/framework/charts/curve'

import type { ChartRecord, ChartValue } from '../ChartRecord'
import type { PeriodRow } from '../events/periodRows'
import type { Size } from '../useMeasuredSize'

export const HEADER_HEIGHT = 20
/** Where the rows begin. */
export const ROWS_TOP = HEADER_HEIGHT + 7
export const GRID_END_PADDING = 20
const MONTH_COLUMNS = 31
/** The two lines of a cycle's label, and the highest stack of bars. */
const LEAST_ROW_HEIGHT = { cycle: 28, month: 20 }
/** How far the day picker reaches to either side of the tapped day. */
const RUN_REACH = 2

export interface HeatMapDay {
  /** The column, from 1: the day of the month or of the cycle. */
  day: number
  dateTime: number
  values: readonly ChartValue[]
}

export interface HeatMapLayout {
  labelWidth: number
  columns: number
  dayWidth: number
  rowHeight: number
  blockWidth: number
  blockHeight: number
  contentWidth: number
  contentHeight: number
}

/** The height of one of a day's stacked bars, in parts of the day's width. */
const BAR_HEIGHTS: Partial<Record<EventType, number>> = {
  [EventType.Head]: 0.4,
  [EventType.PainKiller]: 0.3,
  [EventType.Nutrient]: 0.3,
  [EventType.Meals]: 0.35,
}

/** `size` is the room for the rows and their labels. Without `periods` the rows are the months. */
export function getHeatMapLayout(size: Size, type: EventType, periods?: readonly PeriodRow[]): HeatMapLayout {
  const labelWidth = periods ? 95 : 63
  const columns = Math.max(MONTH_COLUMNS, ...(periods ?? []).map(({ days }) => days))
  const rows = periods ? Math.max(1, periods.length) : 12
  const dayWidth = clamp(Math.floor((size.width - labelWidth - GRID_END_PADDING) / columns), 10, 20)
  const leastHeight = rows * LEAST_ROW_HEIGHT[periods ? 'cycle' : 'month']
  const contentHeight = Math.max(size.height, 2 * dayWidth * rows, leastHeight)
  const barHeight = BAR_HEIGHTS[type]
  return {
    labelWidth,
    columns,
    dayWidth,
    rowHeight: contentHeight / rows,
    blockWidth: Math.floor((barHeight ? 0.6 : 0.8) * dayWidth),
    blockHeight: Math.floor((barHeight ?? 0.8) * dayWidth),
    contentWidth: dayWidth * columns,
    contentHeight,
  }
}

/** The recorded days of each month, or of each cycle. A day that lies in no cycle is not shown. */
export function getHeatMapRows(records: readonly ChartRecord[], periods?: readonly PeriodRow[]): HeatMapDay[][] {
  const rows = Array.from({ length: periods?.length ?? 12 }, (): HeatMapDay[] => [])
  for (const { dateTime, values } of records) {
    if (periods) {
      const row = periods.findIndex(({ beginTime, endTime }) => beginTime <= dateTime && dateTime < endTime)
      const cycle = periods[row]
      if (cycle) rows[row]?.push({ day: dayOf(dateTime) - dayOf(cycle.beginTime) + 1, dateTime, values })
    } else {
      const date = new Date(dateTime)
      rows[date.getMonth()]?.push({ day: date.getDate(), dateTime, values })
    }
  }
  return rows
}

/**
 * How far the months are scrolled when they open, so that today is in view. If they have to be scrolled at all, they go
 * half a row further: a row that is cut shows that there are more.
 */
export function getOpeningOffset(size: Size, layout: HeatMapLayout, today: Date): Point {
  const { dayWidth, rowHeight, labelWidth, contentWidth, contentHeight } = layout
  const reach = (end: number, window: number, content: number) => clamp(end - window, 0, Math.max(0, content - window))
  return {
    x: reach((today.getDate() + 2) * dayWidth, size.width - labelWidth, contentWidth + GRID_END_PADDING),
    y: reach((today.getMonth() + 1.5) * rowHeight, size.height, contentHeight),
  }
}

/** The recorded day under a touch. A column is far narrower than a thumb, so the next one counts too. */
export function findDayAt(row: readonly HeatMapDay[], x: number, dayWidth: number): HeatMapDay | undefined {
  const distance = ({ day }: HeatMapDay) => Math.abs((day - 0.5) * dayWidth - x)
  return row.filter((day) => distance(day) <= 1.5 * dayWidth).sort((a, b) => distance(a) - distance(b))[0]
}

/** The unbroken run of recorded days around one of them: those that she may have meant. */
export function getDayRun(row: readonly HeatMapDay[], tapped: HeatMapDay): HeatMapDay[] {
  const run = [tapped]
  for (const direction of [-1, 1]) {
    for (let step = 1; step <= RUN_REACH; step++) {
      const neighbour = row.find(({ day }) => day === tapped.day + direction * step)
      if (!neighbour) break
      run.push(neighbour)
    }
  }
  return run.sort((a, b) => a.day - b.day)
}
