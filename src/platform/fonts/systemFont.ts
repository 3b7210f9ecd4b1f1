/*
 * Keeps the choice of the phone's own font as a text in the key-value store.
 */
import { device } from '../device'
import { keyValueStore } from '../key-value'

const KEY = 'useSystemFont'
const isOffered = device.os === 'android'

export function getUseSystemFont(): boolean {
  try {
    // A choice never made reads as null and so counts as off.
    return isOffered && keyValueStore.get(KEY) === 'true'
  } catch {
    return false
  }
}

/** Android only; takes effect at the next start. */
export function setUseSystemFont(on: boolean): void {
  if (isOffered) keyValueStore.set(KEY, String(on))
}
