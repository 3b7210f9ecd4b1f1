import { CommonActions } from '@react-navigation/native'

import { navigationRef } from '@/framework/navigation/navigationRef'

declare global {
  var openRoute: (route: string, params?: object) => void
}

/** Lets a journey open any route. Only the journeys' own build holds this file. */
export function openJourneyDoor(): void {
  globalThis.openRoute = (route, params) => navigationRef.dispatch(CommonActions.navigate(route, params))
}
