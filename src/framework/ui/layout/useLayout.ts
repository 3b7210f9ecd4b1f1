import { useSafeAreaFrame, useSafeAreaInsets } from 'react-native-safe-area-context'

import { adjustInsets, layoutFor } from './layoutFor'

/** Measures that follow the live safe area, unlike `LayoutConstants`, from which some of them differ. */
export function useLayout() {
  return layoutFor(adjustInsets(useSafeAreaInsets()), useSafeAreaFrame())
}
