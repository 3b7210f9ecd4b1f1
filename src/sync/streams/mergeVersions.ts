import type { MemberRecord } from '@/domain/records'
import { settleMember } from '@/engine/members/settingRules'
import { mergeRecords } from '@/engine/versions/mergeRecords'
import type { BaseRecord, SettingRecord } from '@/framework/catalogue'
import type { BaseService } from '@/framework/modules/BaseService'

import { isMember, isSetting } from './streamKeys'
import type { SyncRecord } from './syncRecords'

/** Lays what has been changed here since the `known` versions over the pulled one. All are of one record. */
export function mergeVersions(
  app: BaseService,
  known: readonly BaseRecord[],
  mine: BaseRecord,
  pulled: SyncRecord,
): BaseRecord {
  if (isMember(pulled)) {
    return mergeRecords(known as readonly MemberRecord[], mine as MemberRecord, pulled.record, settleMember)
  }
  if (isSetting(pulled)) {
    const settings = app.getService('SettingService')
    return mergeRecords(known as readonly SettingRecord[], mine as SettingRecord, pulled.record, (merged) =>
      settings.settle(merged),
    )
  }
  return mergeRecords(known, mine, pulled.record)
}
