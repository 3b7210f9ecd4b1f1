import type { EdgeInsets } from 'react-native-safe-area-context'

import { DeviceUtil } from '../../util/DeviceUtil'

/** What a view at the bottom edge must keep free itself. On Android the root already ends above the navigation bar. */
export function bottomPadding({ bottom }: EdgeInsets): number {
  return DeviceUtil.isIOS ? bottom : 0
}
