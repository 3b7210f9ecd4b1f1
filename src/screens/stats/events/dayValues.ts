import { getEventInfo } from '@/domain/events/eventCatalogue'
import { EventType } from '@/domain/events/EventType'
import type { EventValue } from '@/domain/records'
import { sum } from '@/engine/cycle/numbers'

import { mean } from '../averages'
import type { ChartValue } from '../ChartRecord'

const UNPROTECTED = 1
const NO_INTIMACY = 7

/** Her own names and diary texts have no amount. */
const amountOf = ({ value }: EventValue) => Number(value) || 0

/** What the statistics take from one day's logged values. A value that sums up the day has no time. */
export function getDayValues(type: EventType, logged: readonly EventValue[]): ChartValue[] {
  switch (type) {
    case EventType.DrinkWater:
      return [{ value: sum(logged.map(amountOf)) }]
    case EventType.Feeling:
      return [{ value: getMeanFeeling(logged) }]
    case EventType.Ovulation:
      return [{ value: 1, isRecord: true }]
    case EventType.Sex:
      return countIntimacy(logged)
    case EventType.BloodPressure:
      return logged.map((entry) => ({ ...toChartValue(entry), systolic: entry.systolic, diastolic: entry.diastolic }))
  }
  return logged.map(toChartValue)
}

/** The largest values of a day. Its bar reaches up to them. */
export function keepLargest(values: readonly ChartValue[]): ChartValue[] {
  const largest = Math.max(...values.map(({ value }) => value))
  return values.filter(({ value }) => value === largest)
}

function toChartValue(entry: EventValue): ChartValue {
  return { time: entry.time, value: amountOf(entry) }
}

/** The catalogue runs from happy to sad, so the mean of its positions is the day's mood. */
function getMeanFeeling(logged: readonly EventValue[]): number {
  const codes = getEventInfo(EventType.Feeling)?.values.map(({ value }) => value) ?? []
  const positions = logged.map((entry) => Math.max(0, codes.indexOf(amountOf(entry))))
  return codes[Math.floor(mean(positions))] ?? 0
}

function countIntimacy(logged: readonly EventValue[]): ChartValue[] {
  const acts = logged.filter(({ value }) => value !== NO_INTIMACY)
  if (!acts.length) return []
  return [{ value: acts.length, ...(acts.some(({ value }) => value === UNPROTECTED) && { noProtect: true }) }]
}
