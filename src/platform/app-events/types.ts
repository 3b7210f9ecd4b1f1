/** Tells when the application comes to the front. A link that opens it does no more than that: it is not read. */
export interface AppEvents {
  /** Returns a function that stops listening. */
  onForeground: (listener: () => void) => () => void
  isInForeground(): boolean
}
