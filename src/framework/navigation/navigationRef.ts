import { createNavigationContainerRef } from '@react-navigation/native'

import type { RouteParamList } from './pages'

/** For code outside the screens that opens one. It answers only while `isReady()`. */
export const navigationRef = createNavigationContainerRef<RouteParamList>()
