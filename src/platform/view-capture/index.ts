import { File } from 'expo-file-system'
import { captureRef } from 'react-native-view-shot'

import type { ViewCapture } from './types'

export const viewCapture: ViewCapture = {
  async toPng(view, fileName) {
    const path = await captureRef(view, { format: 'png', quality: 1 })
    // iOS answers a bare path.
    const file = new File(path.startsWith('/') ? `file://${path}` : path)
    file.rename(fileName)
    return file.uri
  },
}
