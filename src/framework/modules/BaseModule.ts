import type { BaseRecord } from '../catalogue'
import type { PageInfo } from '../navigation/pages'
import { RecordActions } from '../store/RecordActions'
import type { Store } from '../store/Store'
import { log } from '../util/log'
import type { BaseService, ServiceContext } from './BaseService'
import type { ModuleFields, RecordFieldInfo, RunningFieldInfo, SettingFieldInfo } from './fields'

export interface ModuleCatalogue extends Partial<Omit<ModuleFields, 'name'>> {
  /** In the order in which they receive every call of the life cycle. */
  services?: readonly BaseService[]
  pages?: readonly PageInfo[]
}

/** A record as sync has pulled it from the server. */
export interface PulledRecord {
  recordType: string
  record: BaseRecord
}

/** A part of the application with its own data, services and screens, all declared in its catalogue. */
export class BaseModule implements ModuleFields {
  readonly settingFields: readonly SettingFieldInfo[]
  readonly runningFields: readonly RunningFieldInfo[]
  readonly recordFields: readonly RecordFieldInfo[]
  readonly services: readonly BaseService[]
  readonly pages: readonly PageInfo[]
  private store: Store | undefined

  constructor(
    readonly name: string,
    { settingFields = [], runningFields = [], recordFields = [], services = [], pages = [] }: ModuleCatalogue,
  ) {
    this.settingFields = settingFields
    this.runningFields = runningFields
    this.recordFields = recordFields
    this.services = services
    this.pages = pages
  }

  init(context: Omit<ServiceContext, 'module'>): void {
    this.store = context.store
    this.callServices('init', (service) => service.init({ ...context, module: this }))
  }

  destroy(): void {
    this.callServices('destroy', (service) => service.destroy())
    this.store = undefined
  }

  /** A service that fails is logged, and the next one still gets its call. */
  callServices(step: string, call: (service: BaseService) => unknown): void {
    for (const service of this.services) log.guard(`${this.name}.${service.name}.${step}`, () => call(service))
  }

  getRecordField(key: string): RecordFieldInfo | undefined {
    return this.recordFields.find((field) => field.key === key)
  }

  /** Stores pulled records in place of the local ones with the same key, and answers how many were stored. */
  async mergeSyncRecords(userId: number, items: readonly PulledRecord[], needSync = false): Promise<number> {
    const { store, name: module } = this
    if (!store) throw new Error('not init')
    let count = 0
    for (const { key: fieldKey, recordType, dao: table } of this.recordFields) {
      const pulled = items.filter((item) => item.recordType === recordType)
      if (!pulled.length) continue
      const localIds = new Map(store.getRecords(module, fieldKey).map(({ recordKey, id }) => [recordKey, id]))
      const records = pulled.map(({ record }) => ({ ...record, id: localIds.get(record.recordKey) ?? 0 }))
      try {
        await RecordActions.batchSaveRecords<BaseRecord>(
          { store, table, userId, module, fieldKey },
          records,
          'replace',
          needSync,
        )
        count += records.length
      } catch (error) {
        log.error(`could not store the pulled records of ${fieldKey}`, error)
      }
    }
    return count
  }
}
