/** The columns of a measurement chart: one for each day with a value, not one for each day of the calendar. */
import { DayType } from '@/domain/cycle/DayType'
import { OvulationType } from '@/domain/cycle/prediction'
import { isMissingReading } from '@/domain/events/eventLimits'
import { EventType, SleepTimeType } from '@/domain/events/EventType'
import { splitSleepHours } from '@/domain/events/eventValueNames'
import type { DayEventRecord, EventValue } from '@/domain/records'
import { dateOf, type Day, dayOf, dayOfDate, daysOf, startOf } from '@/engine/cycle/days'
import { valuesOf } from '@/engine/events/eventValues'
import type { Services } from '@/framework/catalogue'
import { getTimeOnDay } from '@/framework/charts/dayAxis'
import { MINUTE_MS } from '@/framework/dates/DateTimeUtil'

import type { DayMarking } from '../day/DayMarking'
import { seenInMode } from '../day/modeMarkings'

export interface ChartValue {
  /** On its column's day; for a night, the time of waking. */
  time: number
  /** In the stored unit; sleep in hours with a fraction. */
  value: number
  /** What it stands for in the record. */
  stored: EventValue
}

export interface ChartDayEntry {
  /** The start of the day. */
  dateTime: number
  /** Ascending. */
  values: ChartValue[]
  /** "normal" also where she has chosen not to see the day's own type. */
  dayType: DayType
}

const MONTHS = 12
const LEAST_DAYS = 7
const MOST_DAYS = 120

const PERIODS = [DayType.Period, DayType.Predict]
const HEARTS = [DayType.RecordOvulation, DayType.PredictOvulation]
const SHOWN_TYPES: Record<OvulationType, readonly DayType[]> = {
  [OvulationType.None]: PERIODS,
  [OvulationType.Ovulation]: [...PERIODS, DayType.Ovulation, ...HEARTS],
  [OvulationType.Luteal]: [...PERIODS, DayType.Follicular, DayType.Luteal, ...HEARTS],
}

/** The current member's last year, ascending. Today is always among them. */
export function readChartDays(app: Services, type: EventType): ChartDayEntry[] {
  const { EventService: events, MemberService: members, PeriodService: periods } = app
  const today = dayOf(Date.now())
  const records = groupByDay(events.getLastEventsByMonths(type, MONTHS))
  const days = chooseDays([...records.keys()], today)
  const marks = periods.getSpanMarkedDays(startOf(Math.min(...days)), startOf(Math.max(...days)))
  const { recordMode } = members.getMemberSetting()
  const shownTypes = SHOWN_TYPES[members.getOvulationType()]

  return [...new Set([...days, today])]
    .sort((a, b) => a - b)
    .map((day) => {
      const dayType = getDayType(seenInMode(marks[dateOf(day)] ?? {}, recordMode))
      return {
        dateTime: startOf(day),
        values: getChartValues(type, startOf(day), records.get(day) ?? []),
        dayType: shownTypes.includes(dayType) ? dayType : DayType.Normal,
      }
    })
}

function groupByDay(records: readonly DayEventRecord[]): Map<Day, EventValue[]> {
  const byDay = new Map<Day, EventValue[]>()
  for (const record of records) {
    const day = dayOfDate(record.eventDate)
    byDay.set(day, [...(byDay.get(day) ?? []), ...valuesOf(record)])
  }
  return byDay
}

/** A few values are followed by empty days, so that they do not spread over the whole width. */
function chooseDays(logged: readonly Day[], today: Day): Day[] {
  const last = logged.at(-1)
  if (last === undefined) return daysOf({ start: today - LEAST_DAYS + 1, end: today })
  const emptyDays = Math.max(0, LEAST_DAYS - 1 - logged.length)
  return [...logged.slice(-MOST_DAYS), ...daysOf({ start: last + 1, end: last + emptyDays })]
}

function getDayType({ recordOvulation, predictOvulation, dayType = DayType.Normal }: DayMarking): DayType {
  if (recordOvulation) return DayType.RecordOvulation
  return predictOvulation ? DayType.PredictOvulation : dayType
}

function getChartValues(type: EventType, dayTime: number, values: readonly EventValue[]): ChartValue[] {
  return values
    .filter((stored) => !isMissingReading(type, stored))
    .map((stored) => {
      const { time, value } = type === EventType.Sleep ? getSleepEndPoint(stored) : stored
      return { time, value: Number(value) || 0, stored }
    })
    .filter(({ time, value }) => !!time && Number.isFinite(value))
    .map((point) => ({ ...point, time: getTimeOnDay(dayTime, point.time) }))
    .sort((a, b) => a.time - b.time)
}

function getSleepEndPoint({ type, time, value, s = 0, e = 0 }: EventValue) {
  if (type === SleepTimeType.Span) return { time: e, value: Math.floor((e - s) / MINUTE_MS) / 60 }
  const { hours, minutes } = splitSleepHours(Number(value))
  return { time, value: hours + minutes / 60 }
}
