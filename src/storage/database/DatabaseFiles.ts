import { log } from '@/framework/util/log'
import type { KeyValueStore } from '@/platform/key-value/types'
import type { SqlConnection, Sqlite } from '@/platform/sqlite/types'

import { UnusableFile } from './damage'

export interface DatabaseFacilities {
  sqlite: Sqlite
  keyValueStore: KeyValueStore
}

const PRAGMAS = [
  // Every start reads the whole file, and pays by the page. A file that exists keeps the size it has.
  'page_size = 16384',
  // Otherwise the bytes of a removed row stay in the file.
  'secure_delete = on',
  // No copy of her records lies in a temporary file.
  'temp_store = memory',
  // A transaction of ten years' records goes to the file once, at its end, instead of waiting for the disk all along.
  'cache_spill = off',
  // In milliseconds. When the script starts anew, as after a flight, the last one's connection may still be closing.
  'busy_timeout = 5000',
]

const COUNT_KEY = 'databaseFiles'
/** Stands in the head of a file that can still be opened, but that she has left. */
const LEFT = 1
const nameOf = (place: number) => (place > 1 ? `main.v1-${place}.db` : 'main.v1.db')

/**
 * Her records are in one file. If that is damaged, she can begin another, and the old one stays beside it. The files are
 * tried in turn, so that an ordinary start need not look up which one it is.
 */
export class DatabaseFiles {
  /** Of the file in use. */
  private place = 1

  constructor(private readonly phone: DatabaseFacilities) {}

  async open(): Promise<SqlConnection> {
    const connection = await this.phone.sqlite.open(nameOf(this.place))
    const content = await setUp(connection)
    if (content === 'tables') return connection
    // A file that has been removed comes back empty.
    const hasNext = this.place < this.countBegun()
    if (!hasNext && !(content instanceof UnusableFile)) return connection

    await connection.close()
    if (!hasNext) throw content
    this.place++
    return this.open()
  }

  /** The next opening gives an empty file. Pass the connection to the one in use, if that could be opened. */
  async beginAnew(connection?: SqlConnection): Promise<void> {
    this.phone.keyValueStore.set(COUNT_KEY, String(this.countBegun() + 1))
    await connection?.exec(`pragma user_version = ${LEFT}`)
  }

  async removeFormer(): Promise<void> {
    for (let place = 1; place < this.place; place++) {
      await this.phone.sqlite
        .remove(nameOf(place))
        .catch((error: unknown) => log.error('could not remove a damaged file', error))
    }
  }

  private countBegun(): number {
    return Number(this.phone.keyValueStore.get(COUNT_KEY) ?? 1)
  }
}

/** Answers what the file holds. The first statement that reads it is also the one that fails when nothing else can. */
async function setUp(connection: SqlConnection): Promise<'tables' | 'left' | 'nothing' | UnusableFile> {
  try {
    await connection.exec(PRAGMAS.map((pragma) => `pragma ${pragma};`).join(''))
    const sql = 'select (select user_version from pragma_user_version) as version from sqlite_master limit 1'
    const [row] = await connection.all(sql, [])
    if (!row) return 'nothing'
    return row.version === LEFT ? 'left' : 'tables'
  } catch (error) {
    if (UnusableFile.isCauseOf(error)) return new UnusableFile(error)
    throw error
  }
}
