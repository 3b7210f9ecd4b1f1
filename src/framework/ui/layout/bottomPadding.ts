import type { EdgeInsets } from 'react-native-safe-area-context'

import { DeviceUtil } from '../../util/DeviceUtil'

/** The space a view must keep free at the bottom edge. On Android the root already ends above the navigation bar. */
export function bottomPadding({ bottom }: EdgeInsets): number {
  return DeviceUtil.isIOS ? bottom : 0
}
