export interface NotificationPermissions {
  alert: boolean
  badge: boolean
  sound: boolean
}

export interface LocalNotification {
  alertTitle: string
  alertBody: string
  /** Shown when the clock shows this time, in whatever time zone she then is. */
  fireDate: number
  isSilent: boolean
  userInfo: { id: string }
  applicationIconBadgeNumber: number
}

/** The notifications that iOS shows at a set time, whether or not the application runs. */
export interface LocalNotifications {
  checkPermissions(): Promise<NotificationPermissions>
  /** The system shows its dialog the first time only; later it returns what she has decided. */
  requestPermissions(): Promise<NotificationPermissions>
  /**
   * Takes the place of a pending one with the same id. Fails for a time that has passed, or that comes within the second.
   */
  schedule(notification: LocalNotification): Promise<void>
  /** Their ids. */
  listPending(): Promise<string[]>
  cancel(id: string): Promise<void>
  cancelAllPending(): Promise<void>
  removeAllDelivered(): Promise<void>
  setBadgeNumber(count: number): Promise<void>
}
