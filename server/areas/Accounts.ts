import { createHash, randomBytes } from 'node:crypto'

import type { Database } from '../Database.ts'
import { type Params, readText } from '../params.ts'
import { refuse } from '../Refusal.ts'

// With `autoincrement` no id is used twice. They start high, so that none is mistaken for a row id of a phone.
const TABLES = `
  create table if not exists accounts (id integer primary key autoincrement);
  insert into sqlite_sequence select 'accounts', 1000 where not exists (select 1 from sqlite_sequence where name = 'accounts');
  create table if not exists tokens (
    digest text primary key,
    userId integer not null references accounts on delete cascade
  );
  create table if not exists cancellations (digest text primary key);
  create table if not exists renewals (
    digest text primary key,
    answered text not null references tokens on delete cascade
  );
  create index if not exists renewals_by_answer on renewals (answered)`

/**
 * The accounts and their tokens. An area's rows refer to `accounts` with `on delete cascade`, so they are deleted with
 * the account.
 */
export class Accounts {
  private readonly database: Database
  private readonly deleteListeners: ((userId: number) => void)[] = []

  constructor(database: Database) {
    this.database = database
    database.makeTables(TABLES)
  }

  /** The user id behind the request's token. */
  authenticate(params: Params): number {
    const digest = digestOf(readText(params, 'accessToken'))
    const token = this.database.get<{ userId: number }>('select userId from tokens where digest = ?', digest)
    if (!token) refuse(401, 'unknown accessToken')
    // The phone has the answer to its renewal, and will not repeat it. A late copy of the request must not end this
    // account.
    this.database.run('delete from renewals where answered = ?', digest)
    return token.userId
  }

  /** For the calls that end an account. If the answer to a renewal was lost, the old token leads to the new account. */
  authenticateForEnd(params: Params): number {
    const sql = 'select userId from renewals join tokens on tokens.digest = answered where renewals.digest = ?'
    const renewed = this.database.get<{ userId: number }>(sql, digestOf(readText(params, 'accessToken')))
    return renewed?.userId ?? this.authenticate(params)
  }

  create(): number {
    return this.database.run('insert into accounts default values')
  }

  /** For what must be done while the account's rows are still there. */
  beforeDelete(listener: (userId: number) => void): void {
    this.deleteListeners.push(listener)
  }

  delete(userId: number): void {
    for (const listener of this.deleteListeners) listener(userId)
    this.database.run('delete from accounts where id = ?', userId)
  }

  /**
   * A second call with the same token succeeds too: a phone that lost the first answer erases nothing before it has
   * one.
   */
  cancel(params: Params): void {
    const digest = digestOf(readText(params, 'accessToken'))
    if (this.database.get('select 1 from cancellations where digest = ?', digest)) return
    this.delete(this.authenticateForEnd(params))
    this.database.run('insert into cancellations values (?)', digest)
  }

  /** The request's token can repeat its renewal until the new token, `answered`, has been used. */
  noteRenewal(params: Params, answered: string): void {
    const digest = digestOf(readText(params, 'accessToken'))
    this.database.run('insert or replace into renewals values (?, ?)', digest, digestOf(answered))
  }

  issueToken(userId: number): string {
    const token = randomBytes(32).toString('base64url')
    this.database.run('insert into tokens values (?, ?)', digestOf(token), userId)
    return token
  }
}

const digestOf = (token: string) => createHash('sha256').update(token).digest('hex')
