import type { OperatingSystem } from '@/platform/device/types'

import { createTestServer } from '../../../server/testing/testServer'
import { TestPhone } from './TestPhone'

export type Mishap = 'a failure' | 'a kill'

/** A phone on which one call to the database, the secure store, the calendar or the notifications goes wrong. */
export function createUnluckyPhone(os: OperatingSystem) {
  const phone = new TestPhone({ os, server: createTestServer() })
  const { promise: killed, resolve: kill } = Promise.withResolvers<void>()
  const luck = { mishap: 'a failure' as Mishap, stepsLeft: Infinity }

  function watch<T extends object>(facility: T): T {
    for (const [name, call] of Object.entries(facility)) {
      Reflect.set(facility, name, (...args: unknown[]) => {
        const steps = luck.stepsLeft--
        if (luck.mishap === 'a kill' && steps <= 0) return new Promise(() => kill())
        // A notification that iOS refuses is left out by design.
        return steps === 0 && name !== 'schedule' ? Promise.reject(new Error('out of order')) : call(...args)
      })
    }
    return facility
  }
  const open = phone.sqlite.open.bind(phone.sqlite)
  phone.sqlite.open = async (name) => watch(await open(name))
  watch(phone.secureStore)
  watch(phone.systemCalendar)
  watch(phone.localNotifications)
  return { phone, luck, killed }
}
