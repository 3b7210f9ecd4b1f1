import type { StackNavigationOptions, StackNavigationProp, StackScreenProps } from '@react-navigation/stack'
import type { ComponentType } from 'react'

import type { RouteName, RouteParams } from '../catalogue'
import type { KnownLang } from '../constants'

/** `RouteParams` as a closed type, which is what the navigation library asks for. */
export type RouteParamList = { [K in RouteName]: RouteParams[K] }

export type Navigation = StackNavigationProp<RouteParamList>
export type ScreenProps<K extends RouteName> = StackScreenProps<RouteParamList, K>

export type PageOptions<Params = unknown> = StackNavigationOptions & {
  /** The header slides in before the screen is built, so its title comes from here. A new language calls it again. */
  getTitle?: (language: KnownLang, params: Params) => string
}

export type PageInfo = {
  [K in RouteName]: {
    name: K
    /** Called when the screen is first opened. Its modules do not run before that. */
    getComponent: () => ComponentType<ScreenProps<K>>
    options: PageOptions<RouteParams[K]>
  }
}[RouteName]
