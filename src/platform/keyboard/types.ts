/** The keyboard on the screen. */
export interface SoftKeyboard {
  /** How much of the application it covers, from the bottom. On Android that ends above the navigation bar. */
  getHeight: () => number
  /** For a new window: Android does not say that the keyboard has gone with the old one. */
  forget: () => void
  subscribe: (onChange: () => void) => () => void
}
