import { DayType } from '@/domain/cycle/DayType'
import { PhaseType } from '@/domain/cycle/phases'
import { EventType, MinorAvoidEventTypes } from '@/domain/events/EventType'
import type { MemberRecord, PeriodRecord } from '@/domain/records'
import { DftStatFilter, EventChartType, type StatFilter, StatTopType, ValueChartType } from '@/domain/StatFilter'
import { dayOf, dayOfDate, daysOf, type DaySpan, startOf } from '@/engine/cycle/days'
import { selectAround } from '@/engine/cycle/marks/monthMarks'
import { BaseService } from '@/framework/modules/BaseService'

import { type CycleStats, getCycleStats } from './cycles/cycleStats'
import {
  type EventColumns,
  getEventColumns,
  getShownTypes,
  getStatWindow,
  getYearSpan,
  selectOvulationPeriods,
} from './events/eventStats'
import { getPeriodRows, type PeriodRow, widenToRows } from './events/periodRows'

declare module '@/framework/catalogue' {
  interface Services {
    StatService: StatService
  }
}

export type StatItem = StatFilter['eventType']

export interface EventStats extends EventColumns {
  /** Empty unless the heat map shows cycles. */
  periods: PeriodRow[]
}

export interface YearMarkedDay {
  dayType: DayType
  time: number
}

/**
 * Works out every figure of the Stats tab. Each operation gathers records for the functions beside it, and stores
 * nothing.
 */
export class StatService extends BaseService {
  constructor() {
    super('StatService')
  }

  /**
   * The water chart opens on the current month. The month is reset in memory; it is stored with the filter's next
   * change.
   */
  override onDataLoaded(): void {
    const filter = this.getSetting('statFilter')
    if (!filter.monthTime) return
    const { store, module } = this.requireContext()
    const row = this.getService('SettingService').getSettingRecord(this.getUserId(), module.name, 'statFilter')
    const records = row ? [{ ...row, value: { ...filter, monthTime: 0 } }] : []
    const replacedIds = records.map(({ id }) => id)
    store.dispatch({ type: 'SaveRecords', module: module.name, fieldKey: 'settings', records, replacedIds })
  }

  /**
   * The filter with all its fields. Earlier versions stored fewer, and drew measurements as bars, so those stay bars.
   */
  getStatFilter(): StatFilter {
    const stored: Partial<StatFilter> = this.getSetting('statFilter')
    return { ...DftStatFilter, valueChartType: ValueChartType.Bar, ...stored }
  }

  /** The current member, or the first readable one when she may no longer be read. */
  getMember(): MemberRecord | undefined {
    const members = this.getService('MemberService')
    const current = members.getCurMember()
    return members.isMemberAuthed(current) ? current : members.getReadableMembers()[0]
  }

  getMemberKey(): string | undefined {
    return this.getMember()?.recordKey
  }

  isPeriodStatisticsAvailable(member = this.getMember()): boolean {
    return !this.getService('MemberService').isMemberHealthMode(member?.recordKey)
  }

  getEffectiveTopType(filter = this.getStatFilter()): StatTopType {
    return this.isPeriodStatisticsAvailable() ? filter.topType : StatTopType.Events
  }

  /** The item that is shown. The filter stays when she changes the member, so its item may not suit the new one. */
  getEventType(): StatItem {
    const chosen = this.getStatFilter().eventType
    const suits =
      chosen === 'period'
        ? this.isPeriodStatisticsAvailable()
        : !(MinorAvoidEventTypes.includes(chosen) && this.getService('MemberService').isMinor(this.getMemberKey()))
    return (suits && chosen) || (this.getService('EventService').getSortedEventTypes()[0] ?? EventType.Weight)
  }

  getAvgStatDays(): CycleStats {
    const periods = this.getService('PeriodService')
    const member = this.getMemberKey()
    return getCycleStats({
      ...this.getCycleLengths(),
      maxDurationDays: periods.getMaxDurationDays(member),
      periods: periods.getPeriods(member),
      phases: Object.values(PhaseType).flatMap((type) => periods.getPhaseRecords(member, type)),
      now: Date.now(),
    })
  }

  getEventsStat(): EventStats {
    const eventType = this.getEventType()
    if (eventType === 'period') return { records: [], avgValue: 0, periods: [] }

    const events = this.getService('EventService')
    const filter = this.getStatFilter()
    const now = Date.now()
    const covered = getStatWindow(eventType, filter, now)
    const byCycle = filter.eventChartType === EventChartType.Period
    const periods = byCycle ? getPeriodRows(this.getBegunPeriods(), this.getCycleLengths(), covered, dayOf(now)) : []
    const window = eventType === EventType.DrinkWater ? covered : widenToRows(covered, periods)
    const columns = getEventColumns({
      eventType,
      filter,
      window,
      now,
      unitKey: events.getEventUnitKey(eventType),
      events: events.getLoggedEvents(getShownTypes(eventType), this.getMemberKey()),
      predictedOvulations: eventType === EventType.Ovulation ? this.getPredictedOvulations(window) : [],
    })
    return { ...columns, periods }
  }

  /**
   * By the start of the day. It reaches a cycle beyond both ends of the year, because the first and last weeks depend
   * on those days.
   */
  getYearMarkedDates(): Map<number, YearMarkedDay> {
    const periods = this.getService('PeriodService')
    const member = this.getMemberKey()
    const year = getYearSpan(this.getStatFilter().calendarYear, Date.now())
    const margin = periods.getMaxPeriodDays(member)
    const range = { start: year.start - margin, end: year.end + margin }

    const times = daysOf(range).map(startOf)
    const dayTypes = periods.getDayTypes(times, selectAround(periods.getPeriods(member), range), member)
    const days = times.map((time, index) => ({ time, dayType: dayTypes[index] ?? DayType.Normal }))
    return new Map(days.filter(({ dayType }) => dayType !== DayType.Normal).map((day) => [day.time, day]))
  }

  private getCycleLengths() {
    const periods = this.getService('PeriodService')
    const member = this.getMemberKey()
    return { periodDays: periods.getPeriodDays(member), maxPeriodDays: periods.getMaxPeriodDays(member) }
  }

  /** The recorded periods, and the predicted one when it is due today. */
  private getBegunPeriods(): PeriodRecord[] {
    const periods = this.getService('PeriodService')
    const member = this.getMemberKey()
    const due = periods
      .getPredictPeriods(1, member)
      .filter(({ beginDate }) => dayOfDate(beginDate) === dayOf(Date.now()))
    return [...periods.getPeriods(member), ...due]
  }

  private getPredictedOvulations(window: DaySpan): number[] {
    return this.getService('PeriodService')
      .getOvulateDays(selectOvulationPeriods(this.getBegunPeriods(), window), this.getMemberKey())
      .filter(({ isPredict }) => isPredict)
      .map(({ time }) => time)
  }
}
