import { EventType } from '@/domain/events/EventType'
import type { MemberSetting } from '@/domain/members/MemberSetting'
import type { DayEventRecord, PeriodRecord, PhaseRecord } from '@/domain/records'

import type { Day, DaySpan } from './days'
import type { ForecastCache } from './prediction/ForecastCache'

/** One member's records at one moment: all that the calculations know of the store and the clock. */
export interface CycleHistory {
  memberKey: string
  userId: number
  now: number
  today: Day
  setting: MemberSetting
  /** In the order of their first days. */
  periods: readonly PeriodRecord[]
  /** Of both types, the oldest record first. */
  phases: readonly PhaseRecord[]
  /** What two phones have entered is one of the above. By the key of each such record: all of them, the oldest first. */
  twins: ReadonlyMap<string, readonly (PeriodRecord | PhaseRecord)[]>
  /** The days with a logged ovulation, ascending, even when she has switched that event type off. */
  loggedOvulations: readonly Day[]
  /** A cache: answers come faster with it, and are the same without it. */
  forecasts: ForecastCache
}

/** Looks up the member's events that hold a value, without the types she has switched off. */
export type EventLookup = (span: DaySpan) => readonly DayEventRecord[]

/** A switched-off ovulation still steers the prediction, but is not drawn. */
export function getShownOvulations({ setting, loggedOvulations }: CycleHistory): readonly Day[] {
  return setting.closedEvents.includes(EventType.Ovulation) ? [] : loggedOvulations
}
