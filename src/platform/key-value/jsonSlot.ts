import type { KeyValueStore } from './types'

/**
 * One object kept as JSON under one key. It is read again every time, so that whoever else holds the store
 * (a test, a person at the browser's console) may change it, and may leave out the fields they do not care about.
 */
export function jsonSlot<T extends object>(store: KeyValueStore, key: string, initial: T) {
  const read = (): T => ({ ...initial, ...JSON.parse(store.get(key) ?? '{}') })
  const write = (change: Partial<T>): void => store.set(key, JSON.stringify({ ...read(), ...change }))
  return { read, write }
}
