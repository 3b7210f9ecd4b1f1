/*
 * Fills a new array from Web Crypto, which throws above 65536 bytes.
 */
import type { GetRandomBytes } from './types'

export const getRandomBytes: GetRandomBytes = (count) => crypto.getRandomValues(new Uint8Array(count))
