/** Where every day of a ring stands. */
import type { ThemeConfig } from '@/domain/theme/ThemeConfig'

import { resolveDayPresentation } from '../day/DayPresentation'
import { type DetailedDay, type RingView, withDayDetails } from './dayDetails'
import type { RingDay } from './readRing'
import { DOT_SIZE, getArcLength, getTurn } from './ringGeometry'

export interface RingDot {
  day: DetailedDay
  degree: number
  /** Its share of the turn. */
  step: number
  /** The side of its box. */
  size: number
}

export interface MonthLabel {
  time: number
  degree: number
}

/** Neighbouring days of one colour. */
export interface RingRun {
  from: number
  to: number
  color: string
}

/** From this date on the first day's month has too little of the ring for a label of its own. */
const LATE_IN_MONTH = 23
/** Closer than this, in degrees, two month labels run into each other. */
const LABEL_GAP = 10
/** The least distance between two compact dots that are both drawn. */
const POINT_GAP = 6

/** The first day stands at the top, and the steps of full and compact dots add up to one turn. */
export function layOutRing(ringDays: readonly RingDay[], view: RingView): RingDot[] {
  const { slots, radius } = view.sizes
  const days = withDayDetails(ringDays, view)
  const fullCount = days.filter(({ showDetail }) => showDetail).length
  const compactCount = days.length - fullCount
  const fullStep = 360 / (compactCount ? slots : fullCount)
  const compactStep = (360 - fullStep * fullCount) / compactCount

  const dots: RingDot[] = []
  for (const day of days) {
    const step = day.showDetail ? fullStep : compactStep
    const before = dots.at(-1)
    const degree = before ? before.degree + (before.step + step) / 2 : 0
    dots.push({ day, degree, step, size: day.showDetail ? DOT_SIZE : getArcLength(radius, step) })
  }
  return dots
}

export function getMonthLabels(dots: readonly RingDot[]): MonthLabel[] {
  const labels: MonthLabel[] = []
  for (const [index, { day, degree }] of dots.entries()) {
    const date = new Date(day.time).getDate()
    if (date !== 1 && (index > 0 || date >= LATE_IN_MONTH)) continue
    if (labels.every((label) => Math.abs(getTurn(label.degree, degree)) >= LABEL_GAP))
      labels.push({ time: day.time, degree })
  }
  return labels
}

/** The period, the fertile days and the stages of a phase. The selection is none of them. */
export function getRuns(dots: readonly RingDot[], theme: ThemeConfig | undefined): RingRun[] {
  const runs: RingRun[] = []
  let running: RingRun | undefined
  for (const { day, degree } of dots) {
    const { kind, color } = resolveDayPresentation({ ...day, selected: false }, theme).frame
    if (kind === 'none') running = undefined
    else if (running?.color === color) running.to = degree
    else runs.push((running = { from: degree, to: degree, color }))
  }
  return runs
}

export function findNearestDot(dots: readonly RingDot[], degree: number): RingDot | undefined {
  const distance = (dot: RingDot) => Math.abs(getTurn(dot.degree, degree)) - dot.step / 2
  return dots.reduce<RingDot | undefined>(
    (best, dot) => (best && distance(best) <= distance(dot) ? best : dot),
    undefined,
  )
}

/** In a cycle of many months the compact dots crowd each other and the full ones. Those with room enough are drawn. */
export function getVisibleDots(dots: readonly RingDot[], radius: number): RingDot[] {
  const isApart = (a: RingDot, b: RingDot, gap: number) =>
    getArcLength(radius, Math.abs(getTurn(a.degree, b.degree))) >= gap
  const full = dots.filter(({ day }) => day.showDetail || hasBoundary(day))
  const visible: RingDot[] = []
  for (const dot of dots) {
    const before = visible.at(-1)
    const hasRoom =
      dot.size >= POINT_GAP ||
      ((!before || isApart(before, dot, POINT_GAP)) &&
        full.every((other) => isApart(other, dot, (DOT_SIZE + POINT_GAP) / 2)))
    if (hasRoom || full.includes(dot)) visible.push(dot)
  }
  return visible
}

const hasBoundary = ({ phases }: RingDay) => !!(phases?.pregnancy?.boundary ?? phases?.noPeriod?.boundary)
