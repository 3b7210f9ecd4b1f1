import { reloadAppAsync } from 'expo'
import { getCalendars } from 'expo-localization'

import type { TimeZone } from './types'

const readZone = () => getCalendars()[0].timeZone
let startedIn: string | null

export const timeZone: TimeZone = {
  note: () => void (startedIn = readZone()),
  hasChanged: () => readZone() !== startedIn,
  adopt: () => void reloadAppAsync('time zone'),
}
