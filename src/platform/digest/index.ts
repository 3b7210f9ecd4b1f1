import { CryptoDigestAlgorithm, digestStringAsync } from 'expo-crypto'

import { md5InPieces } from './md5'
import type { DigestText } from './types'

/** The system is a hundred times faster than the script. If it fails, the script still lets requests be signed. */
export const digestText: DigestText = (text) =>
  digestStringAsync(CryptoDigestAlgorithm.MD5, text).catch(() => md5InPieces(text))
