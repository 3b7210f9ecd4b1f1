import type { Fake } from '../native/Fake'
import { storedFiles } from './fileSystem'

export default (({ os, keep }) => ({
  RNViewShot: {
    async captureRef() {
      keep(storedFiles).set('file:///cache/snapshot.png', 1)
      return `${os === 'ios' ? '' : 'file://'}/cache/snapshot.png`
    },
  },
})) satisfies Fake
