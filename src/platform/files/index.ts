// Only the package's older interface tells the HTTP status of a download.
import {
  createDownloadResumable,
  deleteAsync,
  documentDirectory,
  FileSystemSessionType,
  getInfoAsync,
  readDirectoryAsync,
} from 'expo-file-system/legacy'
import { Platform } from 'react-native'

import { type Files, MAX_DOWNLOAD_BYTES } from './types'

/**
 * The folder's address already ends with a slash, so the path's own is dropped: "/a.jpg" adds
 * "a.jpg".
 */
const toUri = (path: string) => `${documentDirectory}${path.slice(1)}`

export const files: Files = {
  async download(url, path, signal) {
    // Neither system loads an unencrypted address, and some providers still give one for a picture.
    const address = __DEV__ ? url : url.replace(/^http:/i, 'https:')
    const options = { sessionType: FileSystemSessionType.BACKGROUND }
    // This names `task` before it exists, which works because it runs only after the next
    // statement. A cancellation that fails is ignored.
    const callOff = () => void task.cancelAsync().catch(() => undefined)
    const task = createDownloadResumable(address, toUri(path), options, ({ totalBytesWritten }) => {
      if (totalBytesWritten > MAX_DOWNLOAD_BYTES) callOff()
    })
    signal?.addEventListener('abort', callOff)
    const result = await task.downloadAsync()
    // A cancelled download settles without a result instead of failing, so both the size limit and
    // the caller's signal end here.
    if (!result) throw new Error('the download was called off')
    const file = await getInfoAsync(result.uri)
    return { status: result.status, bytesWritten: file.exists ? file.size : 0 }
  },
  // On iOS this gives a plain path, without the scheme and with escapes such as "%20" decoded.
  locate: (path) => (Platform.OS === 'ios' ? decodeURI(toUri(path).replace('file://', '')) : toUri(path)),
  async removeAll(pathPrefix) {
    // The folder lists bare names. The slash is put back so that they compare with `pathPrefix`.
    const paths = (await readDirectoryAsync(toUri('/'))).map((name) => `/${name}`)
    for (const path of paths) if (path.startsWith(pathPrefix)) await deleteAsync(toUri(path), { idempotent: true })
  },
}
