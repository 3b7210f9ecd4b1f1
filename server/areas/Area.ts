import type { Clock } from '../Clock.ts'
import type { Database } from '../Database.ts'
import type { Accounts } from './Accounts.ts'

/** What all areas share. */
export interface Ground {
  database: Database
  clock: Clock
  accounts: Accounts
}

/** One subject of the server. `tables` are the statements that make its tables, if they are not there yet. */
export abstract class Area {
  protected readonly database: Database
  protected readonly clock: Clock
  protected readonly accounts: Accounts

  constructor({ database, clock, accounts }: Ground, tables = '') {
    this.database = database
    this.clock = clock
    this.accounts = accounts
    database.makeTables(tables)
  }
}
