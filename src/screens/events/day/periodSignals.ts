import { EventType } from '@/domain/events/EventType'
import type { DayEventRecord } from '@/domain/records'
import type { PeriodService } from '@/engine/cycle/PeriodService'
import { valuesOf } from '@/engine/events/eventValues'

/** Not while the last period may still run on: a sixth day of bleeding is no new period. */
export function mayBeFirstDay(periods: PeriodService, day: number, memberKey: string): boolean {
  return periods.canStart(undefined, day, memberKey) && !periods.canStop(undefined, day, memberKey)
}

export const SIGNAL_TYPES = [EventType.Flow, EventType.FlowColor, EventType.Pain]

/** How much of what is logged on a day speaks for a period. */
export function getPeriodEventCount(records: readonly DayEventRecord[]): number {
  return records.reduce((sum, record) => sum + countSignals(record), 0)
}

function countSignals(record: DayEventRecord): number {
  const values = valuesOf(record)
  switch (record.eventType) {
    case EventType.Flow:
      return Math.min(1, values.length)
    case EventType.FlowColor:
    case EventType.Pain:
      return values.filter(({ value }) => value !== 0).length
    default:
      return 0
  }
}
