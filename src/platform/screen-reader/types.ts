export interface ScreenReader {
  /** Reads out the new text of a view whose role is "alert" or "status". On a phone the role alone says nothing. */
  announce(text: string): void
}
