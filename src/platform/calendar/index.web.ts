import { keyValueStore } from '../key-value'
import { createCalendarStandIn } from './standIn'
import type { SystemCalendar } from './types'

export const systemCalendar: SystemCalendar = createCalendarStandIn(keyValueStore)
