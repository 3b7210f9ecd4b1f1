/*
 * Keeps values in the browser's local storage, or in memory where the script runs without a
 * window.
 */
import { createMemoryStore } from './memoryStore'
import type { KeyValueStore } from './types'

const browserStore: KeyValueStore = {
  get: (key) => localStorage.getItem(key),
  set: (key, value) => localStorage.setItem(key, value),
}

export const keyValueStore = typeof window === 'undefined' ? createMemoryStore() : browserStore
