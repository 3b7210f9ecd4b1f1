import { AppState } from 'react-native'

import type { AppEvents } from './types'

/** In the browser, a tab that becomes visible again counts as the return to the foreground. */
export const appEvents: AppEvents = {
  onForeground(listener) {
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') listener()
    })
    // Under Node there is no application state, and no subscription.
    return () => subscription?.remove()
  },
  isInForeground: () => (AppState.currentState ?? 'active') === 'active',
}
