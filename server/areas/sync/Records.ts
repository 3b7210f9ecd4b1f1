import { isDeepStrictEqual } from 'node:util'

import type { JsonObject } from '../../params.ts'
import { Area, type Ground } from '../Area.ts'
import { type Item, type ItemName, ownerOf } from './items.ts'

const TABLES = `
  create table if not exists streams (
    streamKey text primary key,
    userId integer not null references accounts on delete cascade,
    time integer not null
  );
  create table if not exists records (
    recordKey text not null,
    recordType text not null,
    module text not null,
    streamKey text not null references streams on delete cascade,
    appVer text not null,
    data text not null,
    time integer not null,
    primary key (recordKey, recordType, module, streamKey)
  );
  create unique index if not exists records_by_time on records (streamKey, time)`

const NAMED = 'recordKey = ? and recordType = ? and module = ?'

interface Row extends ItemName {
  appVer: string
  data: string
  time: number
}

/**
 * The latest version of every record of every stream. No two records of a stream have the same time, so a time is also
 * the place at which a phone goes on reading. Times are even, which leaves a place between any two records.
 */
export class Records extends Area {
  constructor(ground: Ground) {
    super(ground, TABLES)
  }

  timeOf(streamKey: string): number {
    return this.database.get<{ time: number }>('select time from streams where streamKey = ?', streamKey)?.time ?? 0
  }

  streamsOf(userId: number): string[] {
    const sql = 'select streamKey from streams where userId = ? order by rowid'
    return this.database.all<{ streamKey: string }>(sql, userId).map(({ streamKey }) => streamKey)
  }

  find(streamKey: string, name: ItemName): Item | undefined {
    const row = this.findRow(streamKey, name)
    return row && toItem(row)
  }

  /** Whether it is on another stream and not on this one. */
  belongsElsewhere(streamKey: string, name: ItemName): boolean {
    const isKnown = this.database.get(`select 1 from records where ${NAMED}`, ...valuesOf(name)) !== undefined
    return isKnown && !this.findRow(streamKey, name)
  }

  /** Oldest first. */
  newerThan(streamKey: string, time: number, limit: number): (Item & { time: number })[] {
    const sql = 'select * from records where streamKey = ? and time > ? order by time limit ?'
    return this.database.all<Row>(sql, streamKey, time, limit).map((row) => ({ ...toItem(row), time: row.time }))
  }

  /** Stores it under a new time, unless the stream's phones have this content already. */
  put(streamKey: string, item: Item): void {
    const held = this.findRow(streamKey, item)
    if (!held || !isSameContent(JSON.parse(held.data), item.record)) this.announce(streamKey, item)
  }

  /** Stores it under a new time. */
  announce(streamKey: string, item: Item): void {
    const time = 2 * Math.ceil(Math.max(this.clock.now(), this.timeOf(streamKey) + 1) / 2)
    const rise = 'insert into streams values (?, ?, ?) on conflict do update set time = excluded.time'
    this.database.run(rise, streamKey, ownerOf(streamKey)!, time)
    const store = 'insert or replace into records values (?, ?, ?, ?, ?, ?, ?)'
    this.database.run(store, ...valuesOf(item), streamKey, item.appVer, JSON.stringify(item.record), time)
  }

  /** Takes that account's members off another's stream. */
  removeMembersOf(streamKey: string, userId: number): void {
    const sql = "delete from records where streamKey = ? and recordType = 'member' and recordKey like ?"
    this.database.run(sql, streamKey, `%@${userId}`)
  }

  private findRow(streamKey: string, name: ItemName): Row | undefined {
    return this.database.get(`select * from records where ${NAMED} and streamKey = ?`, ...valuesOf(name), streamKey)
  }
}

const valuesOf = ({ recordKey, recordType, module }: ItemName) => [recordKey, recordType, module]

function toItem({ module, recordType, recordKey, appVer, data }: Row): Item {
  return { module, recordType, recordKey, appVer, record: JSON.parse(data) }
}

/** These fields differ from phone to phone: where it keeps the record, and on which version it has made its changes. */
function isSameContent(a: JsonObject, b: JsonObject): boolean {
  const blank = { id: 0, userId: 0, basedOn: 0 }
  return isDeepStrictEqual({ ...a, ...blank }, { ...b, ...blank })
}
