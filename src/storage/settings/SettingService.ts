import type { SettingKey, SettingRecord, SettingValues } from '@/framework/catalogue'
import { DefaultUserId, GlobalUserId, LangType, RecordStatus } from '@/framework/constants'
import { getDeviceLanguage, i18n } from '@/framework/i18n/I18nCore'
import { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'
import {
  getInitialValue,
  type KeyMap,
  readSetting,
  type RecordDraft,
  type SettingFieldInfo,
} from '@/framework/modules/fields'
import { isNumber, isObject } from '@/framework/util/shapes'
import type { KeyValueStore } from '@/platform/key-value/types'
import type { SqlConnection } from '@/platform/sqlite/types'

import type { BaseDao } from '../database/BaseDao'
import { isDamage } from '../database/damage'

declare module '@/framework/catalogue' {
  interface Services {
    SettingService: SettingService
  }
}

/** The one writer of settings. Other services and screens reach it through `saveSetting` and `updateSetting`. */
export class SettingService extends BaseService {
  constructor(
    private readonly dao: BaseDao<SettingRecord>,
    private readonly keyValueStore: KeyValueStore,
  ) {
    super('SettingService')
  }

  override onFirstScreen(): Promise<void> {
    return this.setLanguage(this.getSetting('language'))
  }

  putSetting<K extends SettingKey>(change: Change, key: K, value: SettingValues[K]): void {
    const { module, field } = this.getDeclaration(key)
    const userId = field.isGlobal ? GlobalUserId : change.userId
    const stored = this.getSettingRecord(userId, module, key)
    if (holdsValue(stored, value)) return
    // Saved by its key: the table may have a row that the store does not know of.
    change.saveAll('settings', [withValue(stored ?? newSetting(userId, change.userId, module, key), value)])
  }

  /**
   * Writes any user's setting straight to the table, within a running transaction. The store sees it at the next load.
   */
  async writeSettingRow<K extends SettingKey>(
    connection: SqlConnection,
    userId: number,
    key: K,
    value: SettingValues[K],
  ): Promise<void> {
    const { module } = this.getDeclaration(key)
    const dao = this.dao.within(connection)
    const stored = await dao.getRecord(userId, getSettingRecordKey(module, key))
    if (holdsValue(stored, value)) return
    await dao.saveRecord(userId, withValue(stored ?? newSetting(userId, userId, module, key), value))
  }

  getSettingRecord(userId: number, module: string, key: SettingKey): SettingRecord | undefined {
    const recordKey = getSettingRecordKey(module, key)
    // A row marked deleted still holds its place in the unique index, so it is the one to write to.
    return this.getRecords('settings', true).find((row) => row.recordKey === recordKey && row.userId === userId)
  }

  /** Null without a row. Within a running transaction, pass its connection. */
  async fetchSettingValue<K extends SettingKey>(
    userId: number,
    key: K,
    connection?: SqlConnection,
  ): Promise<SettingValues[K] | null> {
    const { module, field } = this.getDeclaration(key)
    const dao = connection ? this.dao.within(connection) : this.dao
    const record = await dao.getRecord(userId, getSettingRecordKey(module, key))
    // The catalogue fixes the type of each key.
    return record && (readSetting(field, record.value) as SettingValues[K])
  }

  /** Damaged settings only look like those of a new installation. */
  isNewInstallation(): boolean {
    const { store } = this.requireContext()
    if (this.hasLoadFailed('settings') || store.countLeftOut() > 0) return false
    const answers = this.getSettingRecord(GlobalUserId, this.getDeclaration('initSetting').module, 'initSetting')
    // The setup is saved when it is finished. So a row that can no longer be read tells of a finished one.
    return !answers || (isObject(answers.value) && !answers.value.finished)
  }

  /** The user whose data the application loads. */
  async fetchUserId(): Promise<number> {
    const { module } = this.getDeclaration('userId')
    try {
      const record = await this.dao.getRecord(GlobalUserId, getSettingRecordKey(module, 'userId'))
      if (isNumber(record?.value)) return record.value
      if (!record && !(await this.dao.hasEmptiedRows())) return DefaultUserId
    } catch (error) {
      if (!isDamage(error)) throw error
    }
    // Her records may be whole, and only the user who is signed in has a token.
    return this.getService('LoginService').getTokenHolder() ?? DefaultUserId
  }

  isGlobalSetting(module: string, key: string): boolean {
    return this.findDeclaration(module, key)?.isGlobal ?? false
  }

  isSettingNeedSync(module: string, key: string): boolean {
    return this.findDeclaration(module, key)?.needSync ?? false
  }

  /** The record as it was before anybody changed the setting. */
  withDefault(record: SettingRecord): SettingRecord {
    const field = this.findDeclaration(record.module, record.fieldKey)
    // A sound value has the type of its field.
    const former = field?.isSound?.(record.value) && field.getFormerDefault?.(record.value as never)
    return { ...record, value: former || (field ? getInitialValue(field) : null), updateTime: 0 }
  }

  /** Call this after merging a setting with another phone's version, `theirs`. It makes the parts of the value agree. */
  settle(merged: SettingRecord, theirs: SettingRecord): SettingRecord {
    const field = this.findDeclaration(merged.module, merged.fieldKey)
    if (!field?.settle || ![merged, theirs].every(({ value }) => field.isSound?.(value))) return merged
    // A sound value has the type of its field.
    return { ...merged, value: field.settle(merged.value as never, theirs.value as never) }
  }

  /** After members have got other keys. */
  rekey(record: SettingRecord, keys: KeyMap): SettingRecord {
    const field = this.findDeclaration(record.module, record.fieldKey)
    if (!field?.rekey || !field.isSound?.(record.value)) return record
    return { ...record, value: field.rekey(record.value as never, keys) }
  }

  /** The texts switch at once, so that the first screen is drawn in her language; a choice that cannot be saved is undone. */
  async setLanguage(choice: LangType): Promise<void> {
    const user = this.bindUser()
    const resolved = !choice || choice === LangType.System ? getDeviceLanguage() : choice
    const previous = i18n.language
    const isNew = !!choice && choice !== this.getSetting('language')
    if (resolved !== previous) await i18n.changeLanguage(resolved)
    try {
      await user.command((change) => {
        if (isNew) change.saveSetting('language', choice)
        if (resolved !== this.getSetting('runningLang')) change.saveSetting('runningLang', resolved)
      })
    } catch (error) {
      // If the user has changed meanwhile, the new user's language stays.
      if (isNew && user.isCurrent()) await i18n.changeLanguage(previous)
      throw error
    }
    if (choice && this.keyValueStore.get('language') !== choice) this.keyValueStore.set('language', choice)
  }

  findDeclaration(module: string, key: string): SettingFieldInfo | undefined {
    const { modules } = this.getModuleManager()
    return modules.find(({ name }) => name === module)?.settingFields.find((field) => field.key === key)
  }

  private getDeclaration(key: SettingKey): { module: string; field: SettingFieldInfo } {
    for (const { name } of this.getModuleManager().modules) {
      const field = this.findDeclaration(name, key)
      if (field) return { module: name, field }
    }
    throw new Error(`the setting "${key}" is not declared`)
  }
}

export function getSettingRecordKey(module: string, key: string): string {
  return `${module}_${key}`
}

function newSetting(userId: number, ownerId: number, module: string, fieldKey: string): RecordDraft<SettingRecord> {
  const recordKey = getSettingRecordKey(module, fieldKey)
  return { userId, recordKey, ownerId, status: RecordStatus.Normal, module, fieldKey, value: null }
}

function withValue(record: RecordDraft<SettingRecord>, value: unknown): RecordDraft<SettingRecord> {
  return { ...record, value, status: RecordStatus.Normal, updateTime: Date.now() }
}

/** Only plain values are compared; an object, a list or null is always written. */
function holdsValue(record: SettingRecord | null | undefined, value: unknown): boolean {
  return typeof value !== 'object' && record != null && record.value === value
}
