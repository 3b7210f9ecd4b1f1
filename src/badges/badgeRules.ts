import type { PraiseState } from '@/domain/settings'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

const QUIET_DAYS_AFTER_RATING = 23
const DAYS_BETWEEN_REQUESTS = 8

/** Calendar days, so that a change of the clocks shifts no dot. What never happened (0) is endlessly long ago. */
function daysSince(time: number, now: number): number {
  return (time > 0 ? DateTimeUtil.getCalendarDayDiff(time, now) : null) ?? Infinity
}

/** From the second day until she answers; after a no, on days 9, 17, 25, … for a day each. */
export function isPraiseDue(state: PraiseState, version: string, now: number): boolean {
  if (daysSince(state.okTime, now) < QUIET_DAYS_AFTER_RATING || state.okVersion === version) return false
  if (daysSince(state.initTime, now) < 1) return false
  if (!state.cancelTime) return true
  const days = daysSince(state.cancelTime, now)
  return days > DAYS_BETWEEN_REQUESTS && days % DAYS_BETWEEN_REQUESTS === 1
}

/** The one application that carries today's dot, unless she has opened any of them within `quietDays`. */
export function findDottedApp(
  apps: readonly { appKey: string; clickTime: number }[],
  quietDays: number,
  now: number,
): string | undefined {
  if (apps.some(({ clickTime }) => daysSince(clickTime, now) < quietDays)) return undefined
  return apps[new Date(now).getDate() % apps.length]?.appKey
}
