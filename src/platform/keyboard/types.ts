/** The keyboard on the screen. */
export interface SoftKeyboard {
  /** How much it covers at the bottom of the screen, the safe-area inset included; 0 while it is hidden. */
  getHeight: () => number
  /** For a new window: Android does not say that the keyboard has gone with the old one. */
  forget: () => void
  subscribe: (onChange: () => void) => () => void
}
