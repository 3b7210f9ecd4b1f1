/** Android's back key; in the browser, Escape and the browser's own back. */
export interface BackKeySource {
  /**
   * Makes `onPress` our only listener, and the phone asks it before those that libraries have added so far. It returns
   * whether it used the key. An unused press leaves the application.
   */
  listen(onPress: () => boolean): void
}
