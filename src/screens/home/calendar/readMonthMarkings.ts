import { DayType } from '@/domain/cycle/DayType'
import { CalendarMarker, FertilityMarker, PeriodMarker } from '@/domain/members/markers'
import type { MemberSetting } from '@/domain/members/MemberSetting'
import { RecordMode } from '@/domain/members/RecordMode'
import { getRecordModeTheme } from '@/domain/theme/recordModeTheme'
import { dateOf, dayOf, dayOfDate, type DaySpan, daysOf, startOf } from '@/engine/cycle/days'
import type { Services } from '@/framework/catalogue'

import type { DayMarking, DayMarkings } from '../day/DayMarking'
import { readPhaseMarkings, seenInMode } from '../day/modeMarkings'
import { numberDays } from './dayNumbers'

type Periods = Services['PeriodService']

/** The days that a month's page can show, counted from its first: six weeks, in either week order. */
const SHOWN = { before: 6, after: 41 }

/**
 * The current member's markings for the page of a month. They do not say which day is selected, so a tap on a day does
 * not ask the engine again.
 */
export function readMonthMarkings({ PeriodService: periods, MemberService: members }: Services, month: number) {
  const setting = members.getMemberSetting()
  const { recordMode } = setting
  const selectionTheme = getRecordModeTheme(periods.getSetting('theme'), recordMode).selected
  const span = { start: dayOf(month) - SHOWN.before, end: dayOf(month) + SHOWN.after }
  const marks: DayMarkings = periods.getMonthMarkedDates(month)
  const phases = readPhaseMarkings(periods, setting, startOf(span.start), startOf(span.end))
  const readMarkers = recordMode === RecordMode.Period ? gatherMarkers(periods, setting, marks, span) : undefined

  const markings: DayMarkings = {}
  for (const date of daysOf(span).map(dateOf)) {
    markings[date] = {
      ...seenInMode(marks[date] ?? {}, recordMode),
      ...phases[date],
      ...readMarkers?.(date),
      selectionTheme,
    }
  }
  return markings
}

/** Whether she has any small text beside the days switched on. */
export function readHasMarkers(app: Services): boolean {
  const { calendarMarker, periodMarker, fertilityMarker } = app.MemberService.getMemberSetting()
  return [calendarMarker, periodMarker, fertilityMarker].some((marker) => marker !== CalendarMarker.None)
}

/** The small texts beside the days of a cycle that she has switched on. */
function gatherMarkers(periods: Periods, setting: MemberSetting, marks: DayMarkings, span: DaySpan) {
  const [from, to] = [startOf(span.start), startOf(span.end + 1)]
  const starts = setting.periodMarker === PeriodMarker.Probability ? periods.getPeriodProbabilityMarkers(from, to) : {}
  const fertile =
    setting.fertilityMarker === FertilityMarker.Probability ? periods.getFertilityDayMarkers(from, to) : {}
  const numbers = readDayNumbers(periods, setting.calendarMarker, marks, span)
  return (date: string): DayMarking => ({
    dayMarker: numbers.get(date),
    periodMarker: starts[date],
    fertilityMarker: fertile[date],
    ovulationType: setting.ovulationType,
  })
}

function readDayNumbers(periods: Periods, counting: CalendarMarker, marks: DayMarkings, span: DaySpan) {
  if (counting !== CalendarMarker.DurationDay && counting !== CalendarMarker.PostDay) return new Map<string, number>()

  // The count comes from the period before the page, which may lie further back than the month's marks reach.
  const { pre, cur } = periods.getContextPeriodsByDate(startOf(span.start), undefined, true)
  const longestCycle = periods.getMaxPeriodDays()
  const earlier = cur ?? (pre && dayOfDate(pre.endDate) + longestCycle >= span.start ? pre : null)
  const dates = daysOf({ start: earlier ? dayOfDate(earlier.beginDate) : span.start, end: span.end }).map(dateOf)
  const typeOf = (date: string) =>
    earlier && date <= earlier.endDate ? DayType.Period : (marks[date]?.dayType ?? DayType.Normal)
  const numbers = numberDays(dates.map(typeOf), counting, longestCycle)
  return new Map(dates.map((date, index) => [date, numbers[index] ?? 0]))
}
