import { useSafeAreaFrame, useSafeAreaInsets } from 'react-native-safe-area-context'

import { adjustInsets, layoutFor } from './layoutFor'

/** The measures of the window as it is now: she folds and turns her phone, and splits its screen. */
export function useLayout() {
  return layoutFor(adjustInsets(useSafeAreaInsets()), useSafeAreaFrame())
}
