import type { Fake } from '../native/Fake'

export default (({ os }) => ({
  RNViewShot: { captureRef: async () => `${os === 'ios' ? '' : 'file://'}/cache/snapshot.png` },
})) satisfies Fake
