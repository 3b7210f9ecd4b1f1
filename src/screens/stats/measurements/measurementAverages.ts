import { mean } from '../averages'
import type { ChartRecord } from '../ChartRecord'

/** Bedtimes after the second of these hours and before the first lie around one midnight. */
const SMALL_HOURS_END = 5
const EVENING_START = 20

/** As clock hours; 0 without any. */
export function getSleepClockAverages(records: readonly ChartRecord[]): { bedtime: number; wakeTime: number } {
  const bedtimes = records.flatMap(({ values }) => values[0]?.ss ?? [])
  const hasEvenings = bedtimes.some((hour) => hour > EVENING_START)
  return {
    bedtime: mean(bedtimes.map((hour) => (hasEvenings && hour < SMALL_HOURS_END ? hour + 24 : hour))) % 24,
    wakeTime: mean(records.flatMap(({ values }) => values[0]?.ee ?? [])),
  }
}

export function getPressureAverages(records: readonly ChartRecord[]): { systolic: number; diastolic: number } {
  const readings = records.flatMap(({ values }) => values)
  return {
    systolic: mean(readings.flatMap(({ systolic }) => systolic || [])),
    diastolic: mean(readings.flatMap(({ diastolic }) => diastolic || [])),
  }
}
