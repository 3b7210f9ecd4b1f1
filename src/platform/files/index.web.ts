/*
 * Browser downloads go through `fetch` and are kept in the key-value store.
 */
import { keyValueStore } from '../key-value'
import { createFilesStandIn } from './standIn'
import type { Files } from './types'

export const files: Files = createFilesStandIn(keyValueStore, (url, signal) => fetch(url, { signal }))
