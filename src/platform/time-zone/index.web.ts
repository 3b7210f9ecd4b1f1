import type { TimeZone } from './types'

/** A browser follows the zone by itself. */
export const timeZone: TimeZone = {
  note: () => {},
  hasChanged: () => false,
  adopt: () => {},
}
