import { getDefaultMemberSetting, type StoredMemberSetting } from '@/domain/members/MemberSetting'
import { mergeValues } from '@/engine/versions/mergeValues'
import type { BaseRecord } from '@/framework/catalogue'
import { MainModuleName, RecordStatus } from '@/framework/constants'
import { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'
import { Refusal } from '@/framework/util/Refusal'
import { isObject, isText, toObject } from '@/framework/util/shapes'
import { Utils } from '@/framework/util/Utils'
import type { OldSettings } from '@/storage/previousTables'
import { getSettingRecordKey } from '@/storage/settings/SettingService'
import { t } from '@/texts/AppI18n'

import { convertEvents, convertPeriods } from '../previous-version/oldRecords'
import { convertSettings, udpateMemberSetting } from '../previous-version/oldSettings'
import { type BackupInfo, readBackupInfos } from './backupInfos'

declare module '@/framework/catalogue' {
  interface Services {
    BackupService: BackupService
  }
}

/** How many records of a backup she now has on the phone. */
export type Restored = Record<'periods' | 'events', number>

const FIRST_VERSION_WITH_RECORDS = '3.0.0'

/** The backups that earlier versions have left on the server. This version makes none: it has sync. */
export class BackupService extends BaseService {
  constructor() {
    super('BackupService')
  }

  /** Answers 0 when the server cannot be asked. */
  async getBackupCount(): Promise<number> {
    const server = this.getService('ServerService')
    return (await server.getBackupCount().catch(() => 0)) || 0
  }

  async getBackupInfos(): Promise<BackupInfo[]> {
    return readBackupInfos(await this.getService('ServerService').getBackupInfos())
  }

  /**
   * Adds what the backup holds and the phone lacks: all of it, or nothing. A backup that adds nothing is a failure.
   * What she has changed or deleted since stays as it is.
   */
  async recoverFromServer(backupId: number): Promise<Restored> {
    const user = this.bindUser()
    const { records, isOld } = unpack(await this.getService('ServerService').getBackupData(backupId))
    return user.command((change) => {
      const restored =
        isOld && isObject(records) ? this.putOldBackup(change, records) : this.putRecords(change, records)
      this.getService('MemberService').putDefaultMember(change)
      return restored
    })
  }

  private putRecords(change: Change, entries: unknown): Restored {
    if (!Array.isArray(entries)) throw new Error('get response error')
    const items = entries.filter(isObject).flatMap(({ module, recordType, record }) =>
      // The restore checks the shape of each record.
      isText(module) && isText(recordType) && isObject(record)
        ? { module, recordType, record: record as unknown as BaseRecord }
        : [],
    )
    const count = this.getService('SyncService').putRestored(change, items)
    const keys = new Set(items.map(({ record }) => record.recordKey))
    const countHeld = (list: keyof Restored) =>
      this.getRecords(list).filter(({ recordKey }) => keys.has(recordKey)).length
    const restored = { periods: countHeld('periods'), events: countHeld('events') }
    if (!count && !restored.periods && !restored.events) throw new Refusal(t('backup.nothingRestored'))
    return restored
  }

  private putOldBackup(change: Change, { settings, periods, events }: Record<string, unknown>): Restored {
    const members = this.getService('MemberService')
    const me = members.putMe(change)
    const old = toObject(settings)
    const setting = udpateMemberSetting(old, me.setting)
    const heir = { userId: change.userId, memberKey: me.recordKey, setting }
    const as = (recordType: string) => (record: object) => ({ module: MainModuleName, recordType, record })
    const rowsOf = (rows: unknown) => (Array.isArray(rows) ? rows : [])
    const restored = this.putRecords(change, [
      ...convertPeriods(rowsOf(periods), heir).map(as('period')),
      ...convertEvents(rowsOf(events), heir, this.getRecords('events')).map(as('event')),
      ...this.toSettingRecords(change.userId, old).map(as('setting')),
    ])
    members.putMemberEdit(change, me.recordKey, (stored) => {
      const restored = udpateMemberSetting(old, stored.setting)
      // She has chosen every value that is no longer the default.
      const setting = mergeValues([getDefaultMemberSetting()], restored, stored.setting) as StoredMemberSetting
      return { ...stored, setting }
    })
    return restored
  }

  /** The merge takes only those that are declared for sync. */
  private toSettingRecords(userId: number, old: OldSettings): object[] {
    const current = { homeTabFilter: this.getSetting('homeTabFilter'), theme: this.getSetting('theme') }
    return Object.entries(convertSettings(old, current)).map(([fieldKey, value]) => ({
      userId,
      ownerId: userId,
      recordKey: getSettingRecordKey(MainModuleName, fieldKey),
      status: RecordStatus.Normal,
      module: MainModuleName,
      fieldKey,
      value,
    }))
  }
}

/** A backup that does not say its version holds nothing. */
function unpack(backup: unknown): { records: unknown; isOld?: boolean } {
  if (!isObject(backup) || !isText(backup.appVer) || !isText(backup.records) || !backup.appVer || !backup.records)
    return { records: [] }
  const isOld = Utils.compareVersion(backup.appVer, FIRST_VERSION_WITH_RECORDS) < 0
  try {
    return { records: JSON.parse(backup.records), isOld }
  } catch {
    // The parser's message quotes the text, which is hers.
    throw new Error('get response error')
  }
}
