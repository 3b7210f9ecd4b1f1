/*
 * Turns the records of a day into uniform rows for the time line. Logged values, the boundaries of
 * the day's period and the boundaries of pregnancy and no-period phases are listed separately,
 * then merged and sorted by time. Each row keeps the record it came from, so that deleting or
 * retiming it can act on the source. Stored times may carry another date, so their clock is moved
 * onto the day asked for before sorting.
 */
import { PhaseType } from '@/domain/cycle/phases'
import { getEventInfo, getEventValueIcon } from '@/domain/events/eventCatalogue'
import { EventType } from '@/domain/events/EventType'
import { getLoggedValueName } from '@/domain/events/eventValueNames'
import type { EventValue, PeriodRecord, PhaseRecord } from '@/domain/records'
import { isUnended } from '@/engine/cycle/phases/phaseDays'
import type { Services } from '@/framework/catalogue'
import { DateTimeUtil, MINUTE_MS } from '@/framework/dates/DateTimeUtil'
import type { Translate } from '@/framework/i18n/table'
import type { Picture } from '@/resources/pictures/Picture'
import type { TextKey } from '@/texts/AppI18n'

import { type Boundary, boundaryLooks, type SpanKind } from '../day-commands/boundaryLooks'

/**
 * The kind tells which record a row carries. A period or phase gives one row per boundary, so the
 * boundary is needed to know which end of the record is meant.
 */
type Subject =
  | { kind: 'value'; eventType: EventType; value: EventValue }
  | { kind: 'period'; boundary: Boundary; period: PeriodRecord }
  | { kind: 'phase'; boundary: Boundary; phase: PhaseRecord }

/** One row of a day's time line. */
export type DetailEntry = Subject & {
  eventTime: number
  valueName: string
  /** Empty for a type that this version does not know. */
  eventName: string
  icon: Picture | undefined
}

type T = Translate<TextKey>

/** Everything recorded for the current member on the day, earliest first. Types she has switched off are listed too. */
export function getDetailEntries(app: Services, t: T, day: number, today: number): DetailEntry[] {
  const { PeriodService: periods } = app
  const period = periods.getPeriodByDate(day)
  // These are fetched without regard to the day; listPhaseBoundaries drops those that neither
  // start nor end on it.
  const phases = [PhaseType.Pregnancy, PhaseType.NoPeriod].flatMap((type) => periods.getPhaseRecords(undefined, type))
  // Rows with equal times keep this order, as the sort is stable: values, then period, then
  // phases.
  return [
    ...listValues(app, t, day),
    ...(period ? listPeriodBoundaries(t, period, day, today) : []),
    ...phases.flatMap((phase) => listPhaseBoundaries(t, phase, day)),
  ].sort((a, b) => a.eventTime - b.eventTime)
}

function listValues({ EventService: events }: Services, t: T, day: number): DetailEntry[] {
  // An event with several values gives a row for each, and one without a values list gives none.
  return events.getEventsByDate(day, undefined, false, true).flatMap(({ eventType, detail: { values = [] } }) => {
    // Missing for an unknown type, whose rows are still listed, with an empty name and perhaps no
    // icon.
    const info = getEventInfo(eventType)
    return values.map((value) => ({
      kind: 'value',
      eventType,
      value,
      // A value that she tapped onto an earlier day has the date of the tap.
      eventTime: DateTimeUtil.mergeTime(day, value.time),
      valueName:
        eventType === EventType.Diary
          ? `${String(value.value ?? '').length}${t('home.charUnit')}`
          : getLoggedValueName(t, eventType, value, events.getEventUnitKey(eventType)),
      eventName: info ? t(info.nameKey) : '',
      icon: getEventValueIcon(eventType, value.value) ?? info?.icon,
    }))
  })
}

function listPeriodBoundaries(t: T, period: PeriodRecord, day: number, today: number): DetailEntry[] {
  // The records hold their dates in this same format, so boundaries are matched by plain
  // comparison.
  const date = DateTimeUtil.getFormatDate(day)
  const entries: DetailEntry[] = []
  const add = (boundary: Boundary, eventTime: number) =>
    entries.push({ kind: 'period', period, eventTime, ...describe(t, 'period', boundary) })

  // Only the clock of a stored time counts: the boundary may have moved to this day since it was written.
  const startTime = DateTimeUtil.mergeTime(day, period.extra.beginTime || period.createTime)
  // A missing or zero end time falls back to when the record was last updated, whereas the start
  // falls back to its creation.
  const endTime = DateTimeUtil.mergeTime(day, period.extra.endTime || period.updateTime)
  // Needed again for the end: when both fall on this day, the end may not come first. With a start
  // at 14:00 and a stored end clock of 09:00, the end is listed at 14:01. If the start was on
  // another day, 09:00 stands.
  const startsHere = period.beginDate === date
  if (startsHere) add('start', startTime)
  // An end that lies ahead is only an estimate.
  if (period.endDate === date && DateTimeUtil.getTodayTime(day) <= today) {
    add('end', startsHere && endTime < startTime ? startTime + MINUTE_MS : endTime)
  }
  return entries
}

/**
 * Both boundaries are tested on their own, so a phase that starts and ends on the same day gives
 * two rows. An unended phase has null as its end date, which matches no day.
 */
function listPhaseBoundaries(t: T, phase: PhaseRecord, day: number): DetailEntry[] {
  const boundaries = [
    { boundary: 'start', date: phase.startDate, time: phase.extra.beginTime },
    { boundary: 'end', date: isUnended(phase) ? null : phase.endDate, time: phase.extra.endTime },
  ] as const
  return boundaries
    .filter(({ date }) => date === DateTimeUtil.getFormatDate(day))
    .map(({ boundary, time }) => ({
      kind: 'phase',
      phase,
      eventTime: DateTimeUtil.mergeTime(day, time || phase.createTime),
      ...describe(t, phase.phaseType, boundary),
    }))
}

/**
 * For a boundary, valueName says which end it is and eventName names the span, so code that needs
 * a title for the row takes valueName.
 */
function describe(t: T, span: SpanKind, boundary: Boundary) {
  const { nameKey, icon } = boundaryLooks[span][boundary]
  return { boundary, icon, valueName: t(nameKey), eventName: t(boundaryLooks[span].nameKey) }
}
