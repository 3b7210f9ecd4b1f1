import { randomFillSync } from 'node:crypto'

import { Emitter, expoModule, type Fake } from '../native/Fake'

export default (() => ({
  ExpoCrypto: expoModule({ getRandomValues: randomFillSync }),
  ExpoCryptoAES: expoModule({ EncryptionKey: class extends Emitter {}, SealedData: class extends Emitter {} }),
})) satisfies Fake
