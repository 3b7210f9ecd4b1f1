/** The picture of the application in the system's list of recent ones. It stays there after the application has ended. */
export interface TaskSwitcher {
  /** Android then leaves the picture empty, from Android 13 on. */
  hidePicture: (isHidden: boolean) => void
  /** iOS takes the picture of what is drawn when she leaves. True from just before that until she is back. */
  isPictureDue: () => boolean
  /** Tells when `isPictureDue` may have changed. Returns a function that stops listening. */
  subscribe: (listener: () => void) => () => void
}
