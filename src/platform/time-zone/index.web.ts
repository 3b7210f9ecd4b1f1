import type { TimeZone } from './types'

/** A browser follows by itself. */
export const timeZone: TimeZone = {
  note: () => {},
  hasChanged: () => false,
  adopt: () => {},
}
