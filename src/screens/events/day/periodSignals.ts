import { EventType } from '@/domain/events/EventType'
import type { DayEventRecord } from '@/domain/records'
import { valuesOf } from '@/engine/events/eventValues'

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
