import {
  cancelAllScheduledNotificationsAsync,
  dismissAllNotificationsAsync,
  getAllScheduledNotificationsAsync,
  getPermissionsAsync,
  type NotificationPermissionsStatus,
  requestPermissionsAsync,
  SchedulableTriggerInputTypes,
  scheduleNotificationAsync,
  setBadgeCountAsync,
  setNotificationHandler,
} from 'expo-notifications'

import type { LocalNotifications, NotificationPermissions } from './types'

// Without this handler, a reminder that is due while the application is open would never be shown.
setNotificationHandler({
  handleNotification: async () => ({
    shouldShowBanner: true,
    shouldShowList: true,
    shouldPlaySound: true,
    shouldSetBadge: false,
  }),
})

export const localNotifications: LocalNotifications = {
  checkPermissions: async () => toPermissions(await getPermissionsAsync()),

  requestPermissions: async () =>
    toPermissions(await requestPermissionsAsync({ ios: { allowAlert: true, allowBadge: true, allowSound: true } })),

  async schedule({ alertTitle, alertBody, fireDate, isSilent, userInfo, applicationIconBadgeNumber }) {
    await scheduleNotificationAsync({
      content: {
        title: alertTitle,
        body: alertBody,
        sound: !isSilent,
        badge: applicationIconBadgeNumber,
        data: userInfo,
      },
      trigger: { type: SchedulableTriggerInputTypes.DATE, date: fireDate },
    })
  },

  countPending: async () => (await getAllScheduledNotificationsAsync()).length,
  cancelAllPending: cancelAllScheduledNotificationsAsync,
  removeAllDelivered: dismissAllNotificationsAsync,

  async setBadgeNumber(count) {
    await setBadgeCountAsync(count)
  },
}

function toPermissions({ ios }: NotificationPermissionsStatus): NotificationPermissions {
  return { alert: ios?.allowsAlert === true, badge: ios?.allowsBadge === true, sound: ios?.allowsSound === true }
}
