import { getGroupByEvent } from '@/domain/events/eventCatalogue'
import { isMissingReading } from '@/domain/events/eventLimits'
import { EventType } from '@/domain/events/EventType'
import { isMeasured, transEventValue, transOriginEventValue } from '@/domain/events/eventUnits'
import type { DayEventRecord, PeriodRecord } from '@/domain/records'
import { type StatFilter, ValueChartType } from '@/domain/StatFilter'
import { dayOf, dayOfDate, daysOf, type DaySpan, isWithin, monthOf, startOf } from '@/engine/cycle/days'
import { sum } from '@/engine/cycle/numbers'
import { getDateStr, getTimeOnDay, getYearLabels } from '@/framework/charts/dayAxis'
import { Utils } from '@/framework/util/Utils'

import { mean } from '../averages'
import type { ChartRecord, ChartValue } from '../ChartRecord'
import { getDayValues, keepLargest } from './dayValues'
import { getDurationLabel, mergeSleepEvents } from './sleepDays'

export interface EventFacts {
  eventType: EventType
  unitKey?: string
  filter: StatFilter
  /** The days to show. */
  window: DaySpan
  /** What each day holds of the types of `getShownTypes`, by date. */
  events: readonly DayEventRecord[]
  /** The starts of the days; only for the ovulation statistics. */
  predictedOvulations?: readonly number[]
  now: number
}

export interface EventColumns {
  records: ChartRecord[]
  avgValue: number
}

/** By the start of the day. */
type ValuesByDay = Map<number, ChartValue[]>

/** These two stand for their whole groups. */
const GROUP_HEADS: readonly EventType[] = [EventType.Head, EventType.IndoorSport]
/** The ovulation before a period in January can lie in the December of the year. */
const OVULATION_REACH_DAYS = 31

export function getShownTypes(type: EventType): readonly EventType[] {
  return (GROUP_HEADS.includes(type) && getGroupByEvent(type)?.events) || [type]
}

/** A year of 0 is the current one. */
export function getYearSpan(year: number, now: number): DaySpan {
  const shown = year || new Date(now).getFullYear()
  return { start: dayOfDate(`${shown}-01-01`), end: dayOfDate(`${shown}-12-31`) }
}

/** The days that the statistic of a type covers. */
export function getStatWindow(type: EventType, filter: StatFilter, now: number): DaySpan {
  if (type === EventType.DrinkWater) return monthOf(filter.monthTime || now)
  if (type === EventType.Sleep || isMeasured(type)) return { start: -Infinity, end: Infinity }
  return getYearSpan(filter.eventYear, now)
}

export function selectOvulationPeriods(periods: readonly PeriodRecord[], window: DaySpan): PeriodRecord[] {
  return periods.filter(
    ({ beginDate, endDate }) =>
      dayOfDate(endDate) >= window.start && dayOfDate(beginDate) <= window.end + OVULATION_REACH_DAYS,
  )
}

export function getEventColumns(facts: EventFacts): EventColumns {
  const { eventType, unitKey, window, now, predictedOvulations = [] } = facts
  const byDay = eventType === EventType.Sleep ? gatherSleep(facts) : gatherValues(facts)
  const amounts = [...byDay.values()].flat().map(({ value }) => value)

  if (eventType === EventType.DrinkWater) {
    const today = dayOf(now)
    const elapsedDays = (isWithin(today, window) ? today : window.end) - window.start + 1
    return { records: layOutMonth(byDay, window), avgValue: sum(amounts) / elapsedDays }
  }

  for (const time of predictedOvulations) {
    if (isWithin(dayOf(time), window)) byDay.set(time, [{ time, value: 1, ...byDay.get(time)?.[0], isPredict: true }])
  }
  const records = toColumns(byDay)
  // Rounded in the unit in which she reads it: an average of 98.3 °F must not become 98.29 °F by way of 36.83 °C.
  const shownAverage = transEventValue(eventType, mean(amounts), unitKey)
  return {
    records: isBarChart(facts) ? records.map((day) => ({ ...day, values: keepLargest(day.values) })) : records,
    avgValue: transOriginEventValue(eventType, shownAverage, unitKey),
  }
}

/** A blood pressure is drawn as it was read, whatever the kind of chart. */
function isBarChart({ eventType, filter }: EventFacts): boolean {
  if (eventType === EventType.BloodPressure) return false
  return isMeasured(eventType) && filter.valueChartType === ValueChartType.Bar
}

function gatherValues({ eventType, unitKey, window, events }: EventFacts): ValuesByDay {
  const isGroup = GROUP_HEADS.includes(eventType)
  const byDay: ValuesByDay = new Map()
  for (const record of events) {
    const day = dayOfDate(record.eventDate)
    if (!isWithin(day, window)) continue
    const dayTime = startOf(day)
    const logged = (record.detail.values ?? []).filter((entry) => !isMissingReading(eventType, entry))
    const values = getDayValues(eventType, logged)
    for (const entry of values) {
      entry.time = entry.time ? getTimeOnDay(dayTime, entry.time) : dayTime
      entry.valueStr = `${transEventValue(eventType, entry.value, unitKey)}`
      if (isGroup) entry.eventType = record.eventType
    }
    if (values.length) byDay.set(dayTime, [...(byDay.get(dayTime) ?? []), ...values])
  }
  return byDay
}

function gatherSleep({ events, filter }: EventFacts): ValuesByDay {
  return new Map(
    mergeSleepEvents(events, filter.sleepChartType).map(({ time, value, ss, ee }) => [
      time,
      [{ time, value, valueStr: getDurationLabel(value), ss, ee }],
    ]),
  )
}

function toColumns(byDay: ValuesByDay): ChartRecord[] {
  const days = [...byDay.keys()].sort((a, b) => a - b)
  const years = getYearLabels(days)
  return days.map((dateTime, index) => ({
    dateTime,
    dateStr: getDateStr(dateTime),
    yearStr: years[index] ?? '',
    values: byDay.get(dateTime) ?? [],
  }))
}

/** A column for every day, also for those on which nothing was logged. */
function layOutMonth(byDay: ValuesByDay, month: DaySpan): ChartRecord[] {
  return daysOf(month).map((day, index) => ({
    dateTime: startOf(day),
    dateStr: Utils.paddingZero(index + 1),
    yearStr: '',
    values: byDay.get(startOf(day)) ?? [{ value: 0 }],
  }))
}
