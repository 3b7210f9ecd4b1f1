import type { Endpoints } from '../api.ts'
import type { Database } from '../Database.ts'
import type { Accounts } from './Accounts.ts'

const TABLES = 'create table if not exists unlocks (userId integer primary key references accounts on delete cascade)'

/** The maker's way to let in somebody who is shut out by her own app lock. */
export class Unlocks {
  private readonly database: Database
  private readonly accounts: Accounts

  constructor(database: Database, accounts: Accounts) {
    this.database = database
    this.accounts = accounts
    database.exec(TABLES)
  }

  readonly endpoints: Endpoints = {
    shouldForceUnlock: {
      signed: true,
      answer: (params) => {
        const userId = this.accounts.authenticate(params)
        return { unlock: this.database.get('select 1 from unlocks where userId = ?', userId) !== undefined }
      },
    },
  }

  grant(userId: number): void {
    this.database.run('insert or ignore into unlocks values (?)', userId)
  }
}
