import { CryptoDigestAlgorithm, digestStringAsync } from 'expo-crypto'

import { md5InPieces } from './md5'
import type { DigestText } from './types'

/** The system is a hundred times quicker than the script. Should it fail, no request would be signed without the script. */
export const digestText: DigestText = (text) =>
  digestStringAsync(CryptoDigestAlgorithm.MD5, text).catch(() => md5InPieces(text))
