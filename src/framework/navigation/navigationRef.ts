import { CommonActions, createNavigationContainerRef } from '@react-navigation/native'

import type { RouteName } from '../catalogue'
import type { RouteParamList } from './pages'

/** For code outside the screens that opens one. It answers only while `isReady()`. */
export const navigationRef = createNavigationContainerRef<RouteParamList>()

/** For a link, which can arrive while the application is still starting. */
export function openWhenReady(route: RouteName): void {
  const open = () => navigationRef.dispatch(CommonActions.navigate(route))
  if (navigationRef.isReady()) return open()
  const onReady = () => {
    navigationRef.removeListener('ready', onReady)
    open()
  }
  navigationRef.addListener('ready', onReady)
}
