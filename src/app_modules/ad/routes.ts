/*
 * Registers the application page with its route parameters and its title.
 */
import type { PageInfo } from '@/framework/navigation/pages'

import { getFixedT } from './AdI18n'
import { DefaultDetailApp, getVeltoApp } from './catalogue/VeltoApps'
import { VeltoAppInfo } from './detail/VeltoAppInfo'

declare module '@/framework/catalogue' {
  interface RouteParams {
    /** `pageDepth` counts the pages of this kind that stand under this one. */
    VeltoAppInfo: { appKey?: string; pageDepth?: number } | undefined
  }
}

export const adPages: PageInfo[] = [
  {
    name: 'VeltoAppInfo',
    getComponent: () => VeltoAppInfo,
    options: {
      // The title repeats the page's own fallback, so an unknown or missing key names the default
      // application in both places.
      getTitle: (language, params) =>
        getFixedT(language)(`ad.${(getVeltoApp(params?.appKey ?? '') ?? DefaultDetailApp).appKey}Name`),
    },
  },
]
