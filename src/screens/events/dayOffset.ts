import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { Translate } from '@/framework/i18n/table'
import type { TextKey } from '@/texts/AppI18n'

export type DayOffset = -1 | 0 | 1

/** The words for a day before the record's day, for that day itself, and for a day after it. */
export type DayWords = Record<DayOffset, TextKey>

export const DayWords = {
  list: { [-1]: 'status.sleepYesterday', 0: 'comps.today', 1: 'status.sleepTomorrow' },
  sleep: { [-1]: 'event.prevDay', 0: 'event.currentDay', 1: 'event.nextDay' },
  intimacy: { [-1]: 'status.theYesterday', 0: 'status.theDay', 1: 'status.theNextDay' },
} as const satisfies Record<string, DayWords>

/** On which side of the day of `base` a time lies, however far. */
export function getDayOffset(base: number, time: number): DayOffset {
  if (DateTimeUtil.isSameDay(base, time)) return 0
  return time < base ? -1 : 1
}

/** The clock time of `clock` on the day of `base`, or on the day before or after it. */
export function atDayOffset(base: number, offset: DayOffset, clock: number | Date): number {
  return DateTimeUtil.mergeTime(DateTimeUtil.addDays(DateTimeUtil.getNoonTime(base), offset), clock)
}

export function getDatePrefix(t: Translate<TextKey>, words: DayWords, base: number, time: number): string {
  return t(words[getDayOffset(base, time)])
}

export const formatClock = (time: number): string => DateTimeUtil.getFormatTime(time, true, true, false)
