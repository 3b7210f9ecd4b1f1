import { expoModule, type Fake } from '../native/Fake'

/** It keeps its entries where a history that is signed in puts them. */
export default (({ kit: { secureStore } }) => ({
  ExpoSecureStore: expoModule({
    getValueWithKeyAsync: (key: string) => secureStore.get(key),
    setValueWithKeyAsync: (secret: string, key: string) => secureStore.set(key, secret),
    deleteValueWithKeyAsync: (key: string) => secureStore.remove(key),
  }),
})) satisfies Fake
