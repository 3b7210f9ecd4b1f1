import { type NavigationAction, type Route, StackActions, useNavigation } from '@react-navigation/native'
import { useEffect, useEffectEvent } from 'react'

import { navigationRef } from './navigationRef'
import type { Navigation } from './pages'
import { useDispatchFromHere } from './useDispatchFromHere'

export interface LeaveGuard {
  /** Whether there is something to ask just now. */
  holds: () => boolean
  /** Asks her, does what her answer requires, and then calls `proceed`. Without that call the screen stays open. */
  ask: (proceed: () => void) => void
}

/**
 * Holds every removal of the screen, whether by the header's button, a back key, a gesture or other navigation, until
 * the guards have asked their questions one after the other. Each new attempt asks again.
 */
export function useLeaveGuard(...guards: LeaveGuard[]): void {
  const navigation = useNavigation<Navigation>()
  const dispatch = useDispatchFromHere()

  const hold = useEffectEvent((action: NavigationAction) => {
    if ('isForced' in action || !guards.some((guard) => guard.holds())) return false
    askInTurn(guards, () => dispatch(action))
    return true
  })

  useEffect(
    () =>
      navigation.addListener('beforeRemove', (event) => {
        if (hold(event.data.action)) event.preventDefault()
      }),
    [navigation],
  )
}

/** Closes the lowest screen that `isOver` picks, and all above it. No guard is asked. */
export function closeScreensFrom(isOver: (route: Route<string>) => boolean): void {
  const routes = (navigationRef.isReady() && navigationRef.getRootState()?.routes) || []
  const lowest = routes.findIndex(isOver)
  const action = { ...StackActions.pop(routes.length - lowest), isForced: true }
  if (lowest > 0) navigationRef.dispatch(action)
}

function askInTurn([guard, ...later]: LeaveGuard[], leave: () => void): void {
  if (!guard) leave()
  else if (guard.holds()) guard.ask(() => askInTurn(later, leave))
  else askInTurn(later, leave)
}
