/*
 * Starts the release bundle in a fresh `node:vm` context and returns that context's global object,
 * through which a test reaches the application. The fakes are made anew from the hardware at each
 * start and merged into one table, which the script sees both as `nativeModuleProxy` and as
 * `expo.modules`. The fakes' files and the compiled script are loaded once and shared by later
 * starts.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { createContext, runInContext, Script } from 'node:vm'

import { LACKING } from '../../scripts/lint/hermesBuiltIns.ts'
import { bundleFile, type System } from '../bundle/build'
import type { Inside } from '../bundle/entry'
import { Emitter, type Fake, type Hardware, nothing } from './Fake'

/**
 * The globals that the bundle is expected to leave behind. `loadBundle` only casts to this type
 * and checks nothing.
 */
export interface Runtime {
  inside: Inside
  RN$AppRegistry: {
    runApplication(name: string, parameters: object): void
    startHeadlessTask(id: number, name: string, data: object): void
  }
  RN$stopSurface(rootTag: number): void
}

/**
 * Each file in the folder is taken for a fake, so each needs a default export that is one.
 */
const files = readdirSync(new URL('../modules', import.meta.url)).map((file) => file.replace(/\.ts$/, ''))
const fakes: Fake[] = await Promise.all(files.map(async (name) => (await import(`../modules/${name}.ts`)).default))
const scripts: Partial<Record<System, Script>> = {}

const NOT_IN_HERMES = [...LACKING, 'Iterator.prototype.take', 'Iterator.prototype.drop']
const ERROR_LEVEL = 3

/** Runs a release bundle in a world of its own, among the globals that React Native and Expo set up before it. */
export function loadBundle(hardware: Hardware): Runtime {
  const modules = findModules(hardware)
  const world = createContext({
    // The test's own clock and timers, which it has stopped and moves by hand.
    Date,
    setTimeout,
    clearTimeout,
    setInterval,
    clearInterval,
    // Built on the test's timer, so moving the clock by 16 ms also draws a frame.
    requestAnimationFrame: (draw: (time: number) => void) => setTimeout(() => draw(Date.now()), 16),
    cancelAnimationFrame: clearTimeout,
    TextEncoder,
    atob,
    btoa,
    HermesInternal: { hasPromise: () => true, enablePromiseRejectionTracker: nothing },
    RN$Bridgeless: true,
    RN$registerCallableModule: nothing,
    nativePerformanceNow: () => Date.now(),
    // Messages below level 3 are dropped; the others fail the test.
    nativeLoggingHook: (text: string, level: number) => level >= ERROR_LEVEL && hardware.complain(`Logged: ${text}`),
    nativeModuleProxy: modules,
    nativeFabricUIManager: hardware.screen.tree.manager,
    __nativeComponentRegistry__hasComponent: () => true,
    expo: {
      modules,
      EventEmitter: Emitter,
      NativeModule: Emitter,
      SharedObject: Emitter,
      SharedRef: Emitter,
      getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
      uuidv4: () => crypto.randomUUID(),
      reloadAppAsync: async () => hardware.reload(),
    },
  })
  // A new context has all built-ins of Node's engine. These have to go before the bundle runs, or
  // code that relies on them would pass here.
  runInContext(NOT_IN_HERMES.map((name) => `delete globalThis.${name}`).join(';'), world)
  const filename = bundleFile(hardware.os)
  // Read and compiled at the first start for each system. A bundle that is rebuilt later in the
  // same process is not picked up.
  const script = (scripts[hardware.os] ??= new Script(readFileSync(filename, 'utf8'), { filename }))
  script.runInContext(world, { displayErrors: false })
  return world as Runtime
}

function findModules(hardware: Hardware): object {
  // If two fakes give the same name, the later file wins.
  const modules: ReturnType<Fake> = Object.assign({}, ...fakes.map((fake) => fake(hardware)))
  return new Proxy(modules, {
    get(_, name) {
      if (typeof name !== 'string') return undefined
      // A module that is null counts as present, so only a name that no fake lists is reported.
      if (!(name in modules)) hardware.complain(`The native module "${name}" has no fake. Add one to phone/modules/.`)
      return modules[name]
    },
  })
}
