import { startTransition, useEffect, useState } from 'react'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

import { type EventChartDot, type EventChartLayout, getNearByDot, keepOnChart } from './chartLayout'

export interface ChartCursorState {
  /** The time under the cursor. */
  time: number
  /** False while it only rests on the latest value, which does not select that value's day. */
  isPlaced: boolean
  picked: EventChartDot | undefined
  moveTo: (time: number) => void
}

/**
 * The one holder of a chart's current time. The cursor's place, the picked value and the marked column all follow from
 * it, so the buttons can never act on another value than the one she sees.
 */
export function useChartCursor(
  layout: EventChartLayout,
  dateTime: number,
  onDateChange: (dateTime: number) => void,
): ChartCursorState {
  const [placed, setPlaced] = useState<number>()
  const [knownDateTime, setKnownDateTime] = useState(dateTime)

  // The Home tab hands back the days that the cursor reports; only another day is news.
  if (dateTime !== knownDateTime) {
    setKnownDateTime(dateTime)
    if (placed === undefined || !DateTimeUtil.isSameDay(placed, dateTime)) setPlaced(dateTime)
  }

  function moveTo(time: number) {
    setPlaced(time)
    // A drag crosses a day every few frames, and the drawer need not be drawn for each.
    startTransition(() => onDateChange(time))
  }

  const time = placed === undefined ? (layout.dots.at(-1)?.time ?? dateTime) : keepOnChart(layout, placed)
  const isDisplaced = placed !== undefined && time !== placed
  useEffect(() => {
    if (isDisplaced) onDateChange(time)
  }, [isDisplaced, time, onDateChange])

  return { time, isPlaced: placed !== undefined, picked: getNearByDot(layout, time), moveTo }
}
