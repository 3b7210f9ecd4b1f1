import type { SystemCalendar } from '@/platform/calendar/types'
import type { OperatingSystem } from '@/platform/device/types'
import type { LocalNotifications } from '@/platform/notifications/types'

import { NotificationImpCalendar } from './NotificationImpCalendar'
import { NotificationImpIOS } from './NotificationImpIOS'

export interface NotifyFacilities {
  os: OperatingSystem
  systemCalendar: SystemCalendar
  localNotifications: LocalNotifications
}

/** How reminders reach the phone. Both kinds answer the permission calls; `os` tells which other calls there are. */
export type NotificationManager = NotificationImpCalendar | NotificationImpIOS

export function createNotificationManager({
  os,
  systemCalendar,
  localNotifications,
}: NotifyFacilities): NotificationManager {
  return os === 'ios' ? new NotificationImpIOS(localNotifications) : new NotificationImpCalendar(systemCalendar)
}
