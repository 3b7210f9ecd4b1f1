/** How the phone tells the application that it is wanted. Links are not read: one only brings it to the front. */
export interface AppEvents {
  /** Answers how to stop listening. */
  onForeground: (listener: () => void) => () => void
  isInForeground(): boolean
}
