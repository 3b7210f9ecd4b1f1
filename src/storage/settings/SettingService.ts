import type { SettingKey, SettingRecord, SettingValues } from '@/framework/catalogue'
import { DefaultUserId, GlobalUserId, LangType, MainModuleName, RecordStatus } from '@/framework/constants'
import { getDeviceLanguage, i18n } from '@/framework/i18n/I18nCore'
import { BaseService } from '@/framework/modules/BaseService'
import type { RecordDraft, SettingFieldInfo } from '@/framework/modules/fields'
import { KeyedQueue } from '@/framework/util/KeyedQueue'
import type { KeyValueStore } from '@/platform/key-value/types'

import type { BaseDao } from '../database/BaseDao'

declare module '@/framework/catalogue' {
  interface Services {
    SettingService: SettingService
  }
}

/** The one writer of settings. Other services and screens reach it through `saveSetting` and `updateSetting`. */
export class SettingService extends BaseService {
  private readonly queue = new KeyedQueue()

  constructor(
    private readonly dao: BaseDao<SettingRecord>,
    private readonly keyValueStore: KeyValueStore,
  ) {
    super('SettingService')
  }

  override onDataLoaded(): Promise<void> {
    return this.setLanguage(this.getSetting('language'))
  }

  /** Saves of one setting run one after another, each seeing what the one before it stored. */
  changeSetting<K extends SettingKey>(
    module: string,
    key: K,
    change: (current: SettingValues[K]) => SettingValues[K],
  ): Promise<SettingValues[K]> {
    const ownerId = this.getUserId()
    const userId = this.isGlobalSetting(module, key) ? GlobalUserId : ownerId
    return this.inTurn(userId, module, key, async () => {
      // The catalogue fixes the type of each key.
      const value = change(this.requireContext().store.getSetting(module, key) as SettingValues[K])
      const stored = this.getSettingRecord(userId, module, key)
      if (!holdsValue(stored, value)) {
        await this.saveRecord('settings', withValue(stored ?? newSetting(userId, ownerId, module, key), value))
      }
      return value
    })
  }

  /** Writes any user's setting past the store, which learns of it at the next load. */
  writeSettingRow<K extends SettingKey>(
    userId: number,
    module: string,
    key: K,
    value: SettingValues[K],
  ): Promise<void> {
    return this.inTurn(userId, module, key, async () => {
      const stored = await this.fetchSettingRecord(userId, module, key)
      if (holdsValue(stored, value)) return
      await this.dao.saveRecord(userId, withValue(stored ?? newSetting(userId, userId, module, key), value))
    })
  }

  getSettingRecord(userId: number, module: string, key: SettingKey): SettingRecord | undefined {
    const recordKey = getSettingRecordKey(module, key)
    // A row marked deleted still holds its place in the unique index, so it is the one to write to.
    return this.getRecords('settings', true).find((row) => row.recordKey === recordKey && row.userId === userId)
  }

  fetchSettingRecord(userId: number, module: string, key: SettingKey): Promise<SettingRecord | null> {
    return this.dao.getRecord(userId, getSettingRecordKey(module, key))
  }

  async fetchSettingValue<K extends SettingKey>(
    userId: number,
    module: string,
    key: K,
  ): Promise<SettingValues[K] | null> {
    const record = await this.fetchSettingRecord(userId, module, key)
    // The catalogue fixes the type of each key.
    return (record?.value ?? null) as SettingValues[K] | null
  }

  /** The user whose data the application loads. */
  async fetchUserId(): Promise<number> {
    return (await this.fetchSettingValue(GlobalUserId, MainModuleName, 'userId')) || DefaultUserId
  }

  isGlobalSetting(module: string, key: string): boolean {
    return this.findDeclaration(module, key)?.isGlobal ?? false
  }

  isSettingNeedSync(module: string, key: string): boolean {
    return this.findDeclaration(module, key)?.needSync ?? false
  }

  /** The texts switch at once, so that the first screen is drawn in her language; a choice that cannot be saved is undone. */
  async setLanguage(choice: LangType): Promise<void> {
    const resolved = !choice || choice === LangType.System ? getDeviceLanguage() : choice
    const previous = i18n.language
    if (resolved !== previous) await i18n.changeLanguage(resolved)
    if (choice && choice !== this.getSetting('language')) {
      await this.saveSetting('language', choice).catch(async (error: unknown) => {
        await i18n.changeLanguage(previous)
        throw error
      })
    }
    if (resolved !== this.getSetting('runningLang')) await this.saveSetting('runningLang', resolved)
    if (choice && this.keyValueStore.get('language') !== choice) this.keyValueStore.set('language', choice)
  }

  private inTurn<T>(userId: number, module: string, key: string, task: () => Promise<T>): Promise<T> {
    return this.queue.run(`${userId}/${getSettingRecordKey(module, key)}`, task)
  }

  private findDeclaration(module: string, key: string): SettingFieldInfo | undefined {
    const { modules } = this.getModuleManager()
    return modules.find(({ name }) => name === module)?.settingFields.find((field) => field.key === key)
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
