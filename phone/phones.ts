import { SYSTEMS } from './bundle/build'

/** Both systems, each in both sizes. */
export const PHONES = SYSTEMS.flatMap((os) => (['large', 'small'] as const).map((size) => ({ os, size, fontScale: 1 })))

/** The largest that an iPhone offers. Android's are twice the usual size at most. */
export const LARGE_LETTERS = { os: 'ios', size: 'large', fontScale: 3.571 } as const
