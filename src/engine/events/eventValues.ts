import { EventType } from '@/domain/events/EventType'
import type { DayEventRecord, EventValue } from '@/domain/records'
import type { Time } from '@/framework/dates/DateTimeUtil'

export type Values = readonly EventValue[]

/** A value, and a time on the day whose record holds it. */
export interface PlacedValue<Value extends EventValue = EventValue> {
  day: Time
  vv: Value
}

export const valuesOf = (record: DayEventRecord | undefined): Values => record?.detail.values ?? []

/** A diary entry of blanks alone counts as none. */
export function isEventHasValue(record: DayEventRecord | undefined): boolean {
  const first = valuesOf(record)[0]
  if (!first) return false
  return record?.eventType !== EventType.Diary || (typeof first.value === 'string' && first.value.trim() !== '')
}

/**
 * Two phones may each have made a record for one member, date and type. This is the one that counts: the first with a
 * value, or else the first.
 */
export function preferredOf(records: readonly DayEventRecord[]): DayEventRecord | undefined {
  return records.find(isEventHasValue) ?? records[0]
}

/** What all of them hold together. */
export function allValuesOf(records: readonly DayEventRecord[]): Values {
  return records.length > 1 ? records.flatMap(valuesOf).sort((a, b) => a.time - b.time) : valuesOf(records[0])
}

/**
 * Joins the records of one member, date and type into one with all their values. The records must ascend by date, and
 * so does the answer. When there is nothing to join, the answer is the same list.
 */
export function joinByDay(records: readonly DayEventRecord[]): readonly DayEventRecord[] {
  const days: DayEventRecord[][] = []
  for (const record of records) {
    const day = findDay(days, record)
    if (day) day.push(record)
    else days.push([record])
  }
  return days.length === records.length ? records : days.map(joinRecords)
}

/** Searches only the date of the record, since the list can be long. */
function findDay(days: readonly DayEventRecord[][], record: DayEventRecord): DayEventRecord[] | undefined {
  for (let place = days.length - 1; days[place]?.[0]?.eventDate === record.eventDate; place--) {
    const [first] = days[place]!
    if (first?.eventType === record.eventType && first.memberKey === record.memberKey) return days[place]
  }
  return undefined
}

function joinRecords(records: readonly DayEventRecord[]): DayEventRecord {
  const withValue = records.filter(isEventHasValue)
  const [first = records[0]!] = withValue
  return withValue.length > 1 ? { ...first, detail: { ...first.detail, values: [...allValuesOf(withValue)] } } : first
}

/**
 * Divides changed values among the records that they came from, and answers the records that change. A value that stays
 * keeps its record. A new one goes to a record that has lost a value, or else to the preferred record.
 */
export function shareOut(records: readonly DayEventRecord[], values: Values): [DayEventRecord, Values][] {
  const hasLost = (record: DayEventRecord) => valuesOf(record).some((value) => !values.includes(value))
  const target = records.find(hasLost) ?? preferredOf(records)
  const holderOf = (value: EventValue) => records.find((record) => valuesOf(record).includes(value)) ?? target
  return records
    .filter((record) => record === target || hasLost(record))
    .map((record) => [record, values.filter((value) => holderOf(value) === record)])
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
