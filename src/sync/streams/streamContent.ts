/** Which records of the store go out on a stream, and which pulled ones may come in. */
import type { BaseRecord } from '@/framework/catalogue'
import type { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'
import { getSettingRecordKey } from '@/storage/settings/SettingService'

import { getPrivateStreamKey, getRecordStreamKeys, isDeleted, isMember, isSetting, mayArriveOn } from './streamKeys'
import { getSyncRecordKey, type SyncRecord } from './syncRecords'

/** False for records of the anonymous user, and for settings that are not declared for sync. */
export function mayLeave(app: BaseService, item: SyncRecord): boolean {
  return item.record.userId > 0 && item.record.ownerId > 0 && isDeclaredForSync(app, item)
}

/** Without `streamKey`, only the record itself is checked. */
export function mayArrive(app: BaseService, streamKey: string | undefined, item: SyncRecord, userId: number): boolean {
  if (!isDeclaredForSync(app, item)) return false
  return !streamKey || (mayArriveOn(streamKey, item, userId) && !seizesMe(app, streamKey, item, userId))
}

/** Friends write to a member's stream. So only the private stream may say who is "me", and that she is deleted. */
function seizesMe(app: BaseService, streamKey: string, item: SyncRecord, userId: number): boolean {
  if (!isMember(item) || item.record.ownerId !== userId || streamKey === getPrivateStreamKey(userId)) return false
  const members = app.getService('MemberService')
  const local = members.getMember(item.record.recordKey)
  const isMe = item.record.extra.initKey === 'me'
  return !!local && (isMe !== members.isMe(local) || (isMe && isDeleted(item.record)))
}

function isDeclaredForSync(app: BaseService, item: SyncRecord): boolean {
  if (!isSetting(item)) return true
  const { module, fieldKey, recordKey } = item.record
  // With the key of another setting, it would replace that one.
  return (
    recordKey === getSettingRecordKey(module, fieldKey) &&
    app.getService('SettingService').isSettingNeedSync(module, fieldKey)
  )
}

/** Every local record of the stream, with the deleted ones. */
export function collectStream(app: BaseService, streamKey: string): SyncRecord[] {
  const { modules, store } = app.getModuleManager()
  const userId = app.getUserId()
  const members = app.getService('MemberService').getMembers()
  const items: SyncRecord[] = []
  for (const { name: module, recordFields } of modules) {
    for (const { key, recordType } of recordFields.filter(({ needSync }) => needSync)) {
      // A list that could not be read looks empty. The stream would count as sent without its records.
      if (store.isUnreadable(key)) throw new Error(`${key} not loaded`)
      for (const record of store.getRecords(module, key)) {
        const item = { module, recordType, record }
        if (getRecordStreamKeys(item, userId, members).includes(streamKey) && mayLeave(app, item)) items.push(item)
      }
    }
  }
  return items
}

/** The stored versions of the records, by `getSyncRecordKey`. */
export function findLocals(app: BaseService, pulled: readonly SyncRecord[]): Map<string, BaseRecord> {
  const { modules, store } = app.getModuleManager()
  const locals = new Map<string, BaseRecord>()
  for (const { name: module, recordFields } of modules) {
    for (const { key, recordType } of recordFields) {
      const ofList = pulled.filter((item) => item.module === module && item.recordType === recordType)
      const wanted = new Set(ofList.map(({ record }) => record.recordKey))
      if (!wanted.size) continue
      for (const record of store.findRecords(module, key, wanted)) {
        locals.set(getSyncRecordKey({ module, recordType, recordKey: record.recordKey }), record)
      }
    }
  }
  return locals
}

/** The settings that name a member, as they were before she changed any. */
export function listDefaultsNaming(app: BaseService, memberKey: string): SyncRecord[] {
  const naming = app.getRecords('settings').filter(({ value }) => JSON.stringify(value)?.includes(memberKey))
  return naming.map((row) => ({
    module: row.module,
    recordType: 'setting',
    record: app.getService('SettingService').withDefault(row),
  }))
}

/** Stores the records in place of the local ones with their keys. Answers how many. */
export function putRecords(app: BaseService, change: Change, items: readonly SyncRecord[], needSync = false): number {
  if (!items.length) return 0
  const language = app.getSetting('language')
  let count = 0
  for (const module of app.getModuleManager().modules) {
    const own = items.filter((item) => item.module === module.name)
    if (own.length) count += module.mergeSyncRecords(change, own, needSync)
  }

  const members = app.getService('MemberService')
  const current = members.getCurMember()
  if (current && (isDeleted(current) || !members.isMemberAuthed(current))) {
    change.saveSetting('curMemberKey', members.getNextMemberKey())
  }
  if (app.getSetting('language') !== language) {
    change.afterCommit(() => app.getService('SettingService').setLanguage(app.getSetting('language')))
  }
  return count
}
