/*
 * Keeps files as a map from address to size, with no content. The `Entry` class and the functions
 * of `ExponentFileSystem` work on the same map, and the fakes for photos, snapshots and sharing
 * use it too. A file that one of them enters can therefore be found by the others.
 */
import { elsewhere, Emitter, expoModule, type Fake, nothing } from '../native/Fake'

export const DOCUMENTS = '/data/files/'

/** The size of each file, by its address. */
export const storedFiles = () => new Map<string, number>()

export default (({ kit, keep }) => {
  const folders = {
    documentDirectory: `file://${DOCUMENTS}`,
    cacheDirectory: 'file:///cache/',
    bundleDirectory: 'file:///app/',
  }

  // Serves as the check for existence too. A size of 0 is valid, so only undefined throws.
  function sizeOf(uri: string): number {
    const size = keep(storedFiles).get(uri)
    if (size === undefined) throw new Error(`${uri} does not exist`)
    return size
  }

  // By the id of a download, the function that makes it resolve to null.
  const callOffs = new Map<string, () => void>()

  class Entry extends Emitter {
    constructor(public uri: string) {
      super()
    }

    base64() {
      // The content is zeros of the right length: 3 bytes give "AAAA".
      return elsewhere(() => Buffer.alloc(sizeOf(this.uri)).toString('base64'))
    }

    delete() {
      // Called only for its exception when the file is missing.
      sizeOf(this.uri)
      keep(storedFiles).delete(this.uri)
    }

    rename(name: string) {
      const [size, uri] = [sizeOf(this.uri), this.uri.replace(/[^/]+$/, name)]
      if (keep(storedFiles).has(uri)) throw new Error(`${uri} exists already`)
      // This reads `this.uri`, so it has to come before the address changes.
      this.delete()
      keep(storedFiles).set(uri, size)
      this.uri = uri
    }
  }
  Object.assign(Entry.prototype, { validatePath: nothing })

  return {
    FileSystem: expoModule({
      ...folders,
      FileSystemFile: Entry,
      FileSystemDirectory: Entry,
      FileSystemUploadTask: Emitter,
      FileSystemDownloadTask: Emitter,
    }),
    ExponentFileSystem: expoModule({
      ...folders,
      async downloadResumableStartAsync(url: string, uri: string, id: string) {
        if (!url.startsWith('https:')) throw new Error('Cleartext traffic not permitted')
        const calledOff = new Promise<null>((resolve) => callOffs.set(id, () => resolve(null)))
        // A cancel counts only until the response arrives. If it wins, the fetch runs on, but
        // nothing is stored.
        const response = await Promise.race([kit.fetch(url), calledOff])
        if (!response) return null
        keep(storedFiles).set(uri, (await response.arrayBuffer()).byteLength)
        return { status: response.status, uri }
      },
      networkTaskCancelAsync: async (id: string) => callOffs.get(id)?.(),
      // The names are what follows the prefix, so `folder` needs its final slash. A file further
      // down is listed with its path, such as "sub/a.txt".
      readDirectoryAsync: async (folder: string) =>
        [...keep(storedFiles).keys()].filter((uri) => uri.startsWith(folder)).map((uri) => uri.slice(folder.length)),
      async deleteAsync(uri: string, { idempotent = false } = {}) {
        if (!idempotent) sizeOf(uri)
        keep(storedFiles).delete(uri)
      },
      getInfoAsync: async (uri: string) => ({ exists: keep(storedFiles).has(uri), size: keep(storedFiles).get(uri) }),
    }),
  }
}) satisfies Fake
