import { keyValueStore } from '../key-value'
import { createLinksStandIn } from './standIn'
import type { Links } from './types'

const standIn = createLinksStandIn(keyValueStore)

/** A page or a letter is really opened, and gets no handle on this page. All else is only noted. */
export const links: Links = {
  ...standIn,
  async open(url) {
    await standIn.open(url)
    if (/^(https?|mailto):/i.test(url)) globalThis.open?.(url, '_blank', 'noopener,noreferrer')
  },
}
