/*
 * Builds the spoken text for one calendar day from the same presentation that draws it.
 * `describeDay` picks at most one kind, from `SIGNS` or `KINDS`, then lists date, today, kind,
 * ovulation, pregnancy week, marker, records and selection in that fixed order. Parts that do not
 * apply come out falsy and are filtered away before joining, so no stray commas are spoken.
 */
import type { DayType } from '@/domain/cycle/DayType'
import type { PhaseDayMarker } from '@/domain/cycle/phases'
import { getMonthI18nName } from '@/framework/dates/dateNames'
import type { t as translate, TextKey } from '@/texts/AppI18n'

import type { DayPresentation } from './DayPresentation'

const KINDS: Partial<Record<string, TextKey>> = {
  period: 'types.theme_period',
  predictPeriod: 'types.theme_predict_period',
  // The name that suits a member of any age.
  ovulation: 'types.theme_ovulation_minor',
  follicular: 'types.theme_follicular',
  luteal: 'types.theme_luteal',
  early: 'types.theme_pregnancy_early',
  middle: 'types.theme_pregnancy_mid',
  late: 'types.theme_pregnancy_late',
  active: 'types.theme_noPeriod',
} satisfies Partial<Record<DayType | PhaseDayMarker['stage'], TextKey>>

/**
 * Looked up instead of `KINDS` when the day shows an icon.
 */
const SIGNS: Partial<Record<string, TextKey>> = {
  '@pregnant-start': 'types.theme_pregnancy_start',
  '@pregnant-stop': 'types.theme_pregnancy_stop',
  '@period-stop': 'types.theme_noPeriod_start',
  '@period-start': 'types.theme_noPeriod_resume',
}

/** What a screen reader says in place of the colours and signs: "10 March, Period, day 2, has records". */
export function describeDay(time: number, look: DayPresentation, isToday: boolean, t: typeof translate): string {
  const date = new Date(time)
  // An icon takes precedence over the colour. With an icon key that `SIGNS` lacks, the kind stays
  // undefined and is left out; the semantic key is not tried.
  const kind = look.primary.iconKey ? SIGNS[look.primary.iconKey] : KINDS[look.compact.semanticKey ?? '']
  // A probability replaces the day number, so at most one of the two is spoken.
  const { dayText, probabilityText } = look.marker
  return [
    t('a11y.dayOfMonth', { day: date.getDate(), month: getMonthI18nName(date.getMonth(), t) }),
    isToday && t('date.today'),
    kind && t(kind),
    look.ovulation.recorded && t('types.theme_record_ovulation'),
    look.ovulation.predict && t('types.theme_predict_ovulation'),
    look.pregnancyWeek && t('a11y.weekNumber', { week: look.pregnancyWeek.text }),
    probabilityText ?? (dayText && t('a11y.dayNumber', { day: dayText })),
    look.eventIndicator.visible && t('a11y.hasRecords'),
    look.state.selected && t('a11y.selected'),
  ]
    .filter(Boolean)
    .join(', ')
}
