// Only the package's older interface tells the HTTP status of a download.
import {
  deleteAsync,
  documentDirectory,
  downloadAsync,
  FileSystemSessionType,
  getInfoAsync,
  readDirectoryAsync,
} from 'expo-file-system/legacy'
import { Platform } from 'react-native'

import type { Files } from './types'

const toUri = (path: string) => `${documentDirectory}${path.slice(1)}`

export const files: Files = {
  async download(url, path) {
    const { status, uri } = await downloadAsync(url, toUri(path), { sessionType: FileSystemSessionType.BACKGROUND })
    const file = await getInfoAsync(uri)
    return { status, bytesWritten: file.exists ? file.size : 0 }
  },
  locate: (path) => (Platform.OS === 'ios' ? decodeURI(toUri(path).replace('file://', '')) : toUri(path)),
  async removeAll(pathPrefix) {
    const paths = (await readDirectoryAsync(toUri('/'))).map((name) => `/${name}`)
    for (const path of paths) if (path.startsWith(pathPrefix)) await deleteAsync(toUri(path), { idempotent: true })
  },
}
