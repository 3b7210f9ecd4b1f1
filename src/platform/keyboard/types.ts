/** The keyboard on the screen. */
export interface SoftKeyboard {
  /** How much of the screens' bottom it covers, so no safe-area inset is added to it; 0 while it is away. */
  getHeight: () => number
  /** For a new window: Android does not say that the keyboard has gone with the old one. */
  forget: () => void
  subscribe: (onChange: () => void) => () => void
}
