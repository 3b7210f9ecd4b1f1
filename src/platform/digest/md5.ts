import { md5 as digestOf } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

/** At once, for short texts: a phone's script takes a second for a photo. */
export const md5 = (text: string): string => bytesToHex(digestOf(utf8ToBytes(text)))
