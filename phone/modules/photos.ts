/*
 * Answers the camera, the photo library and the image manipulator without a dialog for choosing.
 * Each result is entered among the stored files, where the other fakes find it. The camera needs
 * its permission first, while the library does not.
 */
import { Emitter, expoModule, type Fake } from '../native/Fake'
import { createPermission, unasked } from '../native/permission'
import { storedFiles } from './fileSystem'

export const camera = () => unasked()
/** Set by a test: Android ended the application while the camera was open. */
export const interrupted = () => ({ hasPhoto: false })

const PICKED = 'file:///cache/picked.jpg'
const SCALED = 'file:///cache/scaled.jpg'
const BYTES = 3_000_000

/** She picks the same photo every time. */
export default (({ os, keep }) => {
  const permission = createPermission(os, keep(camera))
  // The address is the same each time, so storing again replaces the entry, and a deleted file is
  // back.
  function store(uri: string) {
    keep(storedFiles).set(uri, BYTES)
    return { uri, width: 1, height: 1 }
  }
  const pick = async () => ({ canceled: false, assets: [store(PICKED)] })
  async function shoot() {
    // Shooting does not ask for the permission; it has to be granted beforehand.
    if (!permission.isGranted()) throw new Error('Missing camera permission')
    return pick()
  }

  /** Each photo is handed over once. */
  async function takePending() {
    const { hasPhoto } = keep(interrupted)
    // Cleared before the photo is handed over, so that a second call gets null.
    keep(interrupted).hasPhoto = false
    return hasPhoto ? pick() : null
  }

  class Image extends Emitter {
    async saveAsync({ compress }: { compress: number }) {
      // Both ends are allowed: 0.8 passes, 80 throws.
      if (compress < 0 || compress > 1) throw new Error('quality must be 0..100')
      return store(SCALED)
    }
  }

  class Context extends Emitter {
    constructor(private readonly uri: string) {
      super()
    }

    async renderAsync() {
      // Checked here and not in `manipulate`, so a missing file shows only when the image is
      // rendered.
      if (!keep(storedFiles).has(this.uri)) throw new Error(`Could not load the image ${this.uri}`)
      return new Image()
    }
  }

  return {
    ExponentImagePicker: expoModule({
      getCameraPermissionsAsync: permission.read,
      requestCameraPermissionsAsync: permission.request,
      launchCameraAsync: shoot,
      launchImageLibraryAsync: pick,
      ...(os === 'android' && { getPendingResultAsync: takePending }),
    }),
    ExpoImageManipulator: expoModule({ Context, Image, manipulate: (uri: string) => new Context(uri) }),
  }
}) satisfies Fake
