import { AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY, deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store'

import type { SecureStore } from './types'

// The widget's task may start the application while the phone is locked.
const options = { keychainAccessible: AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY }

export const secureStore: SecureStore = {
  get: (key) => getItemAsync(key, options),
  set: (key, secret) => setItemAsync(key, secret, options),
  remove: (key) => deleteItemAsync(key, options),
}
