/** Which days of a cycle that is too long for the ring keep their full dot. */
import type { ThemeConfig } from '@/domain/theme/ThemeConfig'
import { dayOf } from '@/engine/cycle/days'

import { resolveDayPresentation } from '../day/DayPresentation'
import type { RingDay } from './readRing'
import type { RingSizes } from './ringGeometry'

export interface DetailedDay extends RingDay {
  /** A full dot, as opposed to a compact one. */
  showDetail: boolean
  /** As a compact dot it is more than a grey point. */
  colored: boolean
}

export interface RingView {
  sizes: RingSizes
  theme?: ThemeConfig
  /** Starts of days. */
  shownDay: number
  today: number
}

/** So many places are left to the compact dots, however many days deserve a full one. */
const SPARE_SLOTS = 2

export function withDayDetails(days: readonly RingDay[], { sizes, theme, shownDay, today }: RingView): DetailedDay[] {
  if (days.length <= sizes.detailCap) return days.map((day) => ({ ...day, showDetail: true, colored: false }))

  const looks = days.map((day) => resolveDayPresentation(day, theme))
  const candidates = days.map((day, index) => {
    const { compact, primary, ovulation } = looks[index]!
    const continues = (step: number) => looks[index + step]?.compact.semanticKey === compact.semanticKey
    const isInsideRun = !!compact.semanticKey && continues(-1) && continues(1)
    const isFirstOfMonth = new Date(day.time).getDate() === 1
    const claimsByRank = [
      day.time === shownDay,
      day.time === today,
      primary.kind === 'boundaryIcon' || !!day.periodStart,
      ovulation.recorded || ovulation.predict,
      isFirstOfMonth,
      compact.semantic && !isInsideRun,
    ]
    return {
      day,
      rank: claimsByRank.indexOf(true),
      distance: Math.abs(dayOf(day.time) - dayOf(shownDay)),
      colored: compact.semantic || day.time === today || isFirstOfMonth,
    }
  })

  const kept = new Set(
    candidates
      .filter(({ rank }) => rank >= 0)
      .sort((a, b) => a.rank - b.rank || a.distance - b.distance || a.day.time - b.day.time)
      .slice(0, sizes.slots - SPARE_SLOTS)
      .map(({ day }) => day),
  )
  return candidates.map(({ day, colored }) => ({ ...day, showDetail: kept.has(day), colored }))
}
