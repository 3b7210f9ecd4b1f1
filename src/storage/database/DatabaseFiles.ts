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
const nameOf = (place: number) => (place > 1 ? `main.v1-${place}.db` : 'main.v1.db')

/**
 * Her records are in one file. If that can no longer be used, she can begin another, and the old one stays beside it. The
 * files are tried in turn, so that an ordinary start need not look up which one it is.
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
    if (content === 'nothing' && !hasNext) return connection

    await connection.close()
    if (!hasNext) throw content
    this.place++
    return this.open()
  }

  /** Call this when no file could be used. The next opening gives an empty one. */
  beginAnew(): void {
    this.phone.keyValueStore.set(COUNT_KEY, String(this.countBegun() + 1))
  }

  async removeUnusable(): Promise<void> {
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
async function setUp(connection: SqlConnection): Promise<'tables' | 'nothing' | UnusableFile> {
  try {
    await connection.exec(PRAGMAS.map((pragma) => `pragma ${pragma};`).join(''))
    return (await connection.all('select 1 from sqlite_master limit 1', [])).length ? 'tables' : 'nothing'
  } catch (error) {
    if (UnusableFile.isCauseOf(error)) return new UnusableFile(error)
    throw error
  }
}
