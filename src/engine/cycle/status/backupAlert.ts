/** When to remind a user without sync that her records exist on this phone alone. */
import type { BackupAlertTimes } from '@/domain/account/syncState'
import type { PeriodRecord } from '@/domain/records'
import { t } from '@/texts/AppI18n'

import { dateOf, dayOf } from '../days'

export interface BackupAlert {
  needAlert: boolean
  /** The first half of the sentence shown. */
  alertMsg: string
  /** For the caller to save once it has shown the alert. */
  alertTimes: BackupAlertTimes
}

export interface OwnRecords {
  periods: readonly PeriodRecord[]
  eventCount: number
  eventDates: ReadonlySet<string>
}

const FIRST_EVENT_MILESTONE = 2
const EVENT_MILESTONE_STEP = 6
const KEPT_MILESTONES = 10
const MAX_ALERTS_A_DAY = 3

function findNewMilestone({ periods, eventDates }: OwnRecords, announced: BackupAlertTimes, now: number) {
  const eventDayCount = eventDates.size
  const periodKey = `periodCount${periods.length}` as const
  // The period she entered during today's setup is not worth an interruption.
  const isWorthKeeping = periods.length > 1 || periods.some((period) => dayOf(period.createTime) !== dayOf(now))
  if (isWorthKeeping && !announced[periodKey]) {
    return { key: periodKey, msg: t('home.recordPeriodCount', { count: periods.length }) }
  }
  const eventKey = `eventDay${eventDayCount}` as const
  if (eventDayCount % EVENT_MILESTONE_STEP === FIRST_EVENT_MILESTONE && !announced[eventKey]) {
    return { key: eventKey, msg: t('home.eventRecordDays', { count: eventDayCount }) }
  }
  return undefined
}

function forgetOldMilestones(times: BackupAlertTimes, { periods, eventDates }: OwnRecords): void {
  if (periods.length > 20) {
    for (let count = 1; count <= periods.length - KEPT_MILESTONES; count++) delete times[`periodCount${count}`]
  }
  const steps = Math.floor((eventDates.size - FIRST_EVENT_MILESTONE) / EVENT_MILESTONE_STEP)
  for (let step = 1; step <= steps - KEPT_MILESTONES; step++) {
    delete times[`eventDay${FIRST_EVENT_MILESTONE + step * EVENT_MILESTONE_STEP}`]
  }
}

export function noBackupAlert(alertTimes: BackupAlertTimes = {}): BackupAlert {
  return { needAlert: false, alertMsg: '', alertTimes }
}

export function getBackupAlert(recorded: OwnRecords, announced: BackupAlertTimes, now: number): BackupAlert {
  const milestone = findNewMilestone(recorded, announced, now)
  if (!milestone) return noBackupAlert({ ...announced })

  const today = dateOf(dayOf(now))
  const countToday = announced['daily-cons-date'] === today ? (announced['daily-cons-count'] ?? 0) + 1 : 1
  const alertTimes = { ...announced, [milestone.key]: now, 'daily-cons-date': today, 'daily-cons-count': countToday }
  forgetOldMilestones(alertTimes, recorded)
  return { needAlert: countToday <= MAX_ALERTS_A_DAY, alertMsg: milestone.msg, alertTimes }
}
