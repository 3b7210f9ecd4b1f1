import { CommonActions, StackActions } from '@react-navigation/native'

import { navigationRef } from '@/framework/navigation/navigationRef'

import { application } from './application'
import { getSampleParams } from './sampleParams'

declare global {
  var openRoute: (route: string, params?: object) => void
  /** Goes back to the tabs. */
  var closeRoutes: () => void
  /** Every row of the route table, with parameters that it can be opened with. */
  var listRoutes: () => { name: string; params?: object }[]
}

/** Lets a journey open any route. Only the journeys' own build holds this file. */
export function openJourneyDoor(): void {
  globalThis.openRoute = (route, params) => navigationRef.dispatch(CommonActions.navigate(route, params))
  globalThis.closeRoutes = () => navigationRef.dispatch(StackActions.popToTop())
  globalThis.listRoutes = () => {
    const samples = getSampleParams(application.services)
    return application.getPages().map(({ name }) => ({ name, params: samples[name] }))
  }
}
