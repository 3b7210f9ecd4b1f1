import {
  type CalendarTriggerInput,
  cancelAllScheduledNotificationsAsync,
  cancelScheduledNotificationAsync,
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

// A reminder that is due while she has the application open puts no number on its icon.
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
      identifier: userInfo.id,
      content: {
        title: alertTitle,
        body: alertBody,
        sound: !isSilent,
        badge: applicationIconBadgeNumber,
        data: userInfo,
      },
      trigger: atLocalTime(fireDate),
    })
  },

  listPending: async () => (await getAllScheduledNotificationsAsync()).map(({ identifier }) => identifier),
  cancel: cancelScheduledNotificationAsync,
  cancelAllPending: cancelAllScheduledNotificationsAsync,
  removeAllDelivered: dismissAllNotificationsAsync,

  async setBadgeNumber(count) {
    await setBadgeCountAsync(count)
  },
}

/**
 * A date and a clock time, which iOS reads in the time zone where she then is. An instant would wake her at night after a
 * flight.
 */
function atLocalTime(time: number): CalendarTriggerInput {
  // Such a trigger is accepted even when it can never fire.
  if (Math.floor(time / 1000) * 1000 <= Date.now()) throw new Error('its time has passed')
  const date = new Date(time)
  return {
    type: SchedulableTriggerInputTypes.CALENDAR,
    year: date.getFullYear(),
    month: date.getMonth() + 1,
    day: date.getDate(),
    hour: date.getHours(),
    minute: date.getMinutes(),
    second: date.getSeconds(),
  }
}

function toPermissions({ ios }: NotificationPermissionsStatus): NotificationPermissions {
  return { alert: ios?.allowsAlert === true, badge: ios?.allowsBadge === true, sound: ios?.allowsSound === true }
}
