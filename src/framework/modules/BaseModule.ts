import type { BaseRecord, RecordFieldKey, RecordTypes } from '../catalogue'
import type { PageInfo } from '../navigation/pages'
import { log } from '../util/log'
import type { BaseService, ServiceContext } from './BaseService'
import type { Change } from './Change'
import {
  type MainDatabase,
  isSoundRecord,
  type ModuleFields,
  type RecordFieldInfo,
  type RunningFieldInfo,
  type SettingFieldInfo,
} from './fields'
import type { ModuleManager } from './ModuleManager'

export interface ModuleCatalogue extends Partial<Omit<ModuleFields, 'name'>> {
  /** In the order in which they receive every call of the life cycle. */
  services?: readonly BaseService[]
  pages?: readonly PageInfo[]
  /** Holds the tables of all modules, so that one transaction can change any of them. Only one module brings it. */
  database?: MainDatabase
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
  readonly database: MainDatabase | undefined

  constructor(
    readonly name: string,
    { settingFields = [], runningFields = [], recordFields = [], services = [], pages = [], database }: ModuleCatalogue,
  ) {
    this.settingFields = settingFields
    this.runningFields = runningFields
    this.recordFields = recordFields
    this.services = services
    this.pages = pages
    this.database = database
  }

  init(context: Omit<ServiceContext, 'module'>): void {
    this.callServices('init', (service) => service.init({ ...context, module: this }))
  }

  destroy(): void {
    this.callServices('destroy', (service) => service.destroy())
  }

  /** Takes over the data of an earlier version. The start waits for it before it loads anything. */
  async processDBUpgrade(_manager: ModuleManager): Promise<void> {}

  /** A service that fails is logged, and the next one still gets its call. */
  callServices(step: string, call: (service: BaseService) => unknown): void {
    for (const service of this.services) log.guard(`${this.name}.${service.name}.${step}`, () => call(service))
  }

  getRecordField(key: string): RecordFieldInfo | undefined {
    return this.recordFields.find((field) => field.key === key)
  }

  /** Stores the sound ones of the pulled records, each in place of the local one with its key. Answers their number. */
  mergeSyncRecords(change: Change, items: readonly PulledRecord[], needSync = false): number {
    const sound = items.filter(({ recordType, record }) =>
      this.recordFields.some((field) => field.recordType === recordType && isSoundRecord(field, record)),
    )
    this.beforeMerge(change, sound)
    let count = 0
    for (const field of this.recordFields) {
      const records = sound
        .filter(({ recordType }) => recordType === field.recordType)
        .map(({ record }) => (record.userId === change.userId ? record : { ...record, userId: change.userId }))
      // Each has the shape of its list's type.
      count += change.saveAll(field.key, records as RecordTypes[RecordFieldKey][], needSync).length
    }
    return count
  }

  /** A step of the same command, just before the pulled records are stored. */
  protected beforeMerge(_change: Change, _items: readonly PulledRecord[]): void {}
}
