import { Dimensions, type ViewInstance } from 'react-native'

import { device } from '@/platform/device'
import { getUseSystemFont, setUseSystemFont } from '@/platform/fonts/systemFont'
import { viewCapture } from '@/platform/view-capture'

const { width, height } = Dimensions.get('window')
const isIOS = device.os === 'ios'

/** Facts about the phone that layouts need. Sizes are those of the window at start. */
export const DeviceUtil = {
  os: device.os,
  isIOS,
  isAndroid: !isIOS,
  brand: device.brand,
  model: device.model,
  width,
  height,
  isIphoneX: isIOS && [216, 217].includes(Math.floor((height / width) * 100)),
  isLongScreen: height >= 800,
  isNarrowScreen: width <= 360,

  /** The usable size, which on Android differs from the window by the system bars. The root view keeps it true. */
  displayWidth: width,
  displayHeight: height,

  isVIVO: (): boolean => !isIOS && device.brand.toLowerCase().includes('vivo'),

  /** Answers the address of a new PNG file that shows the view. */
  takeSnapshot: (view: ViewInstance): Promise<string> => viewCapture.toPng(view, `Quorvane-${Date.now()}.png`),

  getUseSystemFont,
  setUseSystemFont,
}
