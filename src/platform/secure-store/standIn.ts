import { jsonSlot } from '../key-value/jsonSlot'
import type { KeyValueStore } from '../key-value/types'
import type { SecureStore } from './types'

export const SECURE_STORE_STAND_IN_KEY = 'standIn.secureStore'

export interface SecureStoreStandInContent {
  secrets: Record<string, string>
  /** Makes every call fail. */
  broken: boolean
}

export const secureStoreStandInContent = (store: KeyValueStore) =>
  jsonSlot<SecureStoreStandInContent>(store, SECURE_STORE_STAND_IN_KEY, { secrets: {}, broken: false })

/** The secure store for the browser and for tests. It protects nothing: its content lies in the given store. */
export function createSecureStoreStandIn(store: KeyValueStore): SecureStore {
  const { read, write } = secureStoreStandInContent(store)

  function open() {
    const { secrets, broken } = read()
    if (broken) throw new Error('secure store not available')
    return secrets
  }

  return {
    get: async (key) => open()[key] ?? null,
    set: async (key, secret) => write({ secrets: { ...open(), [key]: secret } }),
    async remove(key) {
      const { [key]: _removed, ...secrets } = open()
      write({ secrets })
    },
  }
}
