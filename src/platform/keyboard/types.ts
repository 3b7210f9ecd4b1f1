/** The keyboard on the screen. */
export interface SoftKeyboard {
  /** How much of the window's bottom it covers; 0 while it is away. */
  getHeight: () => number
  subscribe: (onChange: () => void) => () => void
}
