import { AppState } from 'react-native'

/** In the browser, a tab that becomes visible again counts as the return to the foreground. */
export function onForeground(listener: () => void): () => void {
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'active') listener()
  })
  // Under Node there is no application state, and no subscription.
  return () => subscription?.remove()
}
