import { SYSTEMS } from './bundle/build'

/** Both systems, each in both sizes. */
export const PHONES = SYSTEMS.flatMap((os) => (['large', 'small'] as const).map((size) => ({ os, size, fontScale: 1 })))

/** The largest letters that each system offers, on its narrowest phone. */
export const LARGE_LETTERS = [
  { os: 'ios', size: 'small', fontScale: 3.571 },
  { os: 'android', size: 'small', fontScale: 2, locale: 'zh-CN' },
] as const

/** Letters as many choose them, on the narrowest phones: no text may lose its end. */
export const ENLARGED_LETTERS = [
  { os: 'ios', size: 'small', fontScale: 1.15 },
  { os: 'android', size: 'small', fontScale: 1.3 },
  { os: 'ios', size: 'small', fontScale: 1.3, locale: 'zh-CN' },
] as const
