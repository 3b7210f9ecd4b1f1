import { expoModule, type Fake } from '../native/Fake'

/** Its entries are those of the test phone, where a history that is signed in puts its token. */
export default (({ kit: { secureStore } }) => ({
  ExpoSecureStore: expoModule({
    getValueWithKeyAsync: (key: string) => secureStore.get(key),
    setValueWithKeyAsync: (secret: string, key: string) => secureStore.set(key, secret),
    deleteValueWithKeyAsync: (key: string) => secureStore.remove(key),
  }),
})) satisfies Fake
