import { SYSTEMS } from './bundle/build'

/** Both systems, each in both sizes. */
export const PHONES = SYSTEMS.flatMap((os) => (['large', 'small'] as const).map((size) => ({ os, size, fontScale: 1 })))

/** Twice as large, as far as Android goes. */
export const LARGE_LETTERS = { os: 'android', size: 'large', fontScale: 2 } as const
