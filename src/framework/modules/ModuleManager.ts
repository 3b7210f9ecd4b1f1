import type { SqlConnection } from '@/platform/sqlite/types'

import type { RecordFieldKey, RecordTypes, Services } from '../catalogue'
import type { AppConfig } from '../config'
import { GlobalLoadingType, GlobalUserId } from '../constants'
import { DateTimeUtil } from '../dates/DateTimeUtil'
import type { PageInfo } from '../navigation/pages'
import { Store } from '../store/Store'
import { log } from '../util/log'
import { Turns } from '../util/Turns'
import type { BaseModule } from './BaseModule'
import type { BaseService } from './BaseService'
import { Change } from './Change'
import type { MainDatabase, RecordFieldInfo, RecordTable } from './fields'
import { loadEarlier, loadLists } from './loadLists'

/** Her calendar and charts open on the last weeks. The rest comes before she has paged back this far. */
const DAYS_OF_FIRST_SCREEN = 400

export interface ModuleManagerOptions {
  modules: readonly BaseModule[]
  appConfig: AppConfig
}

/** The user whose records are in the store, until another takes her place or her records are replaced. */
export interface BoundUser {
  readonly userId: number
  isCurrent(): boolean
  /** Fails, and stores nothing, when she is no longer current at its turn. */
  command<T>(work: (change: Change) => T): Promise<T>
}

type TableWork<T> = (connection: SqlConnection) => Promise<T>

/** One running application: its modules, their store, the life cycle of every service, and the turns of all writing. */
export class ModuleManager {
  readonly modules: readonly BaseModule[]
  readonly store: Store
  readonly services: Services
  private readonly unsubscribe: () => void
  private readonly turns = new Turns()
  private user: BoundUser | undefined
  private starting: Promise<void> | undefined
  private waits = 0

  constructor(private readonly options: ModuleManagerOptions) {
    this.modules = options.modules
    this.store = new Store(this.modules)
    const byName = Object.fromEntries(this.modules.flatMap(({ services }) => services.map((each) => [each.name, each])))
    // Each service is registered under the name that it has in `Services`.
    this.services = byName as unknown as Services
    this.initModules()
    // The first listener: every change reaches the services before any screen.
    this.unsubscribe = this.store.subscribe(() => this.callServices('onDataChanged', (each) => each.onDataChanged()))
  }

  /**
   * Loads the current user's data. The root and the widget's background task may both ask, and share one start;
   * a start that failed can be tried again. `draw` is called as soon as there is enough for the first screen. Commands
   * wait for the rest.
   */
  startup(draw?: () => void): Promise<void> {
    this.starting ??= this.turns
      .run(() => this.processDBUpgrade().then(() => this.loadData(draw)))
      .catch((error: unknown) => {
        this.starting = undefined
        throw error
      })
    return this.starting
  }

  /** Once all that was asked for until now is done, nothing is loaded any more. The next start begins anew. */
  shutDown(): Promise<void> {
    this.starting = undefined
    return this.turns.run(() => {
      this.unload()
      this.renewServices()
    })
  }

  /** Fails until the data is loaded, so that nothing is written for a user whose records are not in the store. */
  bindUser(): BoundUser {
    if (!this.user) throw new Error('not loaded')
    return this.user
  }

  /** Answers once every command that has been given until now has ended. */
  whenWritten(): Promise<void> {
    return this.turns.run(() => {})
  }

  /** One turn and one transaction for rows that the store does not hold, such as those of another user. */
  writeTables<T>(work: TableWork<T>): Promise<T> {
    return this.turns.run(() => this.getDatabase().transaction(work))
  }

  /**
   * Like `writeTables`, for rows that the store does hold: it is loaded anew in the same turn, and the commands that
   * were given meanwhile are refused. When `work` fails, all stays as it was.
   */
  replaceData<T>(work: TableWork<T>): Promise<T> {
    return this.turns.run(async () => {
      const answer = await this.getDatabase().transaction(work)
      await this.reload()
      return answer
    })
  }

  /** Of several works, the last to end takes the spinner away. */
  async spinUntilDone<T>(work: Promise<T>): Promise<T> {
    const { SettingService: settings } = this.services
    this.waits++
    settings.updateGlobalLoading(GlobalLoadingType.WaitForever)
    try {
      return await work
    } finally {
      this.waits--
      if (!this.waits) settings.updateGlobalLoading(false)
    }
  }

  /** For the work of a `replaceData`. The device-wide rows stay. */
  async removeAllRows(connection: SqlConnection, userId: number): Promise<void> {
    for (const { dao } of this.modules.flatMap((module) => module.recordFields)) {
      await dao.within(connection).removeAllRecords(userId)
    }
    await this.services.SyncService.forgetUserWithin(connection, userId)
  }

  /** Everybody who has rows on this phone. */
  async listUsers(connection: SqlConnection): Promise<ReadonlySet<number>> {
    const userIds = new Set<number>()
    for (const { dao } of this.modules.flatMap((module) => module.recordFields)) {
      for (const userId of await dao.within(connection).getUserIds()) if (userId !== GlobalUserId) userIds.add(userId)
    }
    return userIds
  }

  /**
   * A deletion overwrites its rows; this also takes what earlier versions have left in the file's free pages, and a file
   * that could no longer be used.
   */
  compactDatabase(): Promise<void> {
    return this.getDatabase()
      .compact()
      .catch((error: unknown) => log.error('could not compact the database', error))
  }

  destroy(): void {
    this.user = undefined
    this.unsubscribe()
    for (const module of this.modules) module.destroy()
  }

  isDataLoaded(): boolean {
    return this.store.isLoaded()
  }

  getRecordField(key: RecordFieldKey): { module: string; field: RecordFieldInfo } {
    for (const module of this.modules) {
      const field = module.getRecordField(key)
      if (field) return { module: module.name, field }
    }
    throw new Error('invalid fieldKey')
  }

  getTable<K extends RecordFieldKey>(key: K): RecordTable<RecordTypes[K]> {
    const table: RecordTable = this.getRecordField(key).field.dao
    // The catalogue pairs each key with the table of its type.
    return table as RecordTable<RecordTypes[K]>
  }

  getDatabase(): MainDatabase {
    const database = this.modules.find((module) => module.database)?.database
    if (!database) throw new Error('not init')
    return database
  }

  getPages(): PageInfo[] {
    return this.modules.flatMap((module) => module.pages)
  }

  private initModules(): void {
    for (const module of this.modules)
      module.init({ store: this.store, manager: this, appConfig: this.options.appConfig })
    this.callServices('postInit', (service) => service.postInit())
  }

  /** What a module could not take over is tried again at the next start, and does not hold up this one. */
  private async processDBUpgrade(): Promise<void> {
    for (const module of this.modules) {
      await module
        .processDBUpgrade(this)
        .catch((error: unknown) => log.error(`${module.name} could not upgrade`, error))
    }
  }

  private async reload(): Promise<void> {
    this.renewServices()
    try {
      await this.loadData()
    } catch (error) {
      // What the store holds may be another user's by now, and no command may save any of it.
      this.unload()
      throw error
    }
  }

  /** Takes every service through `destroy` and `init`, on the same store. */
  private renewServices(): void {
    for (const module of this.modules) module.destroy()
    this.initModules()
  }

  private unload(): void {
    this.user = undefined
    this.store.dispatch({ type: 'Unload' })
  }

  private async loadData(draw?: () => void): Promise<void> {
    const userId = await this.services.SettingService.fetchUserId()
    const date = draw && DateTimeUtil.addDaysStr(DateTimeUtil.getFormatDate(), -DAYS_OF_FIRST_SCREEN)
    const [loaded] = await Promise.all([loadLists(this.modules, userId, date), this.prepareServices(userId)])
    this.user = this.admit(userId)
    this.store.dispatch(loaded)
    this.callServices('onFirstScreen', (service) => service.onFirstScreen())
    if (date) {
      draw()
      this.store.dispatch(await loadEarlier(this.modules, userId, date))
    }
    this.callServices('onDataLoaded', (service) => service.onDataLoaded())
  }

  private async prepareServices(userId: number): Promise<void> {
    for (const service of this.modules.flatMap(({ services }) => services)) {
      await service.onDataLoading?.(userId).catch((error: unknown) => log.error(`${service.name} is not ready`, error))
    }
  }

  private admit(userId: number): BoundUser {
    const user: BoundUser = {
      userId,
      isCurrent: () => this.user === user,
      command: async (work) => {
        const { value, followUps } = await this.turns.run(() => this.commit(user, work))
        await Promise.all(followUps)
        return value
      },
    }
    return user
  }

  private async commit<T>(user: BoundUser, work: (change: Change) => T) {
    if (!user.isCurrent()) throw new Error('user changed')
    const change = new Change(this, user.userId)
    const { value, draft } = this.store.withDraft(() => {
      const answer = work(change)
      change.queueForSync()
      return answer
    })
    if (change.writes.length) {
      await this.getDatabase().transaction(async (connection) => {
        for (const write of change.writes) await write(connection)
      })
    }
    if (draft) this.store.dispatch({ type: 'Commit', draft })
    const followUps = change.followUps.map(async (followUp) => {
      try {
        await followUp()
      } catch (error) {
        log.error('the follow-up of a command failed', error)
      }
    })
    return { value, followUps }
  }

  private callServices(step: string, call: (service: BaseService) => unknown): void {
    for (const module of this.modules) module.callServices(step, call)
  }
}
