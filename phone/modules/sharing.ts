/*
 * Notes what the application shares, with its options, and refuses an address that is not among
 * the stored files.
 */
import { expoModule, type Fake } from '../native/Fake'
import { storedFiles } from './fileSystem'

export const shared = (): object[] => []

export default (({ keep }) => ({
  ExpoSharing: expoModule({
    async shareAsync(url: string, options: object) {
      if (!keep(storedFiles).has(url)) throw new Error(`Not allowed to read ${url}`)
      keep(shared).push({ url, ...options })
    },
  }),
})) satisfies Fake
