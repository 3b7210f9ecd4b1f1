/**
 * A pregnancy is entered with its mode, and wins or loses with it. Where the mode stays, a no-period phase that another
 * phone has begun meanwhile ends before the pregnancy, as if it had been there first.
 */
import { PhaseType } from '@/domain/cycle/phases'
import { RecordMode } from '@/domain/members/RecordMode'
import type { PhaseRecord } from '@/domain/records'
import type { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'

import type { SyncRecord } from '../streams/syncRecords'

const isNoPeriod = (item: SyncRecord): item is SyncRecord & { record: PhaseRecord } =>
  (item.record as Partial<PhaseRecord>).phaseType === PhaseType.NoPeriod

function findPregnancy(app: BaseService, { record }: SyncRecord & { record: PhaseRecord }): PhaseRecord | null {
  const { recordMode } = app.getService('MemberService').getMemberSetting(record.memberKey)
  if (recordMode !== RecordMode.Pregnancy) return null
  return app.getService('PeriodService').getActivePhaseRecord(record.memberKey, PhaseType.Pregnancy)
}

/** The current pregnancies of the members whose no-period phases are among the pulled records. */
export function listPregnanciesBeside(app: BaseService, pulled: readonly SyncRecord[]): SyncRecord[] {
  return pulled.filter(isNoPeriod).flatMap((item) => {
    const record = findPregnancy(app, item)
    return record ? { ...item, record } : []
  })
}

/** Call this when the pulled records have been stored. `isUnsent` tells whether a pregnancy waits in the queue. */
export function putRoomForPregnancies(
  app: BaseService,
  change: Change,
  pulled: readonly SyncRecord[],
  isUnsent: (pregnancy: SyncRecord) => boolean,
): void {
  for (const item of pulled.filter(isNoPeriod)) {
    const pregnancy = findPregnancy(app, item)
    const phase = app.getRecordByKey('phases', item.record.recordKey)
    if (phase && pregnancy && isUnsent({ ...item, record: pregnancy })) {
      app.getService('PeriodService').putRoomForPregnancy(change, pregnancy, phase)
    }
  }
}
