import type { RecordMode } from '@/domain/members/RecordMode'
import type { NotifyEvent } from '@/domain/NotifyRecord'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { t } from '@/texts/AppI18n'

import { fitsRecordMode, isRangeEvent, type NotifyOffsetType } from '../catalogue/NotifyCatalog'
import type { Reminder } from '../catalogue/Reminder'
import { renderReminderContent } from '../catalogue/wording'
import { readPreDays, timesOf } from '../rules/notifySetting'
import { type CycleFacts, type DayRange, getEventDates, getIntervalRanges, shiftDay } from './anchors'
import { foldRepetitions } from './foldRepetitions'

export interface Expansion {
  memberKey: string
  memberName: string
  showMemberName: boolean
  recordMode: RecordMode
  facts: CycleFacts
  now: number
  /** Reminders that were due before this time are left out. `now` when not given. */
  since?: number
  /** The calendar takes repeating events; notifications are scheduled one by one. */
  fold: boolean
}

/** The day that a relation refers to, before the days of "before" and "after" are applied. */
interface Occurrence {
  occurrenceDate: number
  rangeStart?: number
  /** Stays in her calendar although its own time has passed. */
  isKept?: boolean
}

/** The dated occurrences of one member's rules: in the order of the rules, then of their times of day. */
export function expandReminders(reminders: readonly Reminder[], expansion: Expansion): NotifyEvent[] {
  return reminders
    .map((reminder) => ({
      ...reminder,
      eventType: reminder.eventType ?? 'menstruation',
      offsetType: reminder.offsetType ?? 'before',
    }))
    .filter((reminder) => reminder.on && fitsRecordMode(expansion.recordMode, reminder))
    .flatMap((reminder) => expandReminder(reminder, expansion))
}

function expandReminder(reminder: Reminder, expansion: Expansion): NotifyEvent[] {
  const { memberKey, memberName, showMemberName, now, since = now, fold } = expansion
  const days = readPreDays(reminder.offsetDays)
  const shift = reminder.offsetType === 'before' ? -days : reminder.offsetType === 'after' ? days : 0

  const firstDate = DateTimeUtil.getFormatDate(since)
  const dated = occurrencesOf(reminder, days, expansion)
    .map((occurrence) => ({
      ...occurrence,
      date: DateTimeUtil.getFormatDate(shiftDay(occurrence.occurrenceDate, shift)),
    }))
    .filter(({ date, isKept }) => isKept || date >= firstDate)
    .map((occurrence) => ({
      ...occurrence,
      text: renderReminderContent(reminder, { ...occurrence, memberName, showMemberName }),
    }))

  return timesOf(reminder)
    .filter(Boolean)
    .flatMap((time) => {
      const events = dated
        .map((occurrence) => ({
          ...occurrence,
          fireDate: DateTimeUtil.parseDateTimeStr(`${occurrence.date} ${time}`),
        }))
        .filter(({ fireDate, isKept }) => isKept || fireDate >= since)
        .map(({ fireDate, text }): NotifyEvent => ({
          alertTitle: t('notify.notifyTitle'),
          alertBody: text,
          fireDate,
          isSilent: false,
          userInfo: { id: `NOTIFY-${reminder.key}-${memberKey}-${fireDate}` },
          applicationIconBadgeNumber: 1,
        }))
      return fold ? foldRepetitions(events) : events
    })
}

function occurrencesOf(reminder: Reminder, days: number, { facts, now, since = now }: Expansion): Occurrence[] {
  const { eventType, offsetType, reminderDate } = reminder
  if (eventType === 'none') {
    return reminderDate ? [{ occurrenceDate: DateTimeUtil.parseDateStr(reminderDate), isKept: true }] : []
  }
  if (!isRangeEvent(eventType)) {
    return getEventDates(eventType, facts, now).map((day) => ({ occurrenceDate: day, isKept: day >= since }))
  }
  return getIntervalRanges(eventType, facts).flatMap((range) =>
    daysInRange(range, offsetType, days).map((day) => ({ occurrenceDate: day, rangeStart: range[0] })),
  )
}

function daysInRange([first, last]: DayRange, offsetType: NotifyOffsetType, days: number): number[] {
  switch (offsetType) {
    case 'nth':
      return [shiftDay(first, days - 1)].filter((day) => day <= last)
    case 'lastNth':
      return [shiftDay(last, 1 - days)].filter((day) => day >= first)
    case 'every': {
      const found: number[] = []
      for (let day = first; day <= last; day = shiftDay(day, Math.max(days, 1))) found.push(day)
      return found
    }
    case 'after':
      return [last]
    default:
      return [first]
  }
}
