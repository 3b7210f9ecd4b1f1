import type { Haptics } from './types'

/** A browser can only run the vibration motor, and a buzz is worse than nothing. */
export const haptics: Haptics = { impact: () => Promise.resolve(), tick: () => Promise.resolve() }
