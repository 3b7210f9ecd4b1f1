import type { TestPhone } from '@/shell/testing/TestPhone'

import type { System } from '../bundle/build'
import type { Screen } from '../screen/Screen'

export interface PhoneSettings {
  locale: string
  timeZone: string
}

/** What a fake may use of the phone that it runs on. */
export interface Hardware {
  os: System
  /** What she can change in the phone's settings while the application runs. */
  settings: PhoneSettings
  screen: Screen
  /** The database, the network and the server, as in a Node test. */
  kit: TestPhone
  /** Something that outlives the application, such as the calendar's events. A test reads it with `phone.kept`. */
  keep: <T>(slot: Slot<T>) => T
  /** Ends the script and starts it anew, in the same process. */
  reload: () => void
  /** Fails the test, even where the application would swallow an exception. */
  complain: (problem: string) => void
}

/** Makes the first content of something that the phone keeps. The function itself is the key. */
export type Slot<T> = () => T

/** Native modules by their names, made anew for each start. `null` is one that this build does not have. */
export type Fake = (hardware: Hardware) => Record<string, object | null>

export const nothing = () => {}
export const done = async () => {}

/** Work of a native thread. The script has its turn before the answer comes. */
export async function elsewhere<T>(work: () => T): Promise<T> {
  await new Promise(setImmediate)
  const answer = work()
  await new Promise(setImmediate)
  return answer
}

/** A module whose work no test looks at: whatever else is called on it does nothing. */
export function quiet(members: object = {}): object {
  return new Proxy(members, {
    get: (own, name) => (name in own || name === 'then' || name === '__esModule' ? Reflect.get(own, name) : nothing),
  })
}

export const withConstants = (constants: object, members?: object) =>
  quiet({ getConstants: () => constants, ...members })

/** The base of Expo's modules and shared objects. */
export class Emitter {
  addListener() {
    return { remove: nothing }
  }

  removeListener() {}
  removeAllListeners() {}
  release() {}
}

export const expoModule = (members: object = {}): object => Object.assign(new Emitter(), members)
