import { deleteDatabaseAsync } from 'expo-sqlite'

import { openExpoConnection } from './expoConnection'
import type { DeviceSqlite, SqlConnection } from './types'

/** After a reload the old page lets go within moments; only a longer wait means another tab. */
const NOTICE_AFTER_MS = 700

const listeners = new Set<() => void>()
let lock: Promise<void> | undefined
let isOpenElsewhere = false

/** Only one tab can have the file open. The lock is held until this page goes away. */
function takeLock(fileName: string): Promise<void> {
  return new Promise((resolve, reject) => {
    const notice = setTimeout(() => {
      isOpenElsewhere = true
      listeners.forEach((listener) => listener())
    }, NOTICE_AFTER_MS)
    const hold = () => {
      clearTimeout(notice)
      isOpenElsewhere = false
      resolve()
      return new Promise<never>(() => {})
    }
    navigator.locks.request(fileName, hold).catch(reject)
  })
}

/** Here a statement that meets a damaged page fails without a reason. So SQLite is asked for it, as a phone words it. */
function withReasons(connection: SqlConnection): SqlConnection {
  async function explain(error: unknown): Promise<never> {
    const [finding] = await connection.all('pragma quick_check(1)', []).catch(() => [])
    if (!finding || Object.values(finding)[0] === 'ok') throw error
    throw new Error('database disk image is malformed', { cause: error })
  }
  return {
    ...connection,
    run: (...statement) => connection.run(...statement).catch(explain),
    all: (...statement) => connection.all(...statement).catch(explain),
    each: (...statement) => connection.each(...statement).catch(explain),
  }
}

export const sqlite: DeviceSqlite = {
  async open(fileName) {
    await (lock ??= takeLock(fileName))
    // The file may be the only copy of her records, so this asks the browser to keep it even when space runs out.
    navigator.storage.persist().catch(() => {})
    return withReasons(await openExpoConnection(fileName))
  },

  remove: (fileName) => deleteDatabaseAsync(fileName),

  onOpenElsewhere(listener) {
    listeners.add(listener)
    if (isOpenElsewhere) listener()
    return () => void listeners.delete(listener)
  },

  // The database worker stays broken once its file system has failed to start.
  recover: () => location.reload(),
}
