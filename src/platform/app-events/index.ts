import { Linking } from 'react-native'

import { onForeground } from './foreground'
import type { AppEvents } from './types'

export const appEvents: AppEvents = {
  onForeground,
  getInitialURL: () => Linking.getInitialURL().then((url) => url ?? null),
  onURL(listener) {
    const subscription = Linking.addEventListener('url', ({ url }) => listener(url))
    return () => subscription.remove()
  },
}
