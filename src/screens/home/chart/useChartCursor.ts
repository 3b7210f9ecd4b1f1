import { useState } from 'react'

import type { Point } from '@/framework/charts/curve'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

import { useShownDay } from '../useShownDay'
import {
  type ChartSpot,
  type EventChartDot,
  type EventChartLayout,
  getNearByDot,
  getTappedSpot,
  isAt,
  keepOnChart,
} from './chartLayout'

const { isSameDay } = DateTimeUtil

export interface ChartCursorState {
  /** The time under the cursor. It lies on the Home tab's selected day. */
  time: number
  /** False until she or a new value has moved it. */
  isPlaced: boolean
  picked: EventChartDot | undefined
  moveTo: (spot: ChartSpot) => void
  tapAt: (point: Point) => void
  /** She is off to a value page: the cursor will go to what she saves there, on whichever day. */
  awaitValue: () => void
}

/**
 * The one holder of a chart's current time. The cursor's place, the picked value, the marked column and the selected day
 * all follow from it, so the buttons can never act on another value or day than the one she sees.
 */
export function useChartCursor(
  layout: EventChartLayout,
  dateTime: number,
  onDateChange: (dateTime: number) => void,
): ChartCursorState {
  const { dots } = layout
  const [placed, setPlaced] = useState<ChartSpot>()
  const [knownDateTime, setKnownDateTime] = useState(dateTime)
  const [knownDots, setKnownDots] = useState(dots)
  const [isAwaiting, setAwaiting] = useState(false)

  function moveTo(spot: ChartSpot) {
    setPlaced(spot)
    setAwaiting(false)
  }

  // The Home tab hands back the days that the cursor reports; only another day is news.
  if (dateTime !== knownDateTime) {
    setKnownDateTime(dateTime)
    if (!placed || !isSameDay(placed.time, dateTime)) setPlaced({ time: dateTime })
  }

  // A value that arrives for another day, say from a second phone, must not take the selected day from under her.
  if (dots !== knownDots) {
    setKnownDots(dots)
    const added = dots.findLast(
      (dot) => (isAwaiting || isSameDay(dot.time, dateTime)) && !knownDots.some((known) => isAt(known, dot)),
    )
    if (added) moveTo(added)
  }

  const wanted = placed ?? dots.findLast((dot) => isSameDay(dot.time, dateTime)) ?? { time: dateTime }
  const time = keepOnChart(layout, wanted.time)
  // A chart that has just opened tells her latest value, though the cursor waits on today.
  const picked = getNearByDot(layout, { ...wanted, time }) ?? (placed ? undefined : dots.at(-1))

  useShownDay(time, time, onDateChange)

  function tapAt(point: Point) {
    setPlaced((before) => getTappedSpot(layout, point, before && getNearByDot(layout, before)))
    setAwaiting(false)
  }

  return { time, isPlaced: !!placed, picked, moveTo, tapAt, awaitValue: () => setAwaiting(true) }
}
