import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

import type { Browser, BrowserContext, Page } from '@playwright/test'

import type { RouteName, RouteParams, SettingKey } from '@/framework/catalogue'
import { DefaultUserId, GlobalUserId } from '@/framework/constants'
import type { SqlRow } from '@/platform/sqlite/types'
import type { History } from '@/shell/testing/History'

import { inProject } from '../../scripts/tooling/project'
import { loadSettings } from '../../scripts/tooling/settings'
import { buildFolder, type WebBuild } from '../../scripts/tooling/webBuild'
import type { UserAction } from '../../server/areas/userActions'
import { type Backend, createBackend } from '../../server/backend'
import { type DevServer, startServer } from '../../server/startServer'
import { Network } from '../../server/testing/Network'
import { browserOptions } from './browser'
import { setClock } from './clock'
import { buildDatabase, installDatabase, queryDatabase } from './database'
import { Finger } from './Finger'

export interface PhoneOptions {
  /** Starts past the first-run setup, with these records. Without it the application has just been installed. */
  history?: History
  /** The content of a database file, in place of a history. */
  database?: Buffer
  /** The phone's local time at the start, "2026-03-15" (ten in the morning) or "2026-03-15T23:59". It keeps running. */
  now?: string
  timeZone?: string
  locale?: string
  os?: 'android' | 'ios'
  channel?: 'general' | 'google'
  brand?: string
  width?: number
  height?: number
  density?: number
  /** The content of stand-ins at the first start, by their key in the browser's local storage. */
  standIns?: Record<string, unknown>
  /** Further parameters of the page's address. */
  query?: Record<string, string>
  /** Gives the phone a browser of its own and a real disk, for `kill`. Slower. */
  killable?: boolean
}

const DEFAULTS = {
  now: '2026-03-15',
  timeZone: 'Asia/Shanghai',
  locale: 'en_US',
  os: 'android',
  channel: 'general',
  brand: 'Generic',
  width: 390,
  height: 844,
  density: 2,
} satisfies PhoneOptions

/** A phone with the application on it. It reaches the development server through a port and a network of its own. */
export class Phone {
  /** Between this phone and the server: it records the requests, and takes faults, also before the start. */
  readonly network = new Network((url, init) => this.server.answer(new Request(url, init)))

  private options: PhoneOptions & Required<Pick<PhoneOptions, keyof typeof DEFAULTS>> = DEFAULTS
  private readonly others: Phone[] = []
  private port?: DevServer
  private profile?: string
  private running?: { page: Page; finger: Finger }

  constructor(
    private readonly browser: Browser,
    private readonly build: WebBuild,
    /** It lasts as long as the journey, and its clock is that of the phone whose clock was set last. */
    readonly server: Backend = createBackend(loadSettings()),
    /** Uncaught errors so far, on all phones. A journey that causes one on purpose takes it out again. */
    readonly errors: string[] = [],
  ) {}

  /** What the application has reported to the server. */
  get userActions(): UserAction[] {
    return this.network.sent('saveUserAction').map(({ action = '', args }) => ({ action, args }))
  }

  get page(): Page {
    return this.started().page
  }

  get finger(): Finger {
    return this.started().finger
  }

  /** Starts the application on a new phone, and answers its screen once the splash is gone. */
  async start(options: PhoneOptions = {}): Promise<Page> {
    await this.discard()
    this.options = { ...DEFAULTS, ...options }
    this.port = await startServer({
      port: 0,
      folder: buildFolder(this.build),
      answer: (request) => this.relay(request),
    })
    if (options.killable) this.profile = await mkdtemp(join(tmpdir(), 'tessamoor-phone-'))
    await this.switchOn()
    await this.prepareStorage()
    return this.restart()
  }

  /** Starts a further phone on the same server, at this phone's time unless told otherwise. */
  async another(options: PhoneOptions = {}): Promise<Phone> {
    const other = new Phone(this.browser, this.build, this.server, this.errors)
    this.others.push(other)
    await other.start({ now: this.options.now, timeZone: this.options.timeZone, ...options })
    return other
  }

  /** Ends the application and starts it again with what it has stored. After `kill` the page is a new one. */
  async restart(): Promise<Page> {
    if (!this.running) await this.switchOn()
    const { os, channel, locale, brand, query } = this.options
    await this.page.goto(`${this.port?.url}?${new URLSearchParams({ os, channel, locale, brand, ...query })}`)
    if (this.build === 'showroom') await this.page.evaluate(() => document.getElementById('splash')?.remove())
    // Looks at every frame; a locator would look only twice a second.
    await this.page.waitForFunction(() => !document.getElementById('splash'), null, { timeout: 30_000 })
    return this.page
  }

  /** Ends every process of the browser without warning, as a dead battery would. */
  async kill(): Promise<void> {
    const browser = this.page.context().browser()
    if (!this.profile || !browser) throw new Error('Only a phone started with killable: true can be killed')
    const { processInfo } = await (await browser.newBrowserCDPSession()).send('SystemInfo.getProcessInfo')
    const gone = new Promise((resolve) => browser.once('disconnected', resolve))
    // The browser leads a process group of its own.
    for (const { type, id } of processInfo) if (type === 'browser') process.kill(-id, 'SIGKILL')
    await gone
    this.running = undefined
  }

  /** Sets the clock to another local time, from which it runs on. */
  async jumpTo(localTime: string): Promise<void> {
    this.options.now = localTime
    await setClock(this.page, localTime, this.server.clock)
  }

  /** Opens a route that no screen leads to, or only by a long way. The released build has no such door. */
  async open<K extends RouteName>(route: K, params?: RouteParams[K]): Promise<void> {
    await this.page.evaluate(([name, json]) => openRoute(name, JSON.parse(json) ?? undefined), [
      route,
      JSON.stringify(params ?? null),
    ] as const)
  }

  async pressBack(): Promise<void> {
    await this.page.keyboard.press('Escape')
  }

  /** The rows of a table as they are stored now. A tap's write takes a moment: ask with `expect.poll`. */
  rows(table: string): Promise<SqlRow[]> {
    return this.query(`select * from ${table} order by id`)
  }

  query<Row = SqlRow>(sql: string): Promise<Row[]> {
    return queryDatabase(this.page, sql)
  }

  /** The stored value of a setting for that user, else for the current one; undefined while it has never been saved. */
  async setting(key: SettingKey, userId?: number): Promise<unknown> {
    const rows = await this.query<{ user_id: number; field_key: string; value: string }>('select * from settings_v2')
    const valueOf = (name: SettingKey, user: unknown): unknown => {
      const stored = rows.find(
        (row) => row.field_key === name && (row.user_id === user || row.user_id === GlobalUserId),
      )
      return stored && JSON.parse(stored.value)
    }
    return valueOf(key, userId ?? valueOf('userId', GlobalUserId) ?? DefaultUserId)
  }

  /** The content of a stand-in (calendar, notifications, …), or null while it has none. */
  async standIn<T = unknown>(key: string): Promise<T | null> {
    return JSON.parse((await this.page.evaluate((name) => localStorage.getItem(name), key)) ?? 'null')
  }

  /** Saves the screen as e2e/scratch/shots/<name>.png once it has stopped moving. For looking at, not for asserting. */
  async screenshot(name: string): Promise<void> {
    const path = inProject('e2e/scratch/shots', `${name}.png`)
    let before = await this.page.screenshot()
    for (let attempt = 0; attempt < 10; attempt++) {
      await this.page.waitForTimeout(150)
      const after = await this.page.screenshot({ path })
      if (after.equals(before)) return
      before = after
    }
  }

  async close(): Promise<void> {
    await Promise.all([this.discard(), ...this.others.map((other) => other.close())])
  }

  private async discard(): Promise<void> {
    await this.running?.page.context().close()
    await this.port?.close()
    if (this.profile) await rm(this.profile, { recursive: true, force: true, maxRetries: 3 })
    this.running = this.port = this.profile = undefined
  }

  private started() {
    if (!this.running) throw new Error('The phone is off: call phone.start() first')
    return this.running
  }

  private async switchOn(): Promise<void> {
    const context = await this.openContext()
    context.on('weberror', (event) => this.errors.push(event.error().stack || String(event.error())))
    const page = context.pages()[0] ?? (await context.newPage())
    await setClock(page, this.options.now, this.server.clock)
    this.running = { page, finger: new Finger(page, await context.newCDPSession(page)) }
  }

  private async openContext(): Promise<BrowserContext> {
    const { width, height, density, timeZone } = this.options
    const screen = { viewport: { width, height }, deviceScaleFactor: density, hasTouch: true, isMobile: true }
    const options = { ...screen, timezoneId: timeZone, permissions: ['clipboard-read', 'clipboard-write'] }
    if (!this.profile) return this.browser.newContext(options)
    return this.browser.browserType().launchPersistentContext(this.profile, { ...(await browserOptions()), ...options })
  }

  /** Any other page of the same origin reaches the application's storage, so the application needs no back door. */
  private async prepareStorage(): Promise<void> {
    const { history, timeZone, standIns = {} } = this.options
    await this.page.goto(`${this.port?.url}metadata.json`)
    await this.page.evaluate((entries) => {
      for (const [key, content] of entries) localStorage.setItem(key, JSON.stringify(content))
    }, Object.entries(standIns))
    const now = await this.page.evaluate(() => Date.now())
    const database = history ? await buildDatabase(history, now, timeZone, this.server) : this.options.database
    if (database) await installDatabase(this.page, database)
  }

  private async relay(request: Request): Promise<Response> {
    const { url, method, headers, signal } = request
    const body = await request.text()
    const params = new URLSearchParams(body)
    if (params.get('action') === 'TrapException') this.errors.push(`TrapException ${params.get('args')}`)
    // When a connection is cut, the browser would send the request again. This redirect makes its fetch fail, as it
    // does offline.
    return this.network.fetch(url, { method, headers, body, signal }).catch(() => Response.redirect('about:blank', 307))
  }
}
