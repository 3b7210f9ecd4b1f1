import { keyValueStore } from '../key-value'
import { createLinksStandIn } from './standIn'
import type { Links } from './types'

const standIn = createLinksStandIn(keyValueStore)

/** Web pages and e-mails are really opened, without access to this page. Everything else is only noted. */
export const links: Links = {
  ...standIn,
  async open(url) {
    await standIn.open(url)
    if (/^(https?|mailto):/i.test(url)) globalThis.open?.(url, '_blank', 'noopener,noreferrer')
  },
}
