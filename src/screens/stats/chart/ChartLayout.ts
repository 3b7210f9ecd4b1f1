import { clamp } from '@/engine/cycle/numbers'
import { scaleTimeOfDay } from '@/framework/charts/dayAxis'
import { scaleHeight, type ValueAxis } from '@/framework/charts/valueAxis'

import type { ChartRecord } from '../ChartRecord'
import { fitFontSize } from './labels'

export const AXIS_WIDTH = 50
/** Right of the columns, for the labels of the mark lines. */
const MARK_LABEL_ROOM = 40
export const PLOT_TOP = 25
/** Between the plot and the dates under it. */
export const PLOT_BOTTOM = 10
/** Before the first and after the last column. */
export const LIST_PADDING = 10
/** How far a label may reach beyond the first and the last column. */
export const LABEL_OVERHANG = 8
const BEYOND_PLOT = 6
const DATE_ROW_HEIGHT = 30
export const SPAN_LABEL_HEIGHT = 15

export interface ChartSize {
  chartWidth: number
  chartHeight: number
}

export interface ChartLayout extends ValueAxis, ChartSize {
  /** The window through which the columns scroll. */
  listWidth: number
  /** Without records there is one, for today. */
  columnCount: number
  dayWidth: number
  /** The width that shows before the leftmost column when the list opens. */
  leadIn: number
  plotHeight: number
  /** The font size of the dates. */
  dateSize: number
  /** The axis minimum lies at the top. */
  inverted: boolean
  /** The column of today, or else the next one. */
  todayIndex: number
}

/** What the frame of a chart knows of a column. */
export type ChartDay = Omit<ChartRecord, 'values'>

interface LayoutOptions extends ChartSize {
  today: number
  dayWidth?: number
  inverted?: boolean
  leadIn?: number
}

export function getLayout(days: readonly ChartDay[], axis: ValueAxis, options: LayoutOptions): ChartLayout {
  const { chartWidth, chartHeight, today, inverted = false, leadIn = 0 } = options
  const hasPhases = days.some(({ recordType }) => recordType === 'phaseSpan')
  const sharedWidth = (chartWidth - AXIS_WIDTH - 2 * LIST_PADDING) / Math.max(7, days.length)
  // Whole points, or the pages would meet between two pixels.
  const dayWidth = options.dayWidth || Math.floor(clamp(sharedWidth, 34, 40))
  const firstAfterToday = days.findIndex(({ dateTime }) => dateTime > today)
  const todayIndex = days.findLastIndex(({ dateTime }) => dateTime === today)
  return {
    ...axis,
    chartWidth,
    chartHeight,
    inverted,
    leadIn,
    columnCount: Math.max(1, days.length),
    listWidth: chartWidth - AXIS_WIDTH - MARK_LABEL_ROOM,
    dayWidth,
    dateSize: fitFontSize(
      days.map(({ dateStr }) => dateStr),
      dayWidth,
      10,
    ),
    plotHeight: chartHeight - PLOT_TOP - PLOT_BOTTOM - DATE_ROW_HEIGHT - (hasPhases ? SPAN_LABEL_HEIGHT : 0),
    todayIndex: [todayIndex, firstAfterToday, days.length - 1].find((index) => index >= 0) ?? 0,
  }
}

/** From the left end of the list. */
export function getColumnLeft({ dayWidth }: ChartLayout, index: number): number {
  return LIST_PADDING + index * dayWidth
}

/** The height of a bar. For a value beyond the axis, the bar ends with the axis, and its label shows the true value. */
export function scaleH(layout: ChartLayout, value: number): number {
  return clamp(scaleHeight(layout, layout.plotHeight, value) || 0, 0, layout.plotHeight)
}

/** From the top of the chart. */
export function scaleY(layout: ChartLayout, value: number): number {
  const height = scaleH(layout, value)
  return PLOT_TOP + (layout.inverted ? height : layout.plotHeight - height)
}

/** The axis does not grow for a target: one outside it stands just beyond the plot. */
export function scaleMarkY(layout: ChartLayout, value: number): number {
  const side = Math.sign(value - clamp(value, layout.minValue, layout.maxValue))
  return scaleY(layout, value) + (layout.inverted ? side : -side) * BEYOND_PLOT
}

/** Inside the column of the time's day. */
export function scaleX({ dayWidth }: ChartLayout, time: number): number {
  return clamp(scaleTimeOfDay(time, dayWidth), 2, dayWidth - 2)
}
