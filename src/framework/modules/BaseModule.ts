import type { BaseRecord, RecordFieldKey, RecordTypes } from '../catalogue'
import type { PageInfo } from '../navigation/pages'
import { log } from '../util/log'
import type { BaseService, ServiceContext } from './BaseService'
import type { Change } from './Change'
import {
  type Database,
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
  /** Where the tables lie. One module brings it for all, so that a transaction can span any of them. */
  database?: Database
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
  readonly database: Database | undefined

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

  /** Takes over the data of an earlier version, in the start's own turn and before anything is loaded. */
  async processDBUpgrade(_manager: ModuleManager): Promise<void> {}

  /** A service that fails is logged, and the next one still gets its call. */
  callServices(step: string, call: (service: BaseService) => unknown): void {
    for (const service of this.services) log.guard(`${this.name}.${service.name}.${step}`, () => call(service))
  }

  getRecordField(key: string): RecordFieldInfo | undefined {
    return this.recordFields.find((field) => field.key === key)
  }

  /** Stores the sound ones of the pulled records in place of the local ones with their keys, and answers how many. */
  mergeSyncRecords(change: Change, items: readonly PulledRecord[], needSync = false): number {
    const sound = items.filter(({ recordType, record }) =>
      this.recordFields.some((field) => field.recordType === recordType && isSoundRecord(field, record)),
    )
    this.beforeMerge(change, sound)
    let count = 0
    for (const field of this.recordFields) {
      const records = sound
        .filter(({ recordType }) => recordType === field.recordType)
        .map(({ record }) => ({ ...record, userId: change.userId }))
      // Each has the shape of its list's type.
      count += change.saveAll(field.key, records as RecordTypes[RecordFieldKey][], needSync).length
    }
    return count
  }

  /** For what the module's own records need, in the same command, before these pulled ones are stored. */
  protected beforeMerge(_change: Change, _items: readonly PulledRecord[]): void {}
}
