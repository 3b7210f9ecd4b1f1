import { jsonSlot } from '../key-value/jsonSlot'
import type { KeyValueStore } from '../key-value/types'
import type { WidgetStore } from './types'

export const WIDGET_STAND_IN_KEY = 'standIn.widget'

export interface WidgetStandInContent {
  /** The texts, by group and key. */
  groups: Partial<Record<string, Record<string, string>>>
  reloads: number
}

export const widgetStandInContent = (store: KeyValueStore) =>
  jsonSlot<WidgetStandInContent>(store, WIDGET_STAND_IN_KEY, { groups: {}, reloads: 0 })

/** The widget's store for the browser and for tests, which keeps its content in the given store. */
export function createWidgetStandIn(store: KeyValueStore, locatePicture: WidgetStore['locatePicture']): WidgetStore {
  const { read, write } = widgetStandInContent(store)
  return {
    async setItem(group, key, text) {
      const { groups } = read()
      write({ groups: { ...groups, [group]: { ...groups[group], [key]: text } } })
    },
    reloadAllTimelines: () => write({ reloads: read().reloads + 1 }),
    locatePicture,
  }
}
