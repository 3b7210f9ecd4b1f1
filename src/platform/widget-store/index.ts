import { Image, NativeModules } from 'react-native'

import type { WidgetStore } from './types'

// Both come with the widget's own native code, which is not part of this project.
const native: {
  WidgetSharedStore?: Pick<WidgetStore, 'setItem'> | null
  RNWidgetCenter?: Pick<WidgetStore, 'reloadAllTimelines'> | null
} = NativeModules

export const widgetStore: WidgetStore = {
  async setItem(group, key, text) {
    await native.WidgetSharedStore?.setItem(group, key, text)
  },
  reloadAllTimelines: () => native.RNWidgetCenter?.reloadAllTimelines(),
  locatePicture: (picture) => Image.resolveAssetSource(picture)?.uri ?? '',
}
