/*
 * Imitates a phone's notifications with one JSON record in a key-value store. Each method reads
 * the record afresh and hands back only the field it changes. No timer turns a pending
 * notification into a delivered one: each call compares `fireDate` with the clock.
 */
import { jsonSlot } from '../key-value/jsonSlot'
import type { KeyValueStore } from '../key-value/types'
import type { LocalNotification, LocalNotifications, NotificationPermissions } from './types'

export const NOTIFICATIONS_STAND_IN_KEY = 'standIn.notifications'

export interface NotificationsStandInContent {
  permission: 'undetermined' | 'authorized' | 'denied'
  /** What the person will say to the system's dialog; null leaves it open for ever. */
  answer: 'authorized' | 'denied' | null
  /** Those whose time has passed count as delivered, the others as pending. */
  scheduled: LocalNotification[]
  badgeNumber: number
}

export const notificationsStandInContent = (store: KeyValueStore) =>
  jsonSlot<NotificationsStandInContent>(store, NOTIFICATIONS_STAND_IN_KEY, {
    permission: 'undetermined',
    answer: 'authorized',
    scheduled: [],
    badgeNumber: 0,
  })

/** Notifications for the browser and for tests, which are kept in the given store and never shown. */
export function createNotificationsStandIn(store: KeyValueStore): LocalNotifications {
  const { read, write } = notificationsStandInContent(store)
  const isPending = ({ fireDate }: LocalNotification) => fireDate >= Date.now()

  // Drops only a pending notification with this id. If "a" was due at 9:00 and again at 18:00,
  // then at noon the 9:00 one stays, because it counts as delivered.
  const listWithout = (id: string) => read().scheduled.filter((item) => !isPending(item) || item.userInfo.id !== id)

  async function checkPermissions(): Promise<NotificationPermissions> {
    const allowed = read().permission === 'authorized'
    return { alert: allowed, badge: allowed, sound: allowed }
  }

  return {
    checkPermissions,

    async requestPermissions() {
      const { permission, answer } = read()
      if (permission === 'undetermined') {
        // This promise never settles, like a dialog nobody answers, so the permission stays
        // undetermined and a caller's await does not return.
        if (answer === null) return new Promise<never>(() => {})
        write({ permission: answer })
      }
      return checkPermissions()
    },

    async schedule(notification) {
      // The phone's trigger carries no milliseconds, so the time is cut to its whole second first.
      // At 12:00:05.200 a time of 12:00:05.900 becomes 12:00:05.000 and is refused.
      if (Math.floor(notification.fireDate / 1000) * 1000 <= Date.now()) throw new Error('its time has passed')
      write({ scheduled: [...listWithout(notification.userInfo.id), notification] })
    },

    listPending: async () =>
      read()
        .scheduled.filter(isPending)
        .map(({ userInfo }) => userInfo.id),
    cancel: async (id) => write({ scheduled: listWithout(id) }),
    cancelAllPending: async () => write({ scheduled: read().scheduled.filter((item) => !isPending(item)) }),
    removeAllDelivered: async () => write({ scheduled: read().scheduled.filter(isPending) }),
    setBadgeNumber: async (badgeNumber) => write({ badgeNumber }),
  }
}
