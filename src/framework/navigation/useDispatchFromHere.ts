import { type NavigationAction, useNavigation, useRoute } from '@react-navigation/native'

import type { Navigation } from './pages'

/**
 * For an action that comes after a wait. It is carried out as if this screen were still in front, so a step back never
 * closes another one that has come over it. Once this screen has gone, nothing happens.
 */
export function useDispatchFromHere(): (action: NavigationAction) => void {
  const navigation = useNavigation<Navigation>()
  const { key } = useRoute()
  return (action) => {
    const { key: target, routes } = navigation.getState()
    if (routes.some((route) => route.key === key)) navigation.dispatch({ source: key, ...action, target })
  }
}
