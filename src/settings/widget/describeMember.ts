import { PhaseType } from '@/domain/cycle/phases'
import { type MemberRecordMode, RecordMode } from '@/domain/members/RecordMode'
import type { MemberRecord } from '@/domain/records'
import { LONGEST_PREGNANCY_DAYS } from '@/engine/cycle/phases/phaseDays'
import type { Services } from '@/framework/catalogue'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

import { cutAfter, getCycleTimeline, getHealthTimeline, getWidgetModeTimeline, type WidgetPeriod } from './timeline'

export interface WidgetMemberEntry {
  recordKey: string
  name: string
  /** The days around ovulation are not to be called fertile. Absent where she has never stored a choice. */
  isMinor?: boolean
  recordMode: MemberRecordMode
  period: WidgetPeriod[]
}

export function describeMember(app: Services, member: MemberRecord): WidgetMemberEntry {
  const { recordKey, setting } = member
  const { recordMode } = app.MemberService.getMemberSetting(recordKey)
  return {
    recordKey,
    name: app.MemberService.getMemberName(member, true),
    isMinor: setting.isMinor || setting.ovulationMinor,
    recordMode,
    period: readTimeline(app, recordKey, recordMode),
  }
}

function readTimeline({ PeriodService: periods, EventService: events }: Services, key: string, mode: MemberRecordMode) {
  switch (mode) {
    case RecordMode.Pregnancy:
      return readPregnancy(periods, key)
    case RecordMode.NoPeriod:
      return readNoPeriod(periods, key)
    case RecordMode.Health:
      return getHealthTimeline(events.getFirstEvent(key)?.eventDate, DateTimeUtil.getFormatDate())
    default:
      return getCycleTimeline(
        periods.getPeriodMarkedDates(0, key).days,
        periods.getPeriodMarkedDates(1, key).days,
        (date) => periods.getDaysToStart(DateTimeUtil.parseDateStr(date), key),
      )
  }
}

function readNoPeriod(periods: Services['PeriodService'], key: string) {
  const { cur } = periods.getPhaseContextByDate(key, PhaseType.NoPeriod, Date.now())
  const timeline = getWidgetModeTimeline(RecordMode.NoPeriod, cur?.startDate)
  return cur?.endDate ? cutAfter(cur.endDate, timeline) : timeline
}

/**
 * Ends on the day that she has recorded, or else on the day before the due date. Once that has come, it goes on for as
 * long as Home counts the weeks.
 */
function readPregnancy(periods: Services['PeriodService'], key: string) {
  const today = DateTimeUtil.getTodayTime()
  const info = periods.getPregnancyWeekInfoForDate(key, today)
  if (!info) return []
  const start = DateTimeUtil.addDays(today, -info.days)
  const isDue = info.dueDate !== null && info.dueDate <= today
  const end = isDue ? DateTimeUtil.addDays(start, LONGEST_PREGNANCY_DAYS) : info.dueDate
  const timeline = getWidgetModeTimeline(RecordMode.Pregnancy, start, end)
  const pregnancy = periods.getActivePhaseRecord(key, PhaseType.Pregnancy)
  return pregnancy?.endDate && pregnancy.extra.deliveryType ? cutAfter(pregnancy.endDate, timeline) : timeline
}
