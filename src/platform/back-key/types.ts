/** Android's back key; in the browser, Escape and the browser's own back. */
export interface BackKeySource {
  /**
   * Makes `onPress` the one listener, ahead of any that a library has added so far. It answers whether it used the
   * key; an unused press leaves the application.
   */
  listen(onPress: () => boolean): void
}
