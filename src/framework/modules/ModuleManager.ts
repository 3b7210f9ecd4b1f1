import type { BaseRecord, ServicePorts, Services } from '../catalogue'
import type { AppConfig } from '../config'
import type { PageInfo } from '../navigation/pages'
import { RecordActions } from '../store/RecordActions'
import { Store } from '../store/Store'
import { log } from '../util/log'
import type { BaseModule } from './BaseModule'
import type { BaseService } from './BaseService'

const INITIAL_URL_DELAY_MS = 200

export interface ModuleManagerOptions {
  modules: readonly BaseModule[]
  appConfig: AppConfig
  getInitialURL: () => Promise<string | null>
}

/** One running application: its modules, their store, and the life cycle of every service. */
export class ModuleManager {
  readonly modules: readonly BaseModule[]
  readonly store: Store
  readonly services: Services
  private readonly servicesByName: Readonly<Record<string, unknown>>
  private readonly unsubscribe: () => void
  private starting: Promise<void> | undefined
  private initialURLTimer: ReturnType<typeof setTimeout> | undefined

  constructor(private readonly options: ModuleManagerOptions) {
    this.modules = options.modules
    this.store = new Store(this.modules, (module, fieldKey, records) => this.syncRecords(module, fieldKey, records))
    const byName = Object.fromEntries(this.modules.flatMap(({ services }) => services.map((each) => [each.name, each])))
    this.servicesByName = byName
    // Each service is registered under the name that it has in `Services`.
    this.services = byName as unknown as Services
    this.initModules()
    // The first listener: every change reaches the services before any screen.
    this.unsubscribe = this.store.subscribe(() => this.callServices('onDataChanged', (each) => each.onDataChanged()))
  }

  /**
   * Loads the current user's data. The root and the widget's background task may both ask, and share one start;
   * a start that failed can be tried again.
   */
  startup(): Promise<void> {
    this.starting ??= this.loadData().then(
      () => {
        this.initialURLTimer = setTimeout(() => void this.processInitialURL(), INITIAL_URL_DELAY_MS)
      },
      (error: unknown) => {
        this.starting = undefined
        throw error
      },
    )
    return this.starting
  }

  /** Takes every service through `destroy` and `init` on the same store, and loads the data again. */
  async reloadData(): Promise<void> {
    for (const module of this.modules) module.destroy()
    this.initModules()
    await this.loadData()
  }

  /** Deletes every row of a user. Fails when a table could not be emptied, after the store has caught up. */
  async clearAllData(userId: number, reload = true): Promise<void> {
    const failed = await RecordActions.clearAllData(this.store, userId, this.modules, reload)
    if (reload) await this.reloadData()
    if (failed.length) throw new Error(`could not clear ${failed.join(', ')}`)
  }

  destroy(): void {
    clearTimeout(this.initialURLTimer)
    this.unsubscribe()
    for (const module of this.modules) module.destroy()
  }

  isDataLoaded(): boolean {
    return this.store.isLoaded()
  }

  findService<K extends keyof ServicePorts>(name: K): ServicePorts[K] | undefined {
    // A service that fills a port says so with `implements`.
    return this.servicesByName[name] as ServicePorts[K] | undefined
  }

  getPages(): PageInfo[] {
    return this.modules.flatMap((module) => module.pages)
  }

  async processInitialURL(): Promise<void> {
    const url = await this.options.getInitialURL().catch((error: unknown) => {
      log.error('could not read the launch URL', error)
      return null
    })
    this.callServices('onInitialURL', (service) => service.onInitialURL(url))
  }

  private initModules(): void {
    for (const module of this.modules)
      module.init({ store: this.store, manager: this, appConfig: this.options.appConfig })
    this.callServices('postInit', (service) => service.postInit())
  }

  private async loadData(): Promise<void> {
    const userId = await this.services.SettingService.fetchUserId()
    await RecordActions.loadAllData(this.store, userId, this.modules)
    this.callServices('onDataLoaded', (service) => service.onDataLoaded())
  }

  private callServices(step: string, call: (service: BaseService) => unknown): void {
    for (const module of this.modules) module.callServices(step, call)
  }

  private syncRecords(module: string, fieldKey: string, records: readonly BaseRecord[]): void {
    const sync = this.findService('SyncService')
    if (!sync || !records.length) return
    const queueRecords = () => {
      for (const record of records) {
        for (const streamKey of sync.getRecordStreamKeys(module, fieldKey, record)) {
          sync.pendingStreamRecord(streamKey, module, fieldKey, record)
        }
      }
    }
    // One turn later the dispatch that saved the records has finished.
    setTimeout(() => log.guard('queueing for sync', queueRecords), 0)
  }
}
