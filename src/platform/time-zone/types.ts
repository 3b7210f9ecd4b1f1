/** A phone's script engine reckons in the zone that it started in, wherever she has flown since. */
export interface TimeZone {
  /** Called as the script starts. */
  note: () => void
  hasChanged: () => boolean
  /** Starts the script anew, in the zone where the phone is now. */
  adopt: () => void
}
