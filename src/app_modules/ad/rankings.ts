import { isNumber, isObject } from '@/framework/util/shapes'

import { type AppKey, getVeltoApp, VeltoApps } from './catalogue/VeltoApps'

/** Where a list is shown: on the Discovery tab, or under an application's page. */
export type AdPos = 'appHome' | 'appDetail'

export interface RankedApp {
  appKey: AppKey
  /** The highest comes first. */
  weight: number
}

export type Rankings = Record<AdPos, readonly RankedApp[]>

const everyApp = VeltoApps.map(({ appKey }) => ({ appKey, weight: 100 }))

/** In use from every start until the server has answered. */
export const DefaultVeltoApps: Rankings = { appHome: everyApp, appDetail: everyApp }

/** Of the server's list, the first entry for each application that this version knows. */
export function readRanking(sent: unknown): RankedApp[] {
  if (!Array.isArray(sent)) throw new Error('get response error')
  const weights = new Map<AppKey, number>()
  for (const { appKey, weight } of sent.filter(isObject)) {
    const app = getVeltoApp(appKey)
    if (app && !weights.has(app.appKey)) weights.set(app.appKey, isNumber(weight) ? weight : 0)
  }
  return Array.from(weights, ([appKey, weight]) => ({ appKey, weight }))
}
