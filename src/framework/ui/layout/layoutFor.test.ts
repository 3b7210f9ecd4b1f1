/*
 * Runs raw insets through `adjustInsets` and then `layoutFor`, and compares selected measures.
 */
import { expect, test } from 'vitest'

import { adjustInsets, layoutFor } from './layoutFor'

// In the second case the bottom 34 shrinks to 19, so the tab bar gets 75 + 19 = 94, and 414 - 150
// = 264 is raised to 270.
test.each([
  {
    isIOS: false,
    top: 24,
    bottom: 48,
    width: 360,
    is: { navBarMarginTop: 39, tabBarHeight: 123, isNarrowScreen: true },
  },
  { isIOS: true, top: 47, bottom: 34, width: 414, is: { navBarMarginTop: 47, tabBarHeight: 94, modalWidth: 270 } },
  { isIOS: true, top: 20, bottom: 20, width: 450, is: { navBarMarginTop: 35, tabBarHeight: 95, modalWidth: 300 } },
])('insets $top and $bottom on a window $width wide', ({ isIOS, top, bottom, width, is }) => {
  const insets = adjustInsets({ top, bottom, left: 0, right: 0 }, isIOS)
  expect(layoutFor(insets, { x: 0, y: 0, width, height: 800 })).toMatchObject(is)
})
