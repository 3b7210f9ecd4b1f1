import { createNavigationContainerRef } from '@react-navigation/native'

import type { RouteParamList } from './pages'

/** For code outside the screens that opens a screen. Use it only while `isReady()`. */
export const navigationRef = createNavigationContainerRef<RouteParamList>()
