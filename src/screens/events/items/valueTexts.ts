/*
 * Makes the two texts of an entry's row: what was logged, and when. Sleep and Sex take their times
 * from a stored span, while other types show the moment of logging.
 */
import { EventType, SleepTimeType } from '@/domain/events/EventType'
import { getLoggedValueName } from '@/domain/events/eventValueNames'
import type { EventValue } from '@/domain/records'
import { MINUTE_MS } from '@/framework/dates/DateTimeUtil'
import type { Translate } from '@/framework/i18n/table'
import type { TextKey } from '@/texts/AppI18n'

import { DayWords, formatClock, getDatePrefix, getDayOffset } from '../dayOffset'

type T = Translate<TextKey>

/** Sleep and intimacy store the same `type` for a span. */
function getSpan({ type, s, e }: EventValue): [start: number, end: number] | undefined {
  return type === SleepTimeType.Span && s !== undefined && e !== undefined ? [s, e] : undefined
}

/**
 * Sleep with a span shows its length instead of the stored value: 01:00 to 07:30 is 390 minutes,
 * so 6 hours and 30 minutes. Part of a minute is dropped.
 */
export function getValueInfo(t: T, type: EventType, vv: EventValue, unitKey?: string): string {
  const span = type === EventType.Sleep && getSpan(vv)
  if (!span) return getLoggedValueName(t, type, vv, unitKey)
  const minutes = Math.floor((span[1] - span[0]) / MINUTE_MS)
  return t('event.sleepDuration', { hours: Math.floor(minutes / 60), minutes: minutes % 60 })
}

/**
 * Sleep or Sex without a span gives an empty string. If either end lies outside `day`, both get a
 * day word, as in "Yest23:00 - Today07:00".
 */
export function getTimeInfo(t: T, type: EventType, vv: EventValue, day: number): string {
  if (type !== EventType.Sleep && type !== EventType.Sex) return formatClock(vv.time)
  const span = getSpan(vv) ?? []
  const isWithinDay = span.every((time) => getDayOffset(day, time) === 0)
  return span
    .map((time) => (isWithinDay ? '' : getDatePrefix(t, DayWords.list, day, time)) + formatClock(time))
    .join(' - ')
}
