/*
 * In a browser, the script alone computes digests, piece by piece.
 */
import { md5InPieces } from './md5'
import type { DigestText } from './types'

export const digestText: DigestText = md5InPieces
