import type { MainDatabase } from '@/framework/modules/fields'
import { log } from '@/framework/util/log'
import { Refusal } from '@/framework/util/Refusal'
import { Turns } from '@/framework/util/Turns'
import type { SqlConnection } from '@/platform/sqlite/types'
import { t } from '@/texts/AppI18n'

import { isDamage } from './damage'
import { type DatabaseFacilities, DatabaseFiles } from './DatabaseFiles'

/** The database. It opens at first use, and runs the work given to it one piece at a time, in order. */
export class SQLiteProxy implements MainDatabase {
  private connection: SqlConnection | undefined
  private readonly turns = new Turns()
  private readonly files: DatabaseFiles

  constructor(phone: DatabaseFacilities) {
    this.files = new DatabaseFiles(phone)
  }

  use<T>(work: (connection: SqlConnection) => Promise<T>): Promise<T> {
    return this.turns.run(async () => {
      // A failed opening fails this piece of work; the next one tries again.
      this.connection ??= await this.files.open()
      return work(this.connection)
    })
  }

  transaction<T>(work: (connection: SqlConnection) => Promise<T>): Promise<T> {
    return this.use((connection) => inTransaction(connection, () => work(connection)))
  }

  beginAnew(): Promise<void> {
    return this.turns.run(async () => {
      await this.files.beginAnew(this.connection)
      await this.connection?.close()
      this.connection = undefined
    })
  }

  async compact(): Promise<void> {
    await this.use(async (connection) => {
      // This comes first: it makes room for the other.
      await this.files.removeFormer()
      await connection.exec('vacuum')
    })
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
