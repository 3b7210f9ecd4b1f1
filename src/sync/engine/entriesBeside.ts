/**
 * On one phone, a period or phase that begins ends another that is under way. Two phones may each begin one before they
 * hear of the other. Then the phone that hears first ends one of them, as if both had been entered there.
 */
import { PhaseType } from '@/domain/cycle/phases'
import type { CycleEntry } from '@/engine/cycle/displacement'
import type { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'

import { isMember, isPeriod, isPhase } from '../streams/streamKeys'
import type { SyncRecord } from '../streams/syncRecords'

type Entry = SyncRecord & { record: CycleEntry }

const isEntry = (item: SyncRecord): item is Entry => isPeriod(item) || isPhase(item)

/** The local periods and phases that share days with ones of another kind that have arrived. */
export function listEntriesBeside(app: BaseService, arrived: readonly SyncRecord[]): Entry[] {
  const periods = app.getService('PeriodService')
  return arrived.filter(isEntry).flatMap(({ module, record }) =>
    periods.listEntriesBeside(record).map((entry) => ({
      module,
      recordType: 'phaseType' in entry ? 'phase' : 'period',
      record: entry,
    })),
  )
}

/** The phases that go on here, of members who have arrived. */
export function listRunningPhases(app: BaseService, arrived: readonly SyncRecord[]): Entry[] {
  const periods = app.getService('PeriodService')
  return arrived.filter(isMember).flatMap(({ module, record: { recordKey } }) =>
    Object.values(PhaseType)
      .flatMap((type) => periods.getActivePhaseRecord(recordKey, type) ?? [])
      .map((record) => ({ module, recordType: 'phase', record })),
  )
}

/** Call this when the new records of a page have been stored. `isNew` tells whether a local one has yet to be sent. */
export function putRoomBetweenEntries(
  app: BaseService,
  change: Change,
  arrived: readonly SyncRecord[],
  isNew: (item: SyncRecord) => boolean,
): void {
  for (const item of arrived.filter(isEntry)) {
    for (const own of listEntriesBeside(app, [item]).filter(isNew)) {
      app.getService('PeriodService').putRoomBetween(change, own.record, item.record)
    }
  }
}

/** Call this when a page has been stored. */
export function putRoomOfDeletedEntries(app: BaseService, change: Change, pulled: readonly SyncRecord[]): void {
  const memberKeys = new Set(pulled.filter(isEntry).map(({ record }) => record.memberKey))
  for (const key of memberKeys) app.getService('PeriodService').putRoomOfDeleted(change, key)
}
