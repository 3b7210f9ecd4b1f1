/*
 * Shows the record's date and the value's clock time as two rows and lets her change either
 * through a dialog. Both rows read the draft and write back to it, so the section keeps no copy of
 * its own. Changing the date brings day and time onto one date.
 */
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useRead, useToday } from '@/framework/store/hooks'
import { useSelectDateDlg, useSelectTimeDlg } from '@/framework/ui/dialogs/DialogHooks'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { formatClock } from '../dayOffset'
import { Section } from './sections'
import type { ValueDraft } from './useValueDraft'

const DAY_SUFFIXES: Partial<Record<number, TextKey>> = {
  [-1]: 'event.yesterdaySuffix',
  0: 'event.todaySuffix',
  1: 'event.tomorrowSuffix',
}

/** The date is the record's, not that of the value's time: a value tapped onto a past day carries the time of the tap. */
export function DateTimeSection({ draft }: { draft: ValueDraft }) {
  const { t } = useTrans()
  const [dateDialog, askDate] = useSelectDateDlg()
  const [timeDialog, askTime] = useSelectTimeDlg()
  const { day, vv } = draft
  const clock = formatClock(vv.time)
  // Without a day difference, NaN finds no suffix and does not equal 0, so neither row gets one.
  const daysFromToday = DateTimeUtil.getCalendarDayDiff(useToday(), day) ?? NaN
  // The clocks are compared as shown, and only for a record of today: the same clock time on
  // another day is not now.
  const isNow = useRead(() => daysFromToday === 0 && clock === formatClock(Date.now()))

  // The Chinese brackets bring their own space.
  const withSuffix = (text: string, suffix?: TextKey) => (suffix ? text + t(suffix).replace(/^\(/, ' (') : text)

  // Keeps the clock time and takes the new date: 21:40 with the 8th chosen gives 21:40 on the 8th,
  // which serves as both the value's time and the record's day.
  function onSelectDate(chosen: Date) {
    const time = DateTimeUtil.mergeTime(chosen, vv.time)
    draft.edit({ time }, time)
  }

  const rows = [
    {
      title: t('notify.dateLabel'),
      icon: getBaseIcon('lineal-color', 'calendar'),
      info: withSuffix(DateTimeUtil.getFormatDate(day), DAY_SUFFIXES[daysFromToday]),
      infoLines: 2,
      action: () => askDate(t('dlg.selectDate'), day, onSelectDate),
    },
    {
      title: t('notify.timeLabel'),
      icon: getBaseIcon('lineal-color', 'time-4'),
      info: withSuffix(clock, isNow ? 'event.nowSuffix' : undefined),
      infoLines: 2,
      action: () => askTime(t('dlg.selectTime'), vv.time, (chosen) => draft.edit({ time: chosen.getTime() })),
    },
  ]
  return (
    <>
      <Section title={t('event.dateTimeGroup')} rows={rows} />
      {dateDialog}
      {timeDialog}
    </>
  )
}
