import type { EdgeInsets, Rect } from 'react-native-safe-area-context'

import { DeviceUtil } from '../../util/DeviceUtil'
import { LayoutConstants } from './LayoutConstants'

/** Lets content come closer to the home indicator than iOS suggests, and keeps it further from a low status bar. */
export function adjustInsets({ top, bottom, ...sides }: EdgeInsets, isIOS = DeviceUtil.isIOS): EdgeInsets {
  return {
    ...sides,
    top: top < 45 ? top + 15 : top,
    bottom: isIOS && bottom > 20 ? Math.max(bottom - 15, 10) : bottom,
  }
}

/** The standard measures for a safe area with adjusted insets. */
export function layoutFor(insets: EdgeInsets, frame: Rect) {
  const isNarrowScreen = frame.width <= 360
  const isLongScreen = frame.height >= 800
  return {
    ...LayoutConstants,
    insets,
    frame,
    screenWidth: frame.width,
    screenHeight: frame.height,
    isNarrowScreen,
    isLongScreen,
    /** The space above the header of a screen, unless the status bar needs more. */
    headerMargin: isLongScreen ? 40 : 25,
    // On a tablet, lines as long as the window would be hard to read.
    modalWidth: Math.max(270, Math.min(400, frame.width - (isNarrowScreen ? 100 : 150))),
    navBarHeight: 40,
    navBarMarginTop: insets.top,
    tabBarHeight: LayoutConstants.tabBarHeight + insets.bottom,
    tabBarPaddingBottom: insets.bottom,
  }
}
