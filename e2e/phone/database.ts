import { mkdtempDisposableSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { basename, join } from 'node:path'
import { DatabaseSync } from 'node:sqlite'

import { expect, type Page } from '@playwright/test'
import { createViteServer } from 'vitest/node'

import type { History } from '@/shell/testing/History'
import type * as HistoryStore from '@/shell/testing/storeHistory'

import { inProject } from '../../scripts/tooling/project'
import type { Backend } from '../../server/backend'

// The browser's SQLite keeps its files in the origin's private file system, under random names, each behind a header
// that begins with its real name.
const POOL = { folder: 'expo-sqlite', headerBytes: 4096, file: '/main.v1.db' }
const DRIVER = inProject('node_modules/expo-sqlite/web/wa-sqlite')

/** Runs in a worker, and has the driver itself write the file, header and all. */
const INSTALLER = `
  import { AccessHandlePoolVFS } from './AccessHandlePoolVFS.js'
  import { SQLITE_OPEN_CREATE, SQLITE_OPEN_MAIN_DB, SQLITE_OPEN_READWRITE } from './sqlite-constants.js'
  const content = new Uint8Array(await (await fetch('content')).arrayBuffer())
  const pool = await AccessHandlePoolVFS.create('${POOL.folder}')
  const flags = SQLITE_OPEN_CREATE | SQLITE_OPEN_MAIN_DB | SQLITE_OPEN_READWRITE
  const failure = pool.jOpen('${POOL.file}', 1, flags, new DataView(new ArrayBuffer(4))) || pool.jWrite(1, content, 0)
  pool.jClose(1)
  await pool.close()
  postMessage(failure)`

const scratchFolder = () => mkdtempDisposableSync(join(tmpdir(), 'tessamoor-database-'))

let historyStore: Promise<typeof HistoryStore> | undefined

/** The application's sources need the module resolution of the Node tests, which Playwright does not have. */
async function loadHistoryStore(): Promise<typeof HistoryStore> {
  const vite = await createViteServer({
    root: inProject(),
    configFile: inProject('vitest.config.mts'),
    server: { middlewareMode: true, ws: false, watch: null },
    optimizeDeps: { noDiscovery: true },
    plugins: [
      {
        // Vite compiles a package that it reaches through an alias, and fails on this one. Under its own name, Node
        // loads it.
        name: 'leave-react-native-web-to-node',
        enforce: 'pre',
        transform: (code) => code.replaceAll("from 'react-native'", "from 'react-native-web'"),
      },
    ],
  })
  try {
    // Vite cannot know the type of a module that is named by a text.
    return (await vite.ssrLoadModule('/src/shell/testing/storeHistory.ts')) as typeof HistoryStore
  } finally {
    await vite.close()
  }
}

/** The database file of a phone that holds this history at the time `now`. */
export async function buildDatabase(history: History, now: number, timeZone: string, server: Backend): Promise<Buffer> {
  const { historyToFile } = await (historyStore ??= loadHistoryStore())
  using folder = scratchFolder()
  const file = join(folder.path, 'main.db')
  // Its days and times of day are the phone's. A worker runs one journey at a time, so it can live in that zone too.
  process.env.TZ = timeZone
  await historyToFile(history, now, file, server)
  return readFileSync(file)
}

/** `page` must be on the application's origin, with the application not running. */
export async function installDatabase(page: Page, content: Buffer): Promise<void> {
  await page.route('**/installer/*', (route) => {
    const name = basename(route.request().url())
    if (name === 'content') return route.fulfill({ body: content })
    const body = name === 'main.js' ? INSTALLER : readFileSync(join(DRIVER, name))
    return route.fulfill({ body, contentType: 'text/javascript' })
  })
  const failure = await page.evaluate(
    () =>
      new Promise((resolve) => {
        const worker = new Worker('/installer/main.js', { type: 'module' })
        worker.onmessage = ({ data }) => resolve(data)
        worker.onerror = ({ message }) => resolve(message ?? 'the installer did not load')
      }),
  )
  await page.unrouteAll()
  if (failure) throw new Error(`Could not install the database: ${JSON.stringify(failure)}`)
}

/** Runs a query on a copy of the running application's database. */
export async function queryDatabase<Row>(page: Page, sql: string): Promise<Row[]> {
  let content = ''
  await expect(async () => (content = await page.evaluate(copyDatabase, POOL))).toPass({ timeout: 15_000 })
  using folder = scratchFolder()
  const file = join(folder.path, 'main.db')
  writeFileSync(file, content, 'base64')
  using database = new DatabaseSync(file)
  // The caller knows the columns of its query.
  return database
    .prepare(sql)
    .all()
    .map((row) => ({ ...row }) as Row)
}

/** Runs in the page. Fails when it may have caught a write half done. */
async function copyDatabase({ folder, headerBytes, file }: typeof POOL): Promise<string> {
  async function readPool() {
    const files = new Map<string, ArrayBuffer>()
    for await (const handle of (await (await navigator.storage.getDirectory()).getDirectoryHandle(folder)).values()) {
      if (handle.kind !== 'file') continue
      const bytes = await (await handle.getFile()).arrayBuffer()
      files.set(new TextDecoder().decode(bytes.slice(0, 64)).split('\0')[0]!, bytes.slice(headerBytes))
    }
    if (!files.has(file) || files.has(`${file}-journal`)) throw new Error('The database is absent or being written')
    return new Promise<string>((resolve) => {
      const reader = new FileReader()
      // `readAsDataURL` gives a text.
      reader.onload = () => resolve((reader.result as string).split(',')[1] ?? '')
      reader.readAsDataURL(new Blob([files.get(file)!]))
    })
  }
  const content = await readPool()
  if (content !== (await readPool())) throw new Error('The database is being written')
  return content
}
