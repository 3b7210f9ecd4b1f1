import type { Database } from '@/framework/modules/fields'
import { log } from '@/framework/util/log'
import { Refusal } from '@/framework/util/Refusal'
import { Turns } from '@/framework/util/Turns'
import type { SqlConnection, Sqlite } from '@/platform/sqlite/types'
import { t } from '@/texts/AppI18n'

import { isDamage } from './damage'

export const MAIN_DATABASE = 'main.v1.db'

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

/** One database file. It opens at first use, and runs the work given to it one piece at a time, in order. */
export class SQLiteProxy implements Database {
  private connection: SqlConnection | undefined
  private readonly turns = new Turns()

  constructor(
    private readonly sqlite: Sqlite,
    private readonly fileName: string,
  ) {}

  use<T>(work: (connection: SqlConnection) => Promise<T>): Promise<T> {
    return this.turns.run(async () => {
      // A failed opening fails this piece of work; the next one tries again.
      this.connection ??= await this.open()
      return work(this.connection)
    })
  }

  transaction<T>(work: (connection: SqlConnection) => Promise<T>): Promise<T> {
    return this.use((connection) => inTransaction(connection, () => work(connection)))
  }

  private async open(): Promise<SqlConnection> {
    const connection = await this.sqlite.open(this.fileName)
    await connection.exec(PRAGMAS.map((pragma) => `pragma ${pragma};`).join(''))
    return connection
  }
}

async function inTransaction<T>(connection: SqlConnection, work: () => Promise<T>): Promise<T> {
  await connection.exec('begin immediate')
  try {
    const result = await work()
    await connection.exec('commit')
    return result
  } catch (error) {
    // On a full disk SQLite has rolled back by itself, and refuses to do it again.
    await connection.exec('rollback').catch(() => log.debug('nothing left to roll back'))
    if (!isDamage(error)) throw error
    log.error('the database is damaged', error)
    throw new Refusal(t('app.damagedMessage'), { cause: error })
  }
}
