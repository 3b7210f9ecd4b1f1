/*
 * Fills a new array of `count` bytes from expo-crypto's generator.
 */
import { getRandomValues } from 'expo-crypto'

import type { GetRandomBytes } from './types'

export const getRandomBytes: GetRandomBytes = (count) => getRandomValues(new Uint8Array(count))
