import { keyValueStore } from '../key-value'
import { createSecureStoreStandIn } from './standIn'
import type { SecureStore } from './types'

export const secureStore: SecureStore = createSecureStoreStandIn(keyValueStore)
