/*
 * Holds the choices of the statistics screen and the filter that remembers which of them are
 * taken. Most choices come as a constant object, a type of the same name derived from its values,
 * and a list that pairs each value with a text key. `StatFilter` has one field for each kind of
 * choice, and `DftStatFilter` gives the starting values. The lists carry keys, not translated
 * texts, so building them once at load fixes no language.
 */
import { getBannerIcon } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import type { TextKey } from '@/texts/AppI18n'

import { EventType } from './events/EventType'

export interface StatOption<Key> {
  key: Key
  nameKey: TextKey
}

export const StatTopType = { Events: 'events', Calendar: 'calendar' } as const
export type StatTopType = (typeof StatTopType)[keyof typeof StatTopType]

/**
 * The element type rejects an unknown key but not an absent one, so a value added to `StatTopType`
 * must be added here by hand. The same goes for the lists below.
 */
export const StatTopTypes: readonly (StatOption<StatTopType> & { icon: Picture; iconSelected: Picture })[] = [
  {
    key: StatTopType.Events,
    nameKey: 'types.stat_events',
    icon: getBannerIcon('status-gray'),
    iconSelected: getBannerIcon('status-dark'),
  },
  {
    key: StatTopType.Calendar,
    nameKey: 'types.stat_calendar',
    icon: getBannerIcon('year-calendar-gray'),
    iconSelected: getBannerIcon('year-calendar-dark'),
  },
]

export const ValueChartType = { Bar: 'bar', Line: 'line' } as const
export type ValueChartType = (typeof ValueChartType)[keyof typeof ValueChartType]

export const ValueChartTypes: readonly StatOption<ValueChartType>[] = [
  { key: ValueChartType.Bar, nameKey: 'types.chart_bar' },
  { key: ValueChartType.Line, nameKey: 'types.chart_line' },
]

export const SleepChartType = { Duration: 'duration', Span: 'span' } as const
export type SleepChartType = (typeof SleepChartType)[keyof typeof SleepChartType]

export const SleepChartTypes: readonly StatOption<SleepChartType>[] = [
  { key: SleepChartType.Duration, nameKey: 'types.chart_duration' },
  { key: SleepChartType.Span, nameKey: 'types.chart_span' },
]

export const EventChartType = { Month: 'month', Period: 'period' } as const
export type EventChartType = (typeof EventChartType)[keyof typeof EventChartType]

export const EventChartTypes: readonly StatOption<EventChartType>[] = [
  { key: EventChartType.Month, nameKey: 'types.chart_month' },
  { key: EventChartType.Period, nameKey: 'types.chart_period' },
]

/**
 * A bare union without a constant object, so the two words are written out wherever they are used;
 * the compiler still rejects a misspelt one.
 */
export type PeriodChartType = 'wide' | 'narrow'

export const PeriodChartTypes: readonly StatOption<PeriodChartType>[] = [
  { key: 'wide', nameKey: 'types.chart_wide' },
  { key: 'narrow', nameKey: 'types.chart_narrow' },
]

/** What the statistics screen shows. A year or month of 0 is the current one. */
export interface StatFilter {
  topType: StatTopType
  /**
   * Separate from `eventYear`, so the two tabs can stand at different years.
   */
  calendarYear: number
  /** "period" for the cycle statistics. */
  eventType: EventType | 'period'
  eventYear: number
  valueChartType: ValueChartType
  sleepChartType: SleepChartType
  eventChartType: EventChartType
  periodChartType: PeriodChartType
  /** The month of the water chart. */
  monthTime: number
}

/**
 * One shared object, protected only by its type: copy it to change a field. A default need not be
 * the first option of its list, as the value chart starts with the line although the bar is listed
 * first.
 */
export const DftStatFilter: Readonly<StatFilter> = {
  topType: StatTopType.Events,
  calendarYear: 0,
  eventType: 'period',
  eventYear: 0,
  valueChartType: ValueChartType.Line,
  sleepChartType: SleepChartType.Duration,
  eventChartType: EventChartType.Month,
  periodChartType: 'wide',
  monthTime: 0,
}
