import type { ViewInstance } from 'react-native'

import { device } from '@/platform/device'
import { getUseSystemFont, setUseSystemFont } from '@/platform/fonts/systemFont'
import { viewCapture } from '@/platform/view-capture'

const isIOS = device.os === 'ios'

/** Facts about the phone that never change. Sizes do: a component has them from `useLayout`. */
export const DeviceUtil = {
  os: device.os,
  isIOS,
  isAndroid: !isIOS,
  brand: device.brand,
  model: device.model,

  isVIVO: (): boolean => !isIOS && device.brand.toLowerCase().includes('vivo'),

  /** Answers the address of a new PNG file that shows the view. */
  takeSnapshot: (view: ViewInstance): Promise<string> => viewCapture.toPng(view, `Quorvane-${Date.now()}.png`),

  getUseSystemFont,
  setUseSystemFont,
}
