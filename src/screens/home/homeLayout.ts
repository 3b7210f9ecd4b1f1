import { useSafeAreaFrame, useSafeAreaInsets } from 'react-native-safe-area-context'

import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'

export const HEADER_HEIGHT = LayoutConstants.navBarMarginTop + LayoutConstants.navBarHeight + 20
export const LEGEND_HEIGHT = 30
export const LEGEND_MARGIN = 10

const DRAWER_SHARE = 0.314

/** How the height of the window is shared out. The day drawer begins where the content ends. */
export function useHomeLayout() {
  const { width, height } = useSafeAreaFrame()
  const usableHeight = height - useSafeAreaInsets().bottom
  const drawerHeight = DRAWER_SHARE * usableHeight
  return { width, usableHeight, drawerHeight, contentHeight: usableHeight - HEADER_HEIGHT - drawerHeight }
}
