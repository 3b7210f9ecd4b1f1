import { File, Paths } from 'expo-file-system'
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator'
import {
  getCameraPermissionsAsync,
  getPendingResultAsync,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
} from 'expo-image-picker'

import type { JpegOptions, Photos } from './types'

export const photos: Photos = {
  async requestCameraPermission() {
    return (await getCameraPermissionsAsync()).granted || (await requestCameraPermissionsAsync()).granted
  },

  // The system's picker hands over a copy of the one photo, and needs no permission to read her library.
  async pick(source) {
    const launch = source === 'camera' ? launchCameraAsync : launchImageLibraryAsync
    const { assets } = await launch({ mediaTypes: ['images'] })
    return assets?.[0]?.uri ?? null
  },

  async takeLost() {
    const result = await getPendingResultAsync()
    return (result && 'assets' in result && result.assets?.[0]?.uri) || null
  },

  async toJpeg(uri, options) {
    const scaled = await saveScaled(uri, options)
    return new File(scaled).base64().finally(() => discard(scaled))
  },

  discard,
}

/** Decoding turns the picture upright. Only its pixels are written, without metadata. */
async function saveScaled(uri: string, { maxWidth, maxHeight, quality }: JpegOptions): Promise<string> {
  const context = ImageManipulator.manipulate(uri, { maxWidth, maxHeight })
  const image = await context.renderAsync().finally(() => context.release())
  const saved = await image.saveAsync({ format: SaveFormat.JPEG, compress: quality }).finally(() => image.release())
  return saved.uri
}

function discard(uri: string): void {
  try {
    if (uri.startsWith(Paths.cache.uri)) new File(uri).delete()
  } catch {
    // The system empties the cache sooner or later.
  }
}
