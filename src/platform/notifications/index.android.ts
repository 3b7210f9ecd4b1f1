import type { LocalNotifications } from './types'

const refused = async () => ({ alert: false, badge: false, sound: false })
const nothingToDo = async () => {}

/** Android reminds through the calendar, so its build leaves out this module and the push service that comes with it. */
export const localNotifications: LocalNotifications = {
  checkPermissions: refused,
  requestPermissions: refused,
  schedule: () => Promise.reject(new Error('notifications are not linked on Android')),
  listPending: async () => [],
  cancel: nothingToDo,
  cancelAllPending: nothingToDo,
  removeAllDelivered: nothingToDo,
  setBadgeNumber: nothingToDo,
}
