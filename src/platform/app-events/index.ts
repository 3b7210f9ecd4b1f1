import { AppState, type AppStateStatus } from 'react-native'

import type { AppEvents } from './types'

/** In the browser, a tab that becomes visible again counts as the return to the foreground. */
export const appEvents: AppEvents = {
  onForeground: (listener) =>
    onAppStateChange((state) => {
      if (state === 'active') listener()
    }),
  isInForeground: () => (AppState.currentState ?? 'active') === 'active',
}

/** For a view that must also know when she leaves. Returns a function that stops listening. */
export function onAppStateChange(listener: (state: AppStateStatus) => void): () => void {
  const subscription = AppState.addEventListener('change', listener)
  // Under Node there is no application state, and no subscription.
  return () => subscription?.remove()
}
