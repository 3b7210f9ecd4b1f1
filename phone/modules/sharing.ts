import { expoModule, type Fake } from '../native/Fake'

export const shared = (): object[] => []

export default (({ keep }) => ({
  ExpoSharing: expoModule({
    shareAsync: async (url: string, options: object) => void keep(shared).push({ url, ...options }),
  }),
})) satisfies Fake
