import type { ScreenReader } from './types'

/** In a browser the role is enough. */
export const screenReader: ScreenReader = { announce: () => {} }
