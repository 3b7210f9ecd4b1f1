import { SYSTEMS } from './bundle/build'

/** Both systems, each in both sizes. */
export const PHONES = SYSTEMS.flatMap((os) => (['large', 'small'] as const).map((size) => ({ os, size })))
