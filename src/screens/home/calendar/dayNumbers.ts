import { DayType } from '@/domain/cycle/DayType'
import { CalendarMarker } from '@/domain/members/markers'

type Counting = typeof CalendarMarker.DurationDay | typeof CalendarMarker.PostDay

/**
 * The numbers of consecutive days: from the first day of the last period, or from the day after it. 0 is no number,
 * which is what days get before the first period and beyond the longest cycle.
 */
export function numberDays(dayTypes: readonly DayType[], counting: Counting, longestCycle: number): number[] {
  let count: number | undefined
  let wasPeriod = false
  return dayTypes.map((dayType) => {
    const isPeriod = dayType === DayType.Period || dayType === DayType.Predict
    if (isPeriod && counting === CalendarMarker.PostDay) count = 0
    else if (isPeriod && !wasPeriod) count = 1
    else if (count !== undefined) count++
    wasPeriod = isPeriod
    return count === undefined || count > longestCycle ? 0 : count
  })
}
