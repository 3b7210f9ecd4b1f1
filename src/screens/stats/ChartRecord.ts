import type { EventType } from '@/domain/events/EventType'

/** One plotted value. Which of the optional fields it has follows from the statistic. */
export interface ChartValue {
  /** A value without a time counts for the axis, but is not drawn. */
  time?: number
  value: number
  /** The bleeding days of a cycle. */
  value2?: number
  valueStr?: string
  /** The clock hours of falling asleep and of waking: 23.5 is 23:30. */
  ss?: number[]
  ee?: number[]
  systolic?: number
  diastolic?: number
  noProtect?: boolean
  /** An ovulation may be both recorded and predicted. */
  isRecord?: boolean
  isPredict?: boolean
  /** Where a whole group is shown, the type that the value came from. */
  eventType?: EventType
}

/** One column of a chart: a day, a cycle or a stretch of a phase. */
export interface ChartRecord {
  /** Absent for a day. */
  recordType?: 'period' | 'phaseSpan'
  /** The start of the day; of the first day, for a cycle. */
  dateTime: number
  dateStr: string
  yearStr: string
  values: ChartValue[]

  /** The cycle that runs today. */
  isCurrent?: boolean
  /**
   * By how many days the period came early; negative when it came late. `null` after a phase, when no date was
   * expected.
   */
  preDays?: number | null
  hidePeriodOnTime?: boolean

  /** The column's place among those of its phase. */
  spanIndex?: number
  spanLabel?: string
  chartBgColor?: string
}
