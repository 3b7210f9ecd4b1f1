import { PREGNANCY_DAYS, type PregnancyStartInfo, PregnancyStartSource } from '@/domain/cycle/phases'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

const { addDaysStr, parseDateStr } = DateTimeUtil

/** Each way of giving the start keeps a date of its own, "YYYY-MM-DD". */
export type StartDates = Record<PregnancyStartSource, string>

/** All three agree at first. `given` is the date of `source`; without it the pregnancy starts today. */
export function getFirstDates(source: PregnancyStartSource, given: string | undefined, today: string): StartDates {
  const start = given ? getStartDate(source, given) : today
  return { explicit: start, dueDate: addDaysStr(start, PREGNANCY_DAYS), lmp: start }
}

export function getStartDate(source: PregnancyStartSource, date: string): string {
  return source === PregnancyStartSource.DueDate ? addDaysStr(date, -PREGNANCY_DAYS) : date
}

export function toStartInfo(source: PregnancyStartSource, date: string): PregnancyStartInfo {
  const start = getStartDate(source, date)
  const info = { startDate: parseDateStr(start), startSource: source }
  if (source === PregnancyStartSource.Explicit) return info
  const dueDate = parseDateStr(addDaysStr(start, PREGNANCY_DAYS))
  return source === PregnancyStartSource.Lmp ? { ...info, dueDate, lmpDate: info.startDate } : { ...info, dueDate }
}
