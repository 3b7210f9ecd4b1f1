import { keyValueStore } from '../key-value'
import { jsonSlot } from '../key-value/jsonSlot'
import type { ShareContent, ShareSheet } from './types'

const { read, write } = jsonSlot<{ shared: ShareContent[] }>(keyValueStore, 'standIn.shareSheet', { shared: [] })

/** Few computers have a share sheet, so the picture is downloaded. What was shared is noted for tests. */
export const shareSheet: ShareSheet = {
  async open(content) {
    write({ shared: [...read().shared, content] })
    const download = new URL(content.url).hash.slice(1)
    Object.assign(document.createElement('a'), { href: content.url, download }).click()
  },
}
