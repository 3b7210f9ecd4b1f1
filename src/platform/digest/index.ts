import { CryptoDigestAlgorithm, digestStringAsync } from 'expo-crypto'

import type { DigestText } from './types'

export const digestText: DigestText = (text) => digestStringAsync(CryptoDigestAlgorithm.MD5, text)
