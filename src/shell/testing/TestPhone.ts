import { rmSync } from 'node:fs'
import { DatabaseSync } from 'node:sqlite'

import type { AppEvents } from '@/platform/app-events/types'
import { createCalendarStandIn } from '@/platform/calendar/standIn'
import type { Device, OperatingSystem } from '@/platform/device/types'
import { createFilesStandIn } from '@/platform/files/standIn'
import { createMemoryStore } from '@/platform/key-value/memoryStore'
import { createNotificationsStandIn } from '@/platform/notifications/standIn'
import { createSecureStoreStandIn } from '@/platform/secure-store/standIn'
import { createSignInStandIn } from '@/platform/sign-in/standIn'
import { createNodeConnection } from '@/platform/sqlite/nodeConnection'
import type { SqlConnection, Sqlite, SqlRow } from '@/platform/sqlite/types'
import { createWidgetStandIn } from '@/platform/widget-store/standIn'

import type { Backend } from '../../../server/backend'
import { Network } from '../../../server/testing/Network'
import type { Facilities } from '../facilities'

export interface TestPhoneOptions {
  os?: OperatingSystem
  /** A database file; without one the database lives in memory. */
  file?: string
  /** From `createTestServer()`; several phones may share it. Without it or `fetch` the phone is offline. */
  server?: Backend
  /** In place of a server. */
  fetch?: typeof fetch
}

interface Fault {
  pattern: RegExp
  skip: number
  times: number
}

/** A phone under Node, with real SQLite. It outlives the application, so a restart finds what was stored. */
export class TestPhone implements Facilities {
  readonly database: DatabaseSync
  readonly device: Device
  readonly server: Backend | undefined
  readonly network: Network
  readonly fetch: typeof fetch
  readonly appEvents: AppEvents
  readonly keyValueStore = createMemoryStore()
  readonly systemCalendar = createCalendarStandIn(this.keyValueStore)
  readonly localNotifications = createNotificationsStandIn(this.keyValueStore)
  readonly widgetStore = createWidgetStandIn(this.keyValueStore, String)
  readonly secureStore = createSecureStoreStandIn(this.keyValueStore)
  readonly signInKits = createSignInStandIn(this.keyValueStore)
  readonly files = createFilesStandIn(this.keyValueStore, (url, signal) => this.fetch(url, { signal }))
  readonly sqlite: Sqlite = {
    open: async (name) => this.connect(this.getDatabase(name)),
    // Only the first can be a file.
    remove: async () => rmSync(this.file),
  }

  private readonly file: string
  /** Those begun when `database` could no longer be used, by file name. */
  private readonly laterDatabases = new Map<string, DatabaseSync>()
  private readonly faults = new Set<Fault>()
  private readonly foregroundListeners = new Set<() => void>()
  private isInForeground = true
  private statementCount = 0

  constructor({ os = 'android', file = ':memory:', server, fetch = offline }: TestPhoneOptions = {}) {
    this.file = file
    this.database = new DatabaseSync(file)
    this.server = server
    this.network = new Network(server ? (url, init) => server.answer(new Request(url, init)) : fetch)
    this.fetch = this.network.fetch
    this.device = {
      os,
      systemName: os,
      systemVersion: '16',
      brand: 'Test',
      model: 'Phone',
      distChannel: undefined,
      versionName: '5.5.0',
      buildNumber: '550',
      getInstaller: async () => '',
      getLocale: () => 'en_US',
    }
    this.appEvents = {
      onForeground: (listener) => listen(this.foregroundListeners, listener),
      isInForeground: () => this.isInForeground,
    }
  }

  rows(table: string): SqlRow[] {
    // No table has a blob column.
    return this.database
      .prepare(`select * from ${table} order by id`)
      .all()
      .map((row) => ({ ...row })) as SqlRow[]
  }

  /**
   * Makes the statements that match fail as on a full disk, after letting `skip` of them pass:
   * `failStatements(/^(insert|update).* events_v2/, { skip: 1 })`. Returns a function that ends the fault.
   */
  failStatements(pattern: RegExp, { skip = 0, times = Infinity } = {}): () => void {
    return listen(this.faults, { pattern, skip, times })
  }

  goToBackground(): void {
    this.isInForeground = false
  }

  comeToForeground(): void {
    this.isInForeground = true
    this.foregroundListeners.forEach((listener) => listener())
  }

  /** Waits until background work, such as that of `onDataLoaded`, no longer uses the database or the network. */
  async settle(): Promise<void> {
    const activity = () => this.statementCount + this.network.requests.length
    let seen
    do {
      seen = activity()
      await nextTurn()
    } while (seen !== activity())
  }

  private getDatabase(name: string): DatabaseSync {
    if (name === 'main.v1.db') return this.database
    const database = this.laterDatabases.get(name) ?? new DatabaseSync(':memory:')
    this.laterDatabases.set(name, database)
    return database
  }

  private connect(database: DatabaseSync): SqlConnection {
    if (!database.isOpen) database.open()
    const connection = createNodeConnection(database)
    return {
      exec: async (sql) => connection.exec(this.admit(sql)),
      run: async (sql, params) => connection.run(this.admit(sql), params),
      all: async (sql, params) => connection.all(this.admit(sql), params),
      each: async (sql, params, take) => connection.each(this.admit(sql), params, take),
      close: () => connection.close(),
    }
  }

  private admit(sql: string): string {
    this.statementCount++
    for (const fault of this.faults) {
      if (fault.pattern.test(sql) && fault.skip-- <= 0 && fault.times-- > 0) throw new Error('database or disk is full')
    }
    return sql
  }
}

const offline: typeof fetch = () => Promise.reject(new Error('offline'))

// Taken before any test can fake the timers.
const realSetImmediate = setImmediate
const nextTurn = () => new Promise((resolve) => realSetImmediate(resolve))

function listen<T>(set: Set<T>, member: T): () => void {
  set.add(member)
  return () => void set.delete(member)
}
