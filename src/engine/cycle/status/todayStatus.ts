import { PredictionMethod } from '@/domain/cycle/prediction'
import type { PeriodRecord } from '@/domain/records'
import { t } from '@/texts/AppI18n'

import type { CycleHistory } from '../CycleHistory'
import type { Day } from '../days'
import { beginOf, endOf, getPeriodContext } from '../periods/periods'
import { firstDayOf, lastDayOf } from '../phases/phases'
import { getCycleLength } from '../prediction/predictionStats'
import { predictPeriods } from '../prediction/predictPeriods'

export interface TodayStatusInfo {
  /** In her language; empty when nothing is known. */
  msg: string
  /** Days until the next start, negative when it is overdue. On a first day: how early that period came. */
  preDays: number
  /** A recorded period begins on the day. */
  isStart: boolean
}

/** The start of the expected period. If none is expected, the day one cycle after the start of the earlier period. */
function expectStart(history: CycleHistory, expected: PeriodRecord | undefined, earlier: PeriodRecord): Day {
  return expected ? beginOf(expected) : beginOf(earlier) + getCycleLength(history)
}

function describeStart(daysEarly: number): string {
  if (daysEarly > 0) return t('home.periodStatusEarly', { count: daysEarly })
  return daysEarly < 0 ? t('home.periodStatusLate', { count: -daysEarly }) : t('home.periodStatusToday')
}

function describeWait(daysLeft: number, running: PeriodRecord | null, day: Day): string {
  if (daysLeft === 0 || (running && beginOf(running) === day)) return t('home.periodStatusToday')
  if (daysLeft < 0) return t('home.periodStatusAlreadyLate', { count: -daysLeft })
  if (!running) return t('home.periodStatusDaysRemaining', { count: daysLeft })
  if (endOf(running) === day) return t('home.periodStatusEndToday')
  return t('home.periodStatusDayNumber', { day: day - beginOf(running) + 1 })
}

/** The first bleeding after a birth or a loss comes when it comes: it is never early. */
function isAfterPhase({ phases }: CycleHistory, previous: Day, day: Day): boolean {
  return phases.some((phase) => firstDayOf(phase) < day && previous <= lastDayOf(phase))
}

export function getTodayStatus(history: CycleHistory, day: Day): TodayStatusInfo {
  const { pre, cur } = getPeriodContext(history.periods, day)
  const isStart = cur !== null && beginOf(cur) === day
  if (isStart && pre) {
    const daysEarly = expectStart(history, predictPeriods(history, 0, false)[0], pre) - day
    const preDays = isAfterPhase(history, beginOf(pre), day) ? Math.min(0, daysEarly) : daysEarly
    return { msg: describeStart(preDays), preDays, isStart }
  }
  const preDays = getDaysToStart(history, day)
  return preDays === null
    ? { msg: '', preDays: 0, isStart }
    : { msg: describeWait(preDays, cur, day), preDays, isStart }
}

/** From the day to the next recorded or predicted start, negative when it is overdue. Null when nothing is known. */
export function getDaysToStart(history: CycleHistory, day: Day): number | null {
  const { cur, next } = getPeriodContext(history.periods, day)
  // The method "ai" allows for a delay. With the others an overdue start stays in the past, to tell how late it is.
  const upcoming = next ?? predictPeriods(history, 1, history.setting.predictionMethod === PredictionMethod.AI)[0]
  const reference = cur ?? upcoming
  return reference ? expectStart(history, upcoming, reference) - day : null
}
