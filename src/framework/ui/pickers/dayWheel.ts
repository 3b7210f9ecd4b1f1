import { DateTimeUtil } from '../../dates/DateTimeUtil'
import { type PickerOption, range } from '../wheel/PickerOption'

const DAYS_AROUND = 365
const PAST_DAYS = 300

/** The days to choose from, counted from today: only past days, or a year each way and more if `date` lies beyond. */
export function dayOffsets(date: Date, today: Date, pastOnly: boolean): [first: number, last: number] {
  if (pastOnly) return [-PAST_DAYS, 0]
  const offset = dayOffset(date, today)
  return [Math.min(-DAYS_AROUND, offset), Math.max(DAYS_AROUND, offset)]
}

const dayOffset = (date: Date, today: Date) => DateTimeUtil.getCalendarDayDiff(today, date) ?? 0

/** `date` without its seconds, on the nearest day that is on offer. */
export function limitDateTime(date: Date, today: Date, pastOnly: boolean): Date {
  const [first, last] = dayOffsets(date, today, pastOnly)
  const offset = dayOffset(date, today)
  const limited = new Date(DateTimeUtil.addDays(date, Math.max(first, Math.min(last, offset)) - offset))
  limited.setSeconds(0, 0)
  return limited
}

/** One option for each calendar day; its value is the start of that day. */
export function dayOptions(today: Date, [first, last]: [number, number]): PickerOption<number>[] {
  return range(first, last).map((offset) => {
    const value = DateTimeUtil.getTodayTime(DateTimeUtil.addDays(today, offset))
    return { value, label: DateTimeUtil.getFormatDate(value) }
  })
}
