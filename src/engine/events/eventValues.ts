import { EventType } from '@/domain/events/EventType'
import type { DayEventRecord, EventValue } from '@/domain/records'

export type Values = readonly EventValue[]

export const valuesOf = (record: DayEventRecord | undefined): Values => record?.detail.values ?? []

/** A diary entry of blanks alone counts as none. */
export function isEventHasValue(record: DayEventRecord | undefined): boolean {
  const first = valuesOf(record)[0]
  if (!first) return false
  return record?.eventType !== EventType.Diary || (typeof first.value === 'string' && first.value.trim() !== '')
}

/**
 * The values as they are stored: ascending, and each with a time of its own, because the time is its identity.
 * Of several with one time the first in the list keeps it; the others move on to the next free millisecond.
 */
export function inTimeOrder(values: Values): EventValue[] {
  const taken = new Set(values.map(({ time }) => time))
  const seen = new Set<number>()
  return values
    .map((value) => {
      let { time } = value
      if (seen.has(time)) while (taken.has(time)) time++
      taken.add(time)
      seen.add(time)
      return { ...value, time }
    })
    .sort((a, b) => a.time - b.time)
}

/** The stored value that `wanted` stands for. Records of earlier versions may hold several with one time. */
function findValue(values: Values, wanted: EventValue): EventValue | undefined {
  const atTime = values.filter(({ time }) => time === wanted.time)
  return atTime.find(({ value }) => value === wanted.value) ?? atTime[0]
}

/** The list with `old` exchanged for what `replace` makes of it; nothing when the list does not hold `old`. */
export function replaceValue(
  values: Values,
  old: EventValue,
  replace: (stored: EventValue) => Values,
): Values | undefined {
  const stored = findValue(values, old)
  return stored && [...values.filter((value) => value !== stored), ...replace(stored)]
}
