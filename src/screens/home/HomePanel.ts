/** What the Home tab hands to the panel of a home tab. A panel is built anew at every change of tab. */
export interface HomePanelProps {
  /** A time on the selected day. */
  dateTime: number
  /** The height it has to draw in. */
  height: number
  /** Selects a day; another time on the selected day changes nothing. Always the same function. */
  onDateChange: (dateTime: number) => void
}
