/*
 * Values live in SQLite and are read and written synchronously, without waiting.
 */
import Storage from 'expo-sqlite/kv-store'

import type { KeyValueStore } from './types'

export const keyValueStore: KeyValueStore = {
  get: (key) => Storage.getItemSync(key),
  set: (key, value) => Storage.setItemSync(key, value),
}
