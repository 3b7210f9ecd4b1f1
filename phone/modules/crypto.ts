/*
 * Answers with Node's own crypto: random bytes come at once, digests as hexadecimal text after a
 * turn of the event loop.
 */
import { createHash, randomFillSync } from 'node:crypto'

import { elsewhere, Emitter, expoModule, type Fake } from '../native/Fake'

/** The length of each text that was digested outside the script. */
export const digested = (): number[] => []

export default (({ keep }) => ({
  ExpoCrypto: expoModule({
    getRandomValues: randomFillSync,
    async digestStringAsync(algorithm: string, text: string) {
      // Noted before the wait, so a digest counts as soon as it is asked for.
      keep(digested).push(text.length)
      return elsewhere(() => createHash(algorithm).update(text).digest('hex'))
    },
  }),
  ExpoCryptoAES: expoModule({ EncryptionKey: class extends Emitter {}, SealedData: class extends Emitter {} }),
})) satisfies Fake
