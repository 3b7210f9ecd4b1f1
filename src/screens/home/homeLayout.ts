import { useSafeAreaFrame, useSafeAreaInsets } from 'react-native-safe-area-context'

import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { TAB_BAR_HEIGHT } from '@/framework/ui/tab-bar/TabBar'

export const LEGEND_HEIGHT = 30
export const LEGEND_MARGIN = 10

const DRAWER_SHARE = 0.314
/** Room for its bar and one row of buttons. If that is more than its share, it covers the blank below the legend. */
const LEAST_DRAWER_HEIGHT = TAB_BAR_HEIGHT + 105
/** With less content than this, the panels have no row to spare under the picture. */
const LOW_CONTENT = 340

export const useHomeHeaderHeight = (): number => useLayout().headerMargin + LayoutConstants.navBarHeight + 20

/** How the height of the window is shared out. The day drawer begins where the content ends. */
export function useHomeLayout() {
  const { width, height } = useSafeAreaFrame()
  const headerHeight = useHomeHeaderHeight()
  const usableHeight = height - useSafeAreaInsets().bottom
  const share = DRAWER_SHARE * usableHeight
  const contentHeight = usableHeight - headerHeight - share
  const isLow = contentHeight < LOW_CONTENT
  return {
    width,
    headerHeight,
    isLow,
    drawerHeight: Math.max(share, LEAST_DRAWER_HEIGHT),
    contentHeight,
    /** Where the backup pill rests: under the picture, or on a low phone beside it, level with the header's strip. */
    pillTop: headerHeight + (isLow ? -53 : 50),
  }
}
