import { onForeground } from './foreground'
import type { AppEvents } from './types'

// The link that opens the application stands in the page's address (?link=widget://…);
// later links arrive as the event "link" of the window, with the link as its detail.
export const appEvents: AppEvents = {
  onForeground,
  getInitialURL: async () => new URLSearchParams(location.search).get('link'),
  onURL(listener) {
    const handle = (event: Event) => listener(String((event as CustomEvent<unknown>).detail))
    window.addEventListener('link', handle)
    return () => window.removeEventListener('link', handle)
  },
}
