import type { SystemCalendar } from '@/platform/calendar/types'
import type { Device } from '@/platform/device/types'
import type { LocalNotifications } from '@/platform/notifications/types'

import { NotificationImpCalendar } from './NotificationImpCalendar'
import { NotificationImpIOS } from './NotificationImpIOS'

export interface NotifyFacilities {
  device: Pick<Device, 'os'>
  systemCalendar: SystemCalendar
  localNotifications: LocalNotifications
}

/** How reminders reach the phone. Both kinds answer the permission calls; `os` tells which other calls there are. */
export type NotificationManager = NotificationImpCalendar | NotificationImpIOS

export function createNotificationManager(phone: NotifyFacilities): NotificationManager {
  return phone.device.os === 'ios'
    ? new NotificationImpIOS(phone.localNotifications)
    : new NotificationImpCalendar(phone.systemCalendar)
}
