/** The measures and scales of a measurement chart. An x or y is counted from the plot's top left corner. */
import { getEventBounds } from '@/domain/events/eventLimits'
import { EventType } from '@/domain/events/EventType'
import type { Point } from '@/framework/charts/curve'
import { DAY_MINUTES, scaleTimeOfDay } from '@/framework/charts/dayAxis'
import { getValueAxis, scaleHeight, type ValueAxis } from '@/framework/charts/valueAxis'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

import type { ChartDayEntry, ChartValue } from './readChartDays'

/** Left and right of the scrolling part: the value axis, and the labels of the mark lines. */
export const AXIS_WIDTH = 50
export const MARK_LABEL_WIDTH = 30
/** Around the plot, inside the scrolling part. */
export const PLOT_MARGIN = { left: 23, right: 22, top: 35, bottom: 48 }

const LEAST_DAY_WIDTH = 30
const SLEEP_STEPS = [1, 2, 3, 4]
/** How near the cursor must be to pick a value. */
const PICK_DISTANCE = 6
/** Dots closer above each other than this are one target for a finger. */
const FINGERTIP = 10
/** How far from the plot a mark line stands whose value lies outside the range. */
const BEYOND_PLOT = 7

export type EventChartDot = ChartValue & Point

export interface EventChartLayout {
  days: readonly ChartDayEntry[]
  /** Ascending. */
  dots: readonly EventChartDot[]
  axis: ValueAxis
  /** The visible width of the scrolling part. */
  listWidth: number
  plotWidth: number
  plotHeight: number
  dayWidth: number
}

export function getLayout(
  days: readonly ChartDayEntry[],
  type: EventType,
  width: number,
  height: number,
): EventChartLayout {
  const listWidth = width - AXIS_WIDTH - MARK_LABEL_WIDTH
  const count = Math.max(1, days.length)
  // At its right end a long chart begins with a whole column, or the first date would be cut.
  const room = listWidth - PLOT_MARGIN.right
  const dayWidth = Math.max(
    room / Math.max(1, Math.floor(room / LEAST_DAY_WIDTH)),
    (listWidth - PLOT_MARGIN.left - PLOT_MARGIN.right) / count,
  )
  const plotHeight = height - PLOT_MARGIN.top - PLOT_MARGIN.bottom
  const axis = getAxis(days, type)
  const dots = days.flatMap(({ values }, index) =>
    values.map((point) => ({
      ...point,
      x: index * dayWidth + scaleTimeOfDay(point.time, dayWidth),
      y: scaleY({ axis, plotHeight }, point.value),
    })),
  )
  return { days, dots, axis, listWidth, plotWidth: dayWidth * count, plotHeight, dayWidth }
}

function getAxis(days: readonly ChartDayEntry[], type: EventType): ValueAxis {
  const amounts = days.flatMap(({ values }) => values.map(({ value }) => value))
  return getValueAxis(amounts, {
    ...getEventBounds(type),
    roomy: true,
    ...(type === EventType.Sleep && { needExpandBoundary: false, stepValues: SLEEP_STEPS }),
  })
}

export function scaleY({ axis, plotHeight }: Pick<EventChartLayout, 'axis' | 'plotHeight'>, value: number): number {
  return plotHeight - scaleHeight(axis, plotHeight, value)
}

/** A target outside the range does not widen it: its line stands just beyond the plot. */
export function scaleMarkY(layout: EventChartLayout, value: number): number {
  if (value > layout.axis.maxValue) return -BEYOND_PLOT
  return value < layout.axis.minValue ? layout.plotHeight + BEYOND_PLOT : scaleY(layout, value)
}

/** -1 for a day that has no column. */
export function findColumn({ days }: EventChartLayout, time: number): number {
  const day = DateTimeUtil.getTodayTime(time)
  return days.findIndex(({ dateTime }) => dateTime === day)
}

/** A day without a column lies at the right end. */
export function scaleX(layout: EventChartLayout, time: number): number {
  const column = findColumn(layout, time)
  return column < 0 ? layout.plotWidth : column * layout.dayWidth + scaleTimeOfDay(time, layout.dayWidth)
}

/** The time at an x, to the minute. The very right end is the midnight after the last day. */
export function valueX({ days, dayWidth }: EventChartLayout, x: number): number {
  // Without the nudge, rounding would put a minute's own x into the minute before.
  const minutes = Math.floor((Math.max(0, x) / dayWidth) * DAY_MINUTES + 1e-6)
  const column = Math.min(days.length - 1, Math.floor(minutes / DAY_MINUTES))
  // By the clock, as the dots are placed: on the day the clocks change, the minutes elapsed are others.
  return new Date(days[column]?.dateTime ?? 0).setHours(0, Math.min(DAY_MINUTES, minutes - column * DAY_MINUTES))
}

/** Where the cursor is sent. The value tells apart dots that share the time. */
export interface ChartSpot {
  time: number
  value?: number
}

export const isAt = (dot: EventChartDot, spot: ChartSpot) => dot.time === spot.time && dot.value === spot.value

/** The dots within reach of an x, the nearest first; of two equally near, the earlier. */
function getDotsNear({ dots }: EventChartLayout, x: number): EventChartDot[] {
  const distance = (dot: EventChartDot) => Math.abs(dot.x - x)
  return dots.filter((dot) => distance(dot) <= PICK_DISTANCE).sort((a, b) => distance(a) - distance(b))
}

/** The value at that very spot, else the nearest within reach. Of one minute's values, the last that it has passed. */
export function getNearByDot(layout: EventChartLayout, spot: ChartSpot): EventChartDot | undefined {
  const near = getDotsNear(layout, scaleX(layout, spot.time))
  const stacked = near.filter(({ x }) => x === near[0]?.x)
  return near.find((dot) => isAt(dot, spot)) ?? stacked.findLast(({ time }) => time <= spot.time) ?? stacked[0]
}

/**
 * Where a tap sends the cursor. Among several values within its reach the height decides; where they all but cover each
 * other, each tap picks the next.
 */
export function getTappedSpot(layout: EventChartLayout, tap: Point, picked: EventChartDot | undefined): ChartSpot {
  const near = getDotsNear(layout, tap.x)
  const distance = ({ x, y }: Point) => Math.hypot(x - tap.x, y - tap.y)
  const [nearest, other] = [...near].sort((a, b) => distance(a) - distance(b))
  if (!nearest || !other) return { time: valueX(layout, tap.x) }
  const huddle = near.filter(({ y }) => Math.abs(y - nearest.y) < FINGERTIP)
  const place = huddle.findIndex((dot) => dot === picked)
  return place < 0 ? nearest : (huddle[(place + 1) % huddle.length] ?? nearest)
}

/** The value `count` places on from the cursor, or the outermost one. */
export function getDotAhead({ dots }: EventChartLayout, from: ChartSpot, count: number): EventChartDot | undefined {
  const own = count > 0 ? dots.findLastIndex((dot) => isAt(dot, from)) : dots.findIndex((dot) => isAt(dot, from))
  const isAhead = (dot: EventChartDot, index: number) => (own < 0 ? dot.time - from.time : index - own) * count > 0
  const ahead = dots.filter(isAhead)
  if (count < 0) ahead.reverse()
  return ahead[Math.min(Math.abs(count), ahead.length) - 1]
}

/** When the cursor's day loses its column, the cursor goes to the same clock time in the column that follows. */
export function keepOnChart(layout: EventChartLayout, time: number): number {
  if (findColumn(layout, time) >= 0 || time === valueX(layout, layout.plotWidth)) return time
  const heir = layout.days.find(({ dateTime }) => dateTime > time) ?? layout.days.at(-1)
  return heir ? DateTimeUtil.mergeTime(heir.dateTime, time) : time
}
