import { expect, onTestFinished, vi } from 'vitest'

import type { RouteName } from '@/framework/catalogue'
import type { History } from '@/shell/testing/History'
import { storeHistory } from '@/shell/testing/storeHistory'
import { TestPhone } from '@/shell/testing/TestPhone'

import { createTestServer } from '../server/testing/testServer'
import type { System } from './bundle/build'
import { windowOf } from './modules/reactNative'
import type { PhoneSettings, Slot } from './native/Fake'
import { loadBundle, type Runtime } from './native/runtime'
import { findFaults } from './screen/faults'
import { Finger, type Tell } from './screen/Finger'
import { savePicture } from './screen/picture'
import { type Display, type Point, Screen } from './screen/Screen'
import {
  ancestorsOf,
  describe,
  flatten,
  givenProps,
  isControl,
  isInReach,
  isText,
  middleOf,
  nameOf,
  roleOf,
  textOf,
  type View,
  viewAt,
} from './screen/View'

export const SIZES = {
  large: { width: 390, height: 844 },
  small: { width: 320, height: 568 },
  unfolded: { width: 840, height: 900 },
}
const BARS = {
  android: { large: { top: 24, bottom: 48 }, small: { top: 24, bottom: 48 }, unfolded: { top: 24, bottom: 48 } },
  ios: { large: { top: 47, bottom: 34 }, small: { top: 20, bottom: 0 }, unfolded: { top: 24, bottom: 20 } },
}

const HOME_ZONE = 'Asia/Shanghai'

export interface PhoneOptions {
  os?: System
  size?: keyof typeof SIZES
  locale?: string
  fontScale?: number
  /** Without one, the application is new. */
  history?: History
  /** What is drawn: by default the application. With "none" the bundle is only loaded. */
  root?: 'main' | 'showroom' | 'planted' | 'none'
  rootProps?: object
}

type Name = string | RegExp
const matches = (text: string, name: Name) => (typeof name === 'string' ? text === name : name.test(text))

/** Longer than any movement, and than the guard against a double tap. */
const SETTLE_MS = 700
const STEP_MS = 50
const FRAME_MS = 16
/** A finger that has rested this long does not fling when it lifts. */
const REST_MS = 150

interface StrokeOptions {
  /** From the touch to the first move. */
  holdMs?: number
  flings?: boolean
  /** Taps this control or place right afterwards, while the script is too busy to draw what the stroke has changed. */
  thenTap?: Name | Point
}

/** Starts a phone for one test, at ten in the morning of 15 March 2026. Whatever it complains of fails the test. */
export async function startPhone(options: PhoneOptions = {}): Promise<NativePhone> {
  process.env.TZ = HOME_ZONE
  const toFake = ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] as const
  vi.useFakeTimers({ now: new Date('2026-03-15T10:00'), toFake: [...toFake] })
  const phone = new NativePhone(options)
  onTestFinished(() => {
    vi.useRealTimers()
    expect([...phone.problems]).toEqual([])
  })
  if (options.history) await storeHistory(phone.kit, options.history)
  await phone.restart()
  return phone
}

/** A release bundle, running on fakes of the native modules and laid out by Yoga. */
export class NativePhone {
  readonly os: System
  /** The database, the network and the server, as in a Node test. */
  readonly kit: TestPhone
  readonly problems = new Set<string>()
  screen!: Screen
  readonly settings: PhoneSettings

  private runtime!: Runtime
  private isReloadDue = false
  private readonly slots = new Map<Slot<unknown>, unknown>()

  constructor(private readonly options: PhoneOptions) {
    this.os = options.os ?? 'android'
    this.settings = { locale: options.locale ?? 'en-US', timeZone: HOME_ZONE }
    this.kit = new TestPhone({ os: this.os, server: createTestServer() })
  }

  get inside() {
    return this.runtime.inside
  }

  get services() {
    return this.inside.application().application.services
  }

  get routes(): RouteName[] {
    return this.inside.routes().appPages.map(({ name }) => name)
  }

  get route(): string | undefined {
    return this.inside.navigation().navigationRef.getCurrentRoute()?.name
  }

  /** What a fake keeps, to be read or prepared. */
  readonly kept = <T>(slot: Slot<T>): T => {
    if (!this.slots.has(slot)) this.slots.set(slot, slot())
    return this.slots.get(slot) as T
  }

  /** Ends the application without warning, and starts it again. */
  async restart(): Promise<void> {
    this.startScript()
    if (this.options.root !== 'none') await this.show()
  }

  private startScript(): void {
    const { size = 'large', fontScale = 1 } = this.options
    const { os, settings, kit, kept: keep } = this
    const display = { os, ...SIZES[size], insets: { left: 0, right: 0, ...BARS[os][size] }, fontScale }
    const complain = (problem: string) => void this.problems.add(problem.split('\n', 6).join('\n'))
    const reload = () => void (this.isReloadDue = true)
    vi.clearAllTimers()
    // The script keeps the zone that it starts in, as on a phone.
    process.env.TZ = settings.timeZone
    this.screen = new Screen(this.screen?.display ?? display, complain)
    this.runtime = loadBundle({ os, settings, screen: this.screen, kit, keep, reload, complain })
  }

  /** Opens a window on the application. */
  async show(): Promise<void> {
    this.startSurface()
    await this.settle(2 * SETTLE_MS)
  }

  private startSurface(): void {
    const { root = 'main', rootProps = {} } = this.options
    this.screen.tree.shown += 10
    const parameters = { rootTag: this.screen.tree.shown, initialProps: rootProps, fabric: true }
    this.runtime.RN$AppRegistry.runApplication(root === 'none' ? 'main' : root, parameters)
  }

  /** Android starts a task of the application, which needs no window for it. */
  async startTask(id: number, name: string, data: object): Promise<void> {
    this.runtime.RN$AppRegistry.startHeadlessTask(id, name, data)
    await this.settle()
  }

  /**
   * Android makes a new window while the script goes on. It ends the old surface before it starts the new one, or after
   * that.
   */
  async remakeWindow(order: 'old first' | 'new first'): Promise<void> {
    const old = this.screen.tree.shown
    const end = () => this.runtime.RN$stopSurface(old)
    if (order === 'old first') end()
    await this.settle()
    await this.show()
    if (order === 'new first') end()
    await this.settle()
  }

  /**
   * She folds the phone, changes something in its settings, or travels to another time zone, and comes back to the
   * application.
   */
  async change(to: Partial<PhoneSettings & Display>): Promise<void> {
    const { locale = this.settings.locale, timeZone = this.settings.timeZone, ...display } = to
    Object.assign(this.settings, { locale, timeZone })
    this.screen.resize(display)
    const window = windowOf(this.screen.display)
    const events = this.inside.systemEvents()
    events.emit('didUpdateDimensions', { window, screen: window })
    events.emit('appStateDidChange', { app_state: 'background' })
    await this.emit('appStateDidChange', { app_state: 'active' })
  }

  /** Lets time pass on the phone's clock, laying out whatever is drawn meanwhile. */
  async settle(ms = SETTLE_MS): Promise<void> {
    for (let passed = 0; passed < ms; passed += STEP_MS) {
      if (this.isReloadDue) {
        this.isReloadDue = false
        this.startScript()
        this.startSurface()
      }
      for (let round = 0; round < 10 && this.screen.flush(); round++) await vi.advanceTimersByTimeAsync(0)
      await vi.advanceTimersByTimeAsync(STEP_MS)
    }
  }

  /** Opens a route directly above the main tabs. */
  async open(name: RouteName, params?: object): Promise<void> {
    const { navigationRef } = this.inside.navigation()
    const tabs = navigationRef
      .getRootState()!
      .routes.slice(0, 1)
      .map(({ key }) => ({ key, name: 'Index' }))
    const routes = name === 'Index' ? tabs : [...tabs, { name, params }]
    navigationRef.resetRoot({ index: routes.length - 1, routes })
    await this.settle()
  }

  /** The views of a role that she can reach, in the order of the tree. */
  all(role: string, name: Name = /(?:)/): View[] {
    return this.inReach().filter((view) => roleOf(view) === role && matches(nameOf(view), name))
  }

  controls(): View[] {
    return this.inReach().filter(isControl)
  }

  texts(): string[] {
    return this.inReach().filter(isText).map(textOf)
  }

  /** Scrolls to a control and touches its middle. Of several with that name it takes the last, which lies in front. */
  async tap(target: Name | View, role?: string): Promise<void> {
    const control = this.find(target, role)
    this.screen.reveal(control)
    const middle = middleOf(control)
    const hit = viewAt(this.screen.root, middle.x, middle.y)
    if (!hit || ![hit, ...ancestorsOf(hit)].some(({ tag }) => tag === control.tag)) {
      throw new Error(`A finger on ${describe(control)} lands on ${hit ? describe(hit) : 'nothing'}.`)
    }
    await this.stroke([middle])
  }

  /** Drags the middle of a control by this many points. The finger rests before it lifts, unless it flings. */
  async drag(target: Name | View, { x = 0, y = 0 }: Partial<Point>, options?: StrokeOptions): Promise<void> {
    const control = this.find(target)
    this.screen.reveal(control)
    const from = middleOf(control)
    const places = [0, 0.1, 0.4, 0.7, 1].map((share) => ({ x: from.x + share * x, y: from.y + share * y }))
    await this.stroke(places, options)
  }

  /** Puts a finger down on the first of these places, moves it to each in turn, and lifts it. */
  async stroke(
    [first, ...others]: Point[],
    { holdMs = STEP_MS, flings = false, thenTap }: StrokeOptions = {},
  ): Promise<void> {
    const finger = new Finger(this.screen, this.tellGesture, first!)
    await vi.advanceTimersByTimeAsync(holdMs)
    for (const place of others) {
      finger.moveTo(place)
      await vi.advanceTimersByTimeAsync(FRAME_MS)
    }
    if (!flings) await this.settle(REST_MS)
    finger.lift()
    if (thenTap) {
      const next = typeof thenTap === 'object' && 'x' in thenTap ? thenTap : middleOf(this.find(thenTap))
      // What the gesture reports reaches the script, but React's own work waits.
      vi.runOnlyPendingTimers()
      new Finger(this.screen, this.tellGesture, next).lift()
    }
    await this.settle()
  }

  private readonly tellGesture: Tell = (detector, event, toWorklet) => {
    if (toWorklet) return this.inside.uiEvents().get(detector.tag)?.(event)
    const kind = event.allTouches ? 'TouchEvent' : event.oldState === undefined ? 'Event' : 'StateChange'
    this.screen.tree.emit(detector, `topGestureHandler${kind}`, event)
  }

  async type(field: Name, text: string): Promise<void> {
    this.screen.tree.emit(this.control(field, 'textbox'), 'topChange', { text, eventCount: 1 })
    await this.settle()
  }

  /** An event of the system, such as "hardwareBackPress" or "appStateDidChange". */
  async emit(event: string, payload?: object): Promise<void> {
    this.inside.systemEvents().emit(event, payload)
    await this.settle()
  }

  /** Closes what lies in front: by Android's back key, or by the screen reader's gesture for it on iOS. */
  async dismiss(): Promise<void> {
    if (this.os === 'android') return this.emit('hardwareBackPress')
    const dialog = this.inReach().findLast((view) => givenProps(view).onAccessibilityEscape)
    if (!dialog) throw new Error('Nothing on the screen can be dismissed.')
    this.screen.tree.emit(dialog, 'topAccessibilityEscape')
    await this.settle()
  }

  faults(): string[] {
    return [...new Set(findFaults(this.screen, this.inside.knownStyles()))]
  }

  /** Fails the test, at its end, on every fault of the screen as it stands. With SHOTS=1 it is drawn too. */
  async check(title: string): Promise<void> {
    for (const fault of this.faults()) this.problems.add(`${title}: ${fault}`)
    if (!process.env.SHOTS) return
    const folder = `phone/shots/${this.os}-${this.options.size ?? 'large'}`
    await savePicture(this.screen, `${folder}/${title.replace(/[^\p{L}\d]+/gu, '-')}.png`)
  }

  /** Checks what lies behind each tab, and behind the tabs that this brings up. */
  async checkTabs(title: string, seen = new Set<string>()): Promise<void> {
    const names = this.all('tab')
      .map(nameOf)
      .filter((name) => !seen.has(name))
    for (const name of names) seen.add(name)
    for (const name of names) {
      if (this.all('tab', name).length === 0) continue
      await this.tap(name, 'tab')
      await this.check(`${title} ${name}`)
      await this.checkTabs(`${title} ${name}`, seen)
    }
  }

  private inReach(): View[] {
    return flatten(this.screen.root, isInReach)
  }

  private find(target: Name | View, role?: string): View {
    if (typeof target === 'string' || target instanceof RegExp) return this.control(target, role)
    const view = this.screen.find(target)
    if (!view) throw new Error('That control has left the screen.')
    return view
  }

  private control(name: Name, role?: string): View {
    const controls = role ? this.all(role) : this.controls()
    const control = controls.findLast((view) => matches(nameOf(view), name))
    if (!control) throw new Error(`No control is named ${name}. There are: ${controls.map(describe).join(', ')}`)
    return control
  }
}
