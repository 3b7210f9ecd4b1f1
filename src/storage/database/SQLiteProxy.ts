import { KeyedQueue } from '@/framework/util/KeyedQueue'
import { log } from '@/framework/util/log'
import type { SqlConnection, Sqlite } from '@/platform/sqlite/types'

export const MAIN_DATABASE = 'main.v1.db'

/** One database file. It opens at first use, and runs the work given to it one piece at a time, in order. */
export class SQLiteProxy {
  private connection: SqlConnection | undefined
  private readonly queue = new KeyedQueue()

  constructor(
    private readonly sqlite: Sqlite,
    private readonly fileName: string,
  ) {}

  /** Nothing comes between the statements of `work`. Each of them is committed by itself. */
  use<T>(work: (connection: SqlConnection) => Promise<T>): Promise<T> {
    return this.queue.run(this.fileName, async () => {
      // A failed opening fails this piece of work; the next one tries again.
      this.connection ??= await this.open()
      return work(this.connection)
    })
  }

  private async open(): Promise<SqlConnection> {
    const connection = await this.sqlite.open(this.fileName)
    // Every start reads the whole file, and pays by the page. A file that exists keeps the size it has.
    await connection.exec('pragma page_size = 16384')
    return connection
  }
}

/** The statements of `work` are committed together, or not at all. */
export async function inTransaction<T>(connection: SqlConnection, work: () => Promise<T>): Promise<T> {
  await connection.exec('begin immediate')
  try {
    const result = await work()
    await connection.exec('commit')
    return result
  } catch (error) {
    // On a full disk SQLite has rolled back by itself, and refuses to do it again.
    await connection.exec('rollback').catch(() => log.debug('nothing left to roll back'))
    throw error
  }
}
