/*
 * Values last only as long as the store object, and each store has its own.
 */
import type { KeyValueStore } from './types'

export function createMemoryStore(): KeyValueStore {
  const values = new Map<string, string>()
  return {
    get: (key) => values.get(key) ?? null,
    set: (key, value) => void values.set(key, value),
  }
}
