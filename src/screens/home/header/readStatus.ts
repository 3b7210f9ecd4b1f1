/*
 * Chooses the status label and its tone from the current member's record mode. Health has a fixed
 * label, pregnancy and no-period count from their phase, and the remaining modes report on the
 * cycle. Only in that last case does the tab matter.
 */
import type { HomeTabKey } from '@/domain/home/homeTabs'
import { RecordMode } from '@/domain/members/RecordMode'
import type { Services } from '@/framework/catalogue'
import { t } from '@/texts/AppI18n'

import type { StatusTone } from './StatusPicture'

/** Where the current member stands today, in a few words. */
export function readStatus(app: Services, tabKey: HomeTabKey): { label: string; tone: StatusTone } {
  const periods = app.PeriodService
  switch (app.MemberService.getMemberSetting().recordMode) {
    case RecordMode.Health:
      return { label: t('home.healthRecord'), tone: 'green' }
    case RecordMode.Pregnancy: {
      const info = periods.getPregnancyWeekInfo()
      // Week 0 counts as begun. Without info, or with a negative week, the general pregnancy label
      // is shown.
      const hasBegun = info && info.week >= 0
      const label = hasBegun
        ? t('home.pregnancyWeek', { week: info.week, day: info.dayOfWeek })
        : t('home.pregnancyRecord')
      return { label, tone: 'pink' }
    }
    case RecordMode.NoPeriod: {
      // A count of zero or less gives the mode's title instead of a day.
      const days = periods.getNoPeriodDaysForDate()
      const label =
        days > 0 ? t('home.noPeriodDay', { day: periods.formatNoPeriodDay(days) }) : t('home.noPeriodModeTitle')
      return { label, tone: 'blue' }
    }
    default: {
      // Tabs other than the calendar and the circle show their own name, and the cycle is not
      // read.
      if (tabKey !== 'calendar' && tabKey !== 'circle') return { label: t(`types.tab_${tabKey}`), tone: 'green' }
      const { msg, isStart, preDays } = periods.getTodayStatusInfo(Date.now())
      // Pink marks a period that is overdue, or one that starts today on another day than
      // predicted. Days left before an expected period, a positive `preDays` without a start, stay
      // green.
      const isOffSchedule = preDays < 0 || (isStart && preDays !== 0)
      return { label: msg || t('home.periodRecord'), tone: isOffSchedule ? 'pink' : 'green' }
    }
  }
}
