import { md5 as digestOf } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

/** A slow phone takes a tenth of a second for this many bytes. */
const PIECE = 2 ** 16

/** For short texts only, since it blocks the script. */
export const md5 = (text: string): string => bytesToHex(digestOf(utf8ToBytes(text)))

/** For a text of any length: between two pieces, the script can do other work. */
export async function md5InPieces(text: string): Promise<string> {
  const bytes = utf8ToBytes(text)
  const digest = digestOf.create()
  for (let start = 0; start < bytes.length; start += PIECE) {
    if (start > 0) await new Promise((resolve) => setTimeout(resolve, 0))
    digest.update(bytes.subarray(start, start + PIECE))
  }
  return bytesToHex(digest.digest())
}
