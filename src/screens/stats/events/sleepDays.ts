import { SleepTimeType } from '@/domain/events/EventType'
import { splitSleepHours } from '@/domain/events/eventValueNames'
import type { DayEventRecord } from '@/domain/records'
import { SleepChartType } from '@/domain/StatFilter'
import { type Day, dayOfDate, startOf } from '@/engine/cycle/days'
import { splitHours } from '@/framework/charts/dayAxis'
import { HOUR_MS } from '@/framework/dates/DateTimeUtil'

interface Span {
  s: number
  e: number
}

/** The sleep of one calendar day. */
interface SleepDay {
  /** The start of the day. */
  time: number
  /** The hours that were logged for this day, even those slept before its midnight. */
  value: number
  /** What was slept between this day's midnights. */
  spans: Span[]
  /** The clock hours of falling asleep and of waking. */
  ss: number[]
  ee: number[]
}

const MOST_HOURS = 72

/** Oldest first, and only the days that have something to show in that kind of chart. */
export function mergeSleepEvents(records: readonly DayEventRecord[], chartType: SleepChartType): SleepDay[] {
  const kept: SleepDay[] = []
  gatherByDay(records).forEach(({ hours, spans }, day) => {
    if (chartType === SleepChartType.Span ? spans.length === 0 : hours <= 0) return
    kept.push({ time: startOf(day), value: Math.min(hours, MOST_HOURS), spans: joinSpans(spans), ss: [], ee: [] })
  })
  kept.sort((a, b) => a.time - b.time)

  kept.forEach(({ time, spans, ss, ee }, index) => {
    const before = kept[index - 1]
    const after = kept[index + 1]
    for (const { s, e } of spans) {
      // A night is cut in two at midnight. There she neither woke nor fell asleep.
      if (s !== time || before?.spans.at(-1)?.e !== s) ss.push(getClockHour(s))
      if (e !== after?.time || after.spans[0]?.s !== e) ee.push(getClockHour(e))
    }
  })
  return kept
}

/** "7H30", and "8H" for whole hours. */
export function getDurationLabel(value: number): string {
  const { hours, minutes } = splitHours(value)
  return `${hours}H${minutes || ''}`
}

function gatherByDay(records: readonly DayEventRecord[]) {
  const days = new Map<Day, { hours: number; spans: Span[] }>()
  const on = (day: Day) => {
    let sleep = days.get(day)
    if (!sleep) days.set(day, (sleep = { hours: 0, spans: [] }))
    return sleep
  }
  const addSpan = (day: Day, s: number, e: number) => s < e && on(day).spans.push({ s, e })

  for (const { eventDate, detail } of records) {
    const day = dayOfDate(eventDate)
    for (const { type, value, s, e } of detail.values ?? []) {
      if (type !== SleepTimeType.Span) {
        const { hours, minutes } = splitSleepHours(Number(value) || 0)
        on(day).hours += hours + minutes / 60
      } else if (s && e && s < e) {
        const midnight = startOf(day)
        const nextMidnight = startOf(day + 1)
        on(day).hours += (e - s) / HOUR_MS
        addSpan(day - 1, s, Math.min(e, midnight))
        addSpan(day, Math.max(s, midnight), Math.min(e, nextMidnight))
        addSpan(day + 1, Math.max(s, nextMidnight), e)
      }
    }
  }
  return days
}

/** Those that overlap or touch become one. */
function joinSpans(spans: Span[]): Span[] {
  if (spans.length < 2) return spans
  const joined: Span[] = []
  for (const span of [...spans].sort((a, b) => a.s - b.s)) {
    const latest = joined.at(-1)
    if (latest && span.s <= latest.e) latest.e = Math.max(latest.e, span.e)
    else joined.push({ ...span })
  }
  return joined
}

function getClockHour(time: number): number {
  const date = new Date(time)
  return date.getHours() + date.getMinutes() / 60
}
