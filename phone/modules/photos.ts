import { Emitter, expoModule, type Fake } from '../native/Fake'
import { storedFiles } from './fileSystem'

const PICKED = 'file:///cache/picked.jpg'
const SCALED = 'file:///cache/scaled.jpg'
const BYTES = 3_000_000

/** She allows the camera, and picks the same photo every time. */
export default (({ keep }) => {
  function store(uri: string) {
    keep(storedFiles).set(uri, BYTES)
    return { uri, width: 1, height: 1 }
  }
  const pick = async () => ({ canceled: false, assets: [store(PICKED)] })
  const allowed = async () => ({ status: 'granted', granted: true })

  class Image extends Emitter {
    saveAsync = async () => store(SCALED)
  }

  class Context extends Emitter {
    renderAsync = async () => new Image()
  }

  return {
    ExponentImagePicker: expoModule({
      getCameraPermissionsAsync: allowed,
      requestCameraPermissionsAsync: allowed,
      launchCameraAsync: pick,
      launchImageLibraryAsync: pick,
    }),
    ExpoImageManipulator: expoModule({ Context, Image, manipulate: () => new Context() }),
  }
}) satisfies Fake
