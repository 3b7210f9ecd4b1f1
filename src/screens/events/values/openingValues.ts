/** What the value pages open with. `time` is the time that a new value would take; it lies on the record's day. */
import { getEventDefaultValue } from '@/domain/events/eventLimits'
import { EventType, SexTimeType, SleepTimeType } from '@/domain/events/EventType'
import type { EventValue } from '@/domain/records'
import type { PlacedValue } from '@/engine/events/eventValues'

import { atDayOffset, getDayOffset } from '../dayOffset'

export type SpanValue = EventValue & Required<Pick<EventValue, 'type' | 's' | 'e'>>

/** These change slowly, so a new one starts from the last. */
export const BodySizeTypes: readonly EventType[] = [
  EventType.Height,
  EventType.Weight,
  EventType.ChestCircum,
  EventType.WaistCircum,
  EventType.HipCircum,
]

const HALF_HOUR_MS = 1_800_000

/** A clock time on a fixed date. No time zone changes its clocks on that date. */
export const clockAt = (hour: number, minute = 0): Date => new Date(2001, 0, 10, hour, minute)

export function newEventValue(type: EventType, time: number, last: EventValue | undefined): EventValue {
  if (BodySizeTypes.includes(type)) return { time, value: last?.value ?? 0 }
  const value = getEventDefaultValue(type)
  return type === EventType.BloodPressure ? { time, value, systolic: 120, diastolic: 80 } : { time, value }
}

export function openSleepValue(time: number, stored?: EventValue): SpanValue {
  const night = { s: atDayOffset(time, -1, clockAt(22)), e: atDayOffset(time, 0, clockAt(6)) }
  if (!stored) return { time, value: getEventDefaultValue(EventType.Sleep), type: SleepTimeType.Span, ...night }
  // Earlier versions kept a bare duration.
  return { ...stored, type: stored.type ?? SleepTimeType.Hours, s: stored.s ?? night.s, e: stored.e ?? night.e }
}

export function openSexValue(time: number, stored?: EventValue): SpanValue {
  const vv = stored ?? { time, value: getEventDefaultValue(EventType.Sex) }
  const span = vv.s && vv.e ? { s: vv.s, e: vv.e } : { s: time - HALF_HOUR_MS, e: time }
  return { ...vv, type: vv.type ?? SexTimeType.None, ...span }
}

/** The same night, recorded on the day of `to`. */
export function moveSleep({ day, vv }: PlacedValue<SpanValue>, to: number): PlacedValue<SpanValue> {
  const move = (time: number) => atDayOffset(to, getDayOffset(day, time), time)
  return { day: move(day), vv: { ...vv, time: atDayOffset(to, 0, vv.time), s: move(vv.s), e: move(vv.e) } }
}
