/*
 * Keeps files as entries of one JSON object in the store. A download adds an entry, `locate` looks
 * it up, and `removeAll` writes back what remains.
 */
import { jsonSlot } from '../key-value/jsonSlot'
import type { KeyValueStore } from '../key-value/types'
import type { Files } from './types'

export const FILES_STAND_IN_KEY = 'standIn.files'

/** The documents folder for the browser and for tests. The store keeps each file as a data URL under its path. */
export function createFilesStandIn(
  store: KeyValueStore,
  get: (url: string, signal?: AbortSignal) => Promise<Response>,
): Files {
  const { read, write } = jsonSlot<Record<string, string>>(store, FILES_STAND_IN_KEY, {})
  return {
    async download(url, path, signal) {
      const response = await get(url, signal)
      const bytes = new Uint8Array(await response.arrayBuffer())
      // `btoa` accepts only characters up to 255, so each byte becomes one character first.
      const content = btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
      // `write` merges this into what is stored: other files stay, and a file at the same path is
      // replaced.
      write({ [path]: `data:${response.headers.get('content-type') ?? ''};base64,${content}` })
      return { status: response.status, bytesWritten: bytes.length }
    },
    locate: (path) => read()[path] ?? path,
    async removeAll(pathPrefix) {
      const others = Object.entries(read()).filter(([path]) => !path.startsWith(pathPrefix))
      // This goes past `write`, whose merge would bring the removed files back.
      store.set(FILES_STAND_IN_KEY, JSON.stringify(Object.fromEntries(others)))
    },
  }
}
