import type {
  BaseRecord,
  RecordFieldKey,
  RecordTypes,
  RunningKey,
  RunningValues,
  Services,
  SettingKey,
  SettingValues,
} from '../catalogue'
import type { AppConfig } from '../config'
import { DefaultUserId, type GlobalLoadingType, MainModuleName, RecordStatus } from '../constants'
import type { Store } from '../store/Store'
import type { BaseModule } from './BaseModule'
import type { Change } from './Change'
import type { RecordDraft } from './fields'
import type { BoundUser, ModuleManager } from './ModuleManager'

export interface ServiceContext {
  store: Store
  module: BaseModule
  manager: ModuleManager
  appConfig: AppConfig
}

const normalRecords = new WeakMap<readonly BaseRecord[], readonly BaseRecord[]>()

/**
 * The base of every service: its life cycle, and its way to the store, the tables and the other services.
 *
 * The store keeps its values without types. The catalogue gives each key its type, and the casts in this file are the
 * one place where the two meet. What a reading operation answers belongs to the store: never change it, only a copy.
 */
export abstract class BaseService {
  private context: ServiceContext | undefined

  constructor(readonly name: keyof Services) {}

  /** A reload is `destroy`, then `init` again: a service must come back clean from the two. */
  init(context: ServiceContext): void {
    this.context = context
  }

  /** Every service has had its `init`. */
  postInit(): void {}

  /** For what must be there before a user's data counts as loaded. The start waits for it; a failure is only logged. */
  onDataLoading?(userId: number): Promise<void>

  /** Before the first screen is drawn. Of the lists with years of records, only the latest may be there. */
  onFirstScreen(): unknown {
    return undefined
  }

  /** The current user's records are in the store, at start-up and after every reload. Start-up does not wait. */
  onDataLoaded(): unknown {
    return undefined
  }

  /** After every change of the store, before the screens hear of it. */
  onDataChanged(): void {}

  destroy(): void {
    this.context = undefined
  }

  getModuleManager(): ModuleManager {
    return this.requireContext().manager
  }

  getAppConfig(): AppConfig {
    return this.requireContext().appConfig
  }

  getService<K extends keyof Services>(name: K): Services[K] {
    const service = this.getModuleManager().services[name]
    if (!service) throw new Error(`not found ${name}`)
    return service
  }

  /** Everything is there. Whoever counts her records, concludes from them or tells others of them asks this first. */
  isDataLoaded(): boolean {
    return this.context?.store.isLoaded() ?? false
  }

  /** The user is known, and there is enough to draw her first screen. Records from long ago may still be missing. */
  isDrawable(): boolean {
    return this.context?.store.isDrawable() ?? false
  }

  /** True when the list shows as empty only because its table could not be read. */
  hasLoadFailed(fieldKey: RecordFieldKey): boolean {
    return this.context?.store.isUnreadable(fieldKey) ?? false
  }

  /** Fails until the data is loaded, so that nothing is written for a user whose records are not in the store. */
  getUserId(): number {
    if (!this.isDrawable()) throw new Error(`${this.name} not loaded`)
    return (this.requireContext().store.getSetting(MainModuleName, 'userId') as number | null) ?? DefaultUserId
  }

  isLogin(): boolean {
    return this.getService('LoginService').isLogin()
  }

  /** False without her token, even if the switch is on: nothing reaches the server, and she must not think it does. */
  isSyncOn(): boolean {
    return this.getSetting('syncState')?.on === true && this.isLogin()
  }

  getUserAccessToken(): string | null {
    return this.getService('LoginService').getUserAccessToken()
  }

  /** The install identifier, once there is one. */
  getUserUUID(): string | null {
    return (this.context?.store.getSetting(MainModuleName, 'userUUID') as string | null | undefined) ?? null
  }

  /**
   * The one way to change records and settings: when its turn comes, `work` reads what is stored and says what changes.
   * It cannot wait. All of it is stored or none, and only for the user who is current now.
   */
  async command<T>(work: (change: Change) => T): Promise<T> {
    return this.bindUser().command(work)
  }

  /** For work that waits for a request or the phone before it saves: by then the user may be another. */
  bindUser(): BoundUser {
    return this.getModuleManager().bindUser()
  }

  getSetting<K extends SettingKey>(key: K): SettingValues[K] {
    const store = this.context?.store
    return store?.getSetting(store.getOwner('settingFields', key), key) as SettingValues[K]
  }

  saveSetting<K extends SettingKey>(key: K, value: SettingValues[K]): Promise<SettingValues[K]> {
    return this.updateSetting(key, () => value)
  }

  /** Applies `update` to the value that is stored when this save's turn comes, so quick changes do not lose each other. */
  updateSetting<K extends SettingKey>(
    key: K,
    update: (current: SettingValues[K]) => SettingValues[K],
  ): Promise<SettingValues[K]> {
    return this.command((change) => {
      const value = update(this.getSetting(key))
      change.saveSetting(key, value)
      return value
    })
  }

  getRunningState<K extends RunningKey>(key: K): RunningValues[K] {
    const store = this.context?.store
    return store?.getRunning(store.getOwner('runningFields', key), key) as RunningValues[K]
  }

  updateRunningState<K extends RunningKey>(key: K, value: RunningValues[K]): void {
    const store = this.context?.store
    store?.dispatch({
      type: 'UpdateRunningState',
      module: store.getOwner('runningFields', key),
      fieldKey: key,
      value,
    })
  }

  updateGlobalLoading(value: GlobalLoadingType): void {
    this.updateRunningState('globalLoading', value)
  }

  /** The spinner stays up for as long as the work lasts. So the work must end by itself, as every request does. */
  spinUntilDone<T>(work: Promise<T>): Promise<T> {
    return this.getModuleManager().spinUntilDone(work)
  }

  /** Answers the same array until the list changes, so an index of it can be kept by its identity. */
  getRecords<K extends RecordFieldKey>(fieldKey: K, includeDeleted = false): readonly RecordTypes[K][] {
    const store = this.context?.store
    const all = store?.getRecords(store.getOwner('recordFields', fieldKey), fieldKey) ?? []
    return (includeDeleted ? all : withoutDeleted(all)) as readonly RecordTypes[K][]
  }

  getRecordByKey<K extends RecordFieldKey>(
    fieldKey: K,
    recordKey: string,
    includeDeleted = true,
  ): RecordTypes[K] | undefined {
    return this.getRecords(fieldKey, includeDeleted).find((record) => record.recordKey === recordKey)
  }

  /** A command that saves one record, and answers the stored copy. */
  saveRecord<K extends RecordFieldKey>(
    fieldKey: K,
    record: RecordDraft<RecordTypes[K]>,
    needSync = true,
  ): Promise<RecordTypes[K]> {
    return this.command((change) => change.save(fieldKey, record, needSync))
  }

  removeRecords(fieldKey: RecordFieldKey, ids: readonly number[]): Promise<void> {
    return this.command((change) => change.remove(fieldKey, ids))
  }

  protected requireContext(): ServiceContext {
    if (!this.context) throw new Error('not init')
    return this.context
  }
}

function withoutDeleted(all: readonly BaseRecord[]): readonly BaseRecord[] {
  let normal = normalRecords.get(all)
  if (!normal) {
    const { Normal } = RecordStatus
    normal = all.filter((record) => record.status === Normal)
    normalRecords.set(all, normal)
  }
  return normal
}
