import { keyValueStore } from '../key-value'
import { jsonSlot } from '../key-value/jsonSlot'
import type { SystemSettings } from './types'

const { read, write } = jsonSlot(keyValueStore, 'standIn.systemSettings', { timesOpened: 0 })

/** A browser has no such page, so the visit is only counted. */
export const systemSettings: SystemSettings = {
  openAppPage: async () => write({ timesOpened: read().timesOpened + 1 }),
}
