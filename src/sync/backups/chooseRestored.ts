import type { MemberRecord } from '@/domain/records'
import { listUneditedMe } from '@/engine/members/ownMember'
import type { BaseRecord } from '@/framework/catalogue'
import type { BaseService } from '@/framework/modules/BaseService'
import { isSoundRecord } from '@/framework/modules/fields'

import { mergeVersions } from '../streams/mergeVersions'
import { findLocals, mayArrive } from '../streams/streamContent'
import { getRecordStreamKey, isMember, isOwnStream, isSetting } from '../streams/streamKeys'
import { findField, getSyncRecordKey, nameOf, type SyncRecord } from '../streams/syncRecords'

/** The records of a backup that the phone lacks, or has in an earlier version. */
export function chooseRestored(app: BaseService, items: readonly SyncRecord[]): SyncRecord[] {
  const sound = items.flatMap((item) => readRestored(app, item) ?? [])
  const locals = findLocals(app, sound)
  return sound.flatMap((item): SyncRecord | [] => {
    const local = locals.get(getSyncRecordKey(nameOf(item)))
    if (!local) return withOwnEdits(app, item)
    if (local.updateTime >= item.record.updateTime) return []
    // A backup cannot change who shares a member now.
    return isMember(item) ? { ...item, record: withSharersOf(local as MemberRecord, item.record) } : item
  })
}

function readRestored(app: BaseService, item: SyncRecord): SyncRecord | undefined {
  const field = findField(app.getModuleManager().modules, item)
  // A record of an old backup may have no time. It gets the earliest one.
  const record = field?.dao.complete({ ...item.record, updateTime: item.record.updateTime || 1 })
  if (!field?.needSync || !isSoundRecord(field, record)) return undefined
  const sound = { ...item, record }
  // An old pattern would lock her out.
  const isLock = isSetting(sound) && sound.record.fieldKey === 'passLock'
  // What friends share with her comes from them, for as long as they share it.
  const userId = app.getUserId()
  const isHers = isOwnStream(getRecordStreamKey(sound, userId), userId)
  return !isLock && isHers && mayArrive(app, undefined, sound, userId) ? sound : undefined
}

/** A restored "me" with another key takes the place of hers. What she has changed about herself is merged into it. */
function withOwnEdits(app: BaseService, item: SyncRecord): SyncRecord {
  const me = app.getService('MemberService').getMe()
  if (!me.id || !isMember(item) || item.record.extra.initKey !== 'me') return item
  const own = { ...me, recordKey: item.record.recordKey }
  const record: BaseRecord = mergeVersions(app, listUneditedMe(own, item.record), own, item)
  return { ...item, record }
}

const withSharersOf = ({ members }: MemberRecord, restored: MemberRecord): MemberRecord => ({ ...restored, members })
