import type { ScreenReader } from './types'

/** In a browser the role does it. */
export const screenReader: ScreenReader = { announce: () => {} }
