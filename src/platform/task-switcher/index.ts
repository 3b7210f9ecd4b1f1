import { AppState, Platform } from 'react-native'

import { onAppStateChange } from '../app-events'
import { getAndroidPackages } from '../links/androidPackages'
import type { TaskSwitcher } from './types'

export const taskSwitcher: TaskSwitcher = {
  // Fails when the window has just gone, and its picture with it.
  hidePicture: (isHidden) =>
    void getAndroidPackages()
      ?.hideRecentPicture(isHidden)
      .catch(() => {}),
  isPictureDue: () => Platform.OS === 'ios' && /^(inactive|background)$/.test(AppState.currentState ?? ''),
  subscribe: onAppStateChange,
}
