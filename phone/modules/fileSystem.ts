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

  class Entry extends Emitter {
    constructor(public uri: string) {
      super()
    }

    base64() {
      return elsewhere(() => Buffer.alloc(keep(storedFiles).get(this.uri) ?? 0).toString('base64'))
    }

    delete() {
      keep(storedFiles).delete(this.uri)
    }

    rename(name: string) {
      this.uri = this.uri.replace(/[^/]+$/, name)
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
      async downloadAsync(url: string, uri: string) {
        const response = await kit.fetch(url)
        keep(storedFiles).set(uri, (await response.arrayBuffer()).byteLength)
        return { status: response.status, uri }
      },
      readDirectoryAsync: async (folder: string) =>
        [...keep(storedFiles).keys()].filter((uri) => uri.startsWith(folder)).map((uri) => uri.slice(folder.length)),
      deleteAsync: async (uri: string) => void keep(storedFiles).delete(uri),
      getInfoAsync: async (uri: string) => ({ exists: keep(storedFiles).has(uri), size: keep(storedFiles).get(uri) }),
    }),
  }
}) satisfies Fake
