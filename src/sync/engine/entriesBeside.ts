/**
 * On one phone, a period or phase that begins ends another that is under way. Two phones may each begin one before they
 * hear of the other. Then the phone that hears first ends one of them, as if both had been entered there.
 */
import type { CycleEntry } from '@/engine/cycle/displacement'
import type { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'

import { isPeriod, isPhase } from '../streams/streamKeys'
import type { SyncRecord } from '../streams/syncRecords'

type Entry = SyncRecord & { record: CycleEntry }

const isEntry = (item: SyncRecord): item is Entry => isPeriod(item) || isPhase(item)

/** The local periods and phases that share days with pulled ones of another kind. */
export function listEntriesBeside(app: BaseService, pulled: readonly SyncRecord[]): Entry[] {
  const periods = app.getService('PeriodService')
  return pulled.filter(isEntry).flatMap(({ module, record }) =>
    periods.listEntriesBeside(record).map((entry) => ({
      module,
      recordType: 'phaseType' in entry ? 'phase' : 'period',
      record: entry,
    })),
  )
}

/** Call this when the pulled records have been stored. `isUnsent` tells whether a local record waits in the queue. */
export function putRoomBetweenEntries(
  app: BaseService,
  change: Change,
  pulled: readonly SyncRecord[],
  isUnsent: (item: SyncRecord) => boolean,
): void {
  for (const item of pulled.filter(isEntry)) {
    for (const own of listEntriesBeside(app, [item]).filter(isUnsent)) {
      app.getService('PeriodService').putRoomBetween(change, own.record, item.record)
    }
  }
}
