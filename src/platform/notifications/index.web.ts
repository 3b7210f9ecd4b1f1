import { keyValueStore } from '../key-value'
import { createNotificationsStandIn } from './standIn'
import type { LocalNotifications } from './types'

export const localNotifications: LocalNotifications = createNotificationsStandIn(keyValueStore)
