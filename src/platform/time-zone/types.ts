/** A phone's script engine keeps the time zone in which it started, even when she travels to another. */
export interface TimeZone {
  /** Called as the script starts. */
  note: () => void
  hasChanged: () => boolean
  /** Starts the script anew, in the zone where the phone is now. */
  adopt: () => void
}
