/*
 * Stores backups by account and answers three read endpoints from them. `welcome` fills the table
 * through `add`, and the endpoints go through `list` or `read`, which authenticate the caller
 * themselves. `digest` and `records` are written as JSON text and leave as that same text, so the
 * receiver has to parse them.
 */
import type { Endpoints } from '../../api.ts'
import { type Params, readInteger } from '../../params.ts'
import { refuse } from '../../Refusal.ts'
import { Area, type Ground } from '../Area.ts'
import { type Backup, sampleBackups } from './samples.ts'

const TABLES = `
  create table if not exists backups (
    id integer primary key autoincrement,
    userId integer not null references accounts on delete cascade,
    createTime integer not null,
    device text not null,
    digest text not null,
    appVer text not null,
    records text not null
  )`

/** What earlier versions uploaded. This one only reads backups, so the ones here are samples, or a test's. */
export class Backups extends Area {
  constructor(ground: Ground) {
    super(ground, TABLES)
  }

  readonly endpoints: Endpoints = {
    getBackupCount: { signed: false, answer: (params) => ({ count: this.list(params).length }) },
    getBackupInfos: { signed: false, answer: (params) => ({ backups: this.list(params) }) },
    getBackupData: { signed: false, answer: (params) => ({ backup: this.read(params) }) },
  }

  /** Answers its id. */
  add(userId: number, { createTime, device, digest, appVer, records }: Backup): number {
    // The null lets the database draw the id. The values go by position, so they must follow the
    // column order of `TABLES`, where `digest` comes before `appVer`.
    const sql = 'insert into backups values (null, ?, ?, ?, ?, ?, ?)'
    return this.database.run(sql, userId, createTime, device, JSON.stringify(digest), appVer, JSON.stringify(records))
  }

  /** A new account whose address or provider id begins with "backup" starts with one of each format. */
  welcome(userId: number, subject: string): void {
    // The case matters: "backup-ann" passes and "Backup-ann" does not. A second call for the same
    // account would add a second pair.
    if (!subject.startsWith('backup')) return
    for (const backup of sampleBackups(userId, this.clock.now())) this.add(userId, backup)
  }

  private list(params: Params): object[] {
    // Leaves out `records`, which can be long and is read for one backup at a time.
    const sql = 'select id, createTime, device, digest from backups where userId = ? order by id'
    return this.database.all(sql, this.accounts.authenticate(params))
  }

  private read(params: Params): object {
    const sql = 'select appVer, records from backups where userId = ? and id = ?'
    // The token is checked before `backupId` is read, so a caller without a valid one learns
    // nothing about her parameters.
    const backup = this.database.get<object>(
      sql,
      this.accounts.authenticate(params),
      readInteger(params, 'backupId', 1),
    )
    return backup ?? refuse(404, 'unknown backupId')
  }
}
