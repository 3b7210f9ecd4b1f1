import { PhaseType } from '@/domain/cycle/phases'
import type { PhaseRecord } from '@/domain/records'
import { dayOf } from '@/engine/cycle/days'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

/** A pregnancy or a time without periods, laid on the day axis. */
export interface PhaseSpan {
  record: PhaseRecord
  phaseType: PhaseType
  startTime: number
  /** The start of the last day; of today while the phase is open. */
  endTime: number
  durationDays: number
  isActive: boolean
}

const LEADING_DATE = /^\d{4}-\d{1,2}-\d{1,2}/
const KNOWN_TYPES: readonly string[] = Object.values(PhaseType)

/** The start of the day that a stored date names; null when it names none. */
export function parsePhaseDayTime(value: string | number | null | undefined): number | null {
  if (value === null || value === undefined || value === '') return null
  const date = typeof value === 'string' ? LEADING_DATE.exec(value)?.[0] : undefined
  if (date) return DateTimeUtil.parseDateStr(date)
  const time = new Date(value)
  return Number.isNaN(time.getTime()) ? null : DateTimeUtil.getTodayTime(time)
}

/** Oldest first, without the records whose dates make no span. */
export function getPhaseSpans(records: readonly PhaseRecord[], now: number): PhaseSpan[] {
  return records
    .flatMap((record): PhaseSpan[] => {
      const { phaseType, startDate, endDate } = record
      const startTime = parsePhaseDayTime(startDate)
      const endTime = parsePhaseDayTime(endDate || now)
      if (!KNOWN_TYPES.includes(phaseType) || startTime === null || endTime === null || endTime < startTime) return []
      const durationDays = dayOf(endTime) - dayOf(startTime) + 1
      return [{ record, phaseType, startTime, endTime, durationDays, isActive: !endDate }]
    })
    .sort((a, b) => a.startTime - b.startTime || a.endTime - b.endTime)
}

/** `from` belongs to the stretch, `to` does not. */
export function hasPhaseBetween(spans: readonly PhaseSpan[], from: number, to: number): boolean {
  return spans.some(({ startTime, endTime }) => startTime < to && endTime >= from)
}
