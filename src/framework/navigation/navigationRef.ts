import { createNavigationContainerRef } from '@react-navigation/native'

import type { RouteParamList } from './pages'

/** For code outside the screens that opens a screen. Use it only while `isReady()`. */
export const navigationRef = createNavigationContainerRef<RouteParamList>()

/** Calls `listener` after every change of the open screens. Returns how to stop that. */
export const followRoute = (listener: () => void): (() => void) => navigationRef.addListener('state', listener)
