import type { NotifyEvent } from '@/domain/NotifyRecord'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

/**
 * Joins occurrences with one text and an even spacing into repeating events, so that her calendar gets a few entries
 * and not hundreds. All must be of one reminder and one time of day.
 */
export function foldRepetitions(events: readonly NotifyEvent[]): NotifyEvent[] {
  const byText = new Map<string, NotifyEvent[]>()
  for (const event of events) byText.set(event.alertBody, [...(byText.get(event.alertBody) ?? []), event])
  return [...byText.values()].flatMap(foldRuns).sort((a, b) => a.fireDate - b.fireDate)
}

function foldRuns(events: readonly NotifyEvent[]): NotifyEvent[] {
  const runs: NotifyEvent[] = []
  for (const event of events) {
    const run = runs.at(-1)
    const gap = DateTimeUtil.getCalendarDayDiff(run?.finishTime ?? run?.fireDate, event.fireDate) ?? 0
    // On the day the clocks change, the hour she has chosen may be skipped.
    const isAtSameHour = DateTimeUtil.getFormatTime(run?.fireDate) === DateTimeUtil.getFormatTime(event.fireDate)
    if (run && isAtSameHour && gap >= 1 && gap === (run.interval ?? gap)) {
      runs[runs.length - 1] = { ...run, repeatInterval: 'day', interval: gap, finishTime: event.fireDate }
    } else {
      runs.push(event)
    }
  }
  return runs
}
