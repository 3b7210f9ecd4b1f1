import { jsonSlot } from '../key-value/jsonSlot'
import type { KeyValueStore } from '../key-value/types'
import type { Links } from './types'

export const LINKS_STAND_IN_KEY = 'standIn.links'

export interface LinksStandInContent {
  /** The schemes for which the phone has an application. */
  schemes: string[]
  /** The installed Android packages. */
  packages: string[]
  /** Schemes and packages that are there, but fail to open. */
  failing: string[]
  opened: { url?: string; packageName?: string }[]
}

export const linksStandInContent = (store: KeyValueStore) =>
  jsonSlot<LinksStandInContent>(store, LINKS_STAND_IN_KEY, {
    schemes: ['http', 'https', 'mailto', 'market', 'itms-apps'],
    packages: [],
    failing: [],
    opened: [],
  })

const schemeOf = (url: string) => url.split(':')[0]!.toLowerCase()

/** The other applications of the browser and of tests. Nothing opens; what would have is noted. */
export function createLinksStandIn(store: KeyValueStore): Links {
  const { read, write } = linksStandInContent(store)

  function open(name: string, present: string[], visit: LinksStandInContent['opened'][number]): void {
    const { failing, opened } = read()
    if (!present.includes(name) || failing.includes(name)) throw new Error(`could not open ${name}`)
    write({ opened: [...opened, visit] })
  }

  return {
    canOpen: async (url) => read().schemes.includes(schemeOf(url)),
    open: async (url) => open(schemeOf(url), read().schemes, { url }),
    isInstalled: async (packageName) => read().packages.includes(packageName),
    openApp: async (packageName, url) => open(packageName, read().packages, { packageName, url }),
  }
}
