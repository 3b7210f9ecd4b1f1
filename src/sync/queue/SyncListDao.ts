import type { Database } from '@/framework/modules/fields'
import type { SyncData } from '@/framework/server/wire'
import type { SqlConnection } from '@/platform/sqlite/types'

import type { RecordName, SyncRecord } from '../streams/syncRecords'
import { LIST, SyncTable } from './SyncTable'

/**
 * A change of a record that has yet to reach the server, on one stream. It is pushed with all of these fields. Two kinds
 * of rows are never pushed. "base" holds the last version that the server is known to have had, on which the changes after
 * it were made. "signedIn" holds the version that she had when she signed in, until the account's has come.
 */
export interface SyncListRecord extends SyncData {
  id: number
  streamKey: string
  status: 'init' | 'sent' | 'base' | 'signedIn'
  sendTime: number
  /** How often it has been sent. */
  retry: number
  createTime: number
}

export interface PendingState {
  count: number
  /** The rows that have been sent at least once. */
  retryCount: number
  lastSendTime: number
}

const DEFINITION = `CREATE TABLE IF not exists sync_list (id Integer primary key AUTOINCREMENT, \
stream_key varchar(64) not null, module varchar(64) not null, record_type varchar(64) not null, \
record_key varchar(64) not null, app_ver varchar(32) not null, status varchar(32) not null, \
send_time bigint not null default 0, retry integer not null default 0, data text not null, create_time BIGINT not null);
CREATE INDEX if not exists sync_list_idx on sync_list (stream_key, module, record_type, record_key, status);`

const selectWith = (data: string) => `select id, stream_key as streamKey, module, record_type as recordType,
  record_key as recordKey, app_ver as appVer, status, send_time as sendTime, retry, ${data} as data,
  create_time as createTime from sync_list`
const SELECT = selectWith('data')
const INSERT = 'insert into sync_list (stream_key, module, record_type, record_key, app_ver, status, data, create_time)'
const OF_SAME_RECORD = `other.stream_key=sync_list.stream_key and other.module=sync_list.module
  and other.record_type=sync_list.record_type and other.record_key=sync_list.record_key`
const OF_RECORDS = `stream_key=? and (module, record_type, record_key) in
  (select value->>0, value->>1, value->>2 from json_each(?))`
const OF_USER = 'stream_key like ?'
const IS_WAITING = "status in ('init', 'sent')"
const FEW_ROWS = 50
const FIRST_KEYS = `select record_key as recordKey from sync_list where stream_key=? limit ${FEW_ROWS + 1}`

type QueuedKey = Pick<RecordName, 'recordKey'>

/** During a first download the queue is nearly empty. Reading it once is quicker than looking for each record. */
function mayBeQueued(names: readonly RecordName[], firstKeys: readonly QueuedKey[]): readonly RecordName[] {
  if (firstKeys.length > FEW_ROWS) return names
  const keys = new Set(firstKeys.map(({ recordKey }) => recordKey))
  return names.filter(({ recordKey }) => keys.has(recordKey))
}

const toList = (names: readonly RecordName[]) =>
  JSON.stringify(names.map(({ module, recordType, recordKey }) => [module, recordType, recordKey]))

/** The outgoing queue, "sync_list". Its rows are read in the order in which they were queued. */
export class SyncListDao extends SyncTable {
  constructor(database: Database) {
    super(database, 'sync_list', DEFINITION)
  }

  addRecords(
    connection: SqlConnection,
    streamKey: string,
    items: readonly SyncRecord[],
    appVer: string,
    status: 'init' | 'signedIn' = 'init',
  ) {
    const now = Date.now()
    return this.insert(connection, INSERT, items, ({ module, recordType, record }) => {
      return [streamKey, module, recordType, record.recordKey, appVer, status, JSON.stringify(record), now]
    })
  }

  /** Adds a base for each record that has no row yet. A record with a row has its base already. */
  addBases(connection: SqlConnection, streamKey: string, items: readonly SyncRecord[], appVer: string): Promise<void> {
    const rows = items.map(({ module, recordType, record }) => [
      module,
      recordType,
      record.recordKey,
      JSON.stringify(record),
    ])
    const columns = 'stream_key, module, record_type, record_key, app_ver, status, data, create_time'
    const isQueued = `exists (select 1 from sync_list where stream_key=?1 and module=item.value->>0
      and record_type=item.value->>1 and record_key=item.value->>2)`
    const insert = `insert into sync_list (${columns}) select ?1, item.value->>0, item.value->>1, item.value->>2, ?2,
      'base', item.value->>3, ?3 from json_each(?4) as item where not ${isQueued}`
    return this.write(connection, insert, [streamKey, appVer, Date.now(), JSON.stringify(rows)])
  }

  /** Call this when the server holds these rows. If a later change waits, the last of them becomes its base. */
  async removeDelivered(connection: SqlConnection, streamKey: string, rows: readonly SyncListRecord[]): Promise<void> {
    const ids = JSON.stringify(rows.map(({ id }) => id))
    await this.write(connection, `update sync_list set status='base' where id in ${LIST}`, [ids])
    const next = `select status from sync_list as other where ${OF_SAME_RECORD} and other.id>sync_list.id
      order by other.id limit 1`
    const obsolete = `delete from sync_list where ${OF_RECORDS} and status='base' and coalesce((${next}), 'base')='base'`
    await this.write(connection, obsolete, [streamKey, toList(rows)])
  }

  /**
   * The oldest rows, as they are pushed: `basedOn` in their data names the base by its time. A record without a base is
   * new, or is sent again as it was. It names itself.
   */
  fetchRecords(streamKey: string, limit: number): Promise<SyncListRecord[]> {
    const base = `select other.data->>'updateTime' from sync_list as other where ${OF_SAME_RECORD} and other.status='base'`
    const based = `json_set(data, '$.basedOn', coalesce((${base}), data->>'updateTime'))`
    // The inner query sorts ids that it finds in the index, not whole rows.
    const oldest = `select id from sync_list where stream_key=? and ${IS_WAITING} order by id limit ?`
    return this.read(`${selectWith(based)} where id in (${oldest}) order by id`, [streamKey, limit])
  }

  async fetchRowsOf(streamKey: string, names: readonly RecordName[]): Promise<SyncListRecord[]> {
    const wanted = mayBeQueued(names, await this.read(FIRST_KEYS, [streamKey]))
    return wanted.length ? this.read(`${SELECT} where ${OF_RECORDS} order by id`, [streamKey, toList(wanted)]) : []
  }

  /** Without the versions of her sign-in: they are neither a base nor a change. */
  fetchRowsOfTypes(streamKey: string, recordTypes: readonly string[]): Promise<SyncListRecord[]> {
    const ofTypes = `stream_key=? and status<>'signedIn' and record_type in ${LIST}`
    return this.read(`${SELECT} where ${ofTypes} order by id`, [streamKey, JSON.stringify(recordTypes)])
  }

  /** All rows of the stream's other records, but for members: her own "me" travels on a friend's stream too. */
  fetchChangesBeside(streamKey: string, names: readonly RecordName[]): Promise<SyncListRecord[]> {
    const others = `stream_key=?1 and record_type<>'member' and id not in (select id from sync_list where ${OF_RECORDS})`
    return this.read(`${SELECT} where ${others} order by id`, [streamKey, streamKey, toList(names)])
  }

  async getPendingState(streamKeys: readonly string[]): Promise<PendingState> {
    // The index holds the status, so only the few rows that have been sent are read themselves.
    const sums = `count(*) as count, count(nullif(status, 'init')) as retryCount,
      coalesce(max(case status when 'sent' then send_time end), 0) as lastSendTime`
    const waiting = `${IS_WAITING} and stream_key in ${LIST}`
    const [state] = await this.read<PendingState>(`select ${sums} from sync_list where ${waiting}`, [
      JSON.stringify(streamKeys),
    ])
    return state!
  }

  /**
   * A member also goes out on other streams than her own. Other phones then know that version too, so it counts as sent
   * on her own.
   */
  async markSent(connection: SqlConnection, ids: readonly number[]): Promise<void> {
    const update = `update sync_list set status='sent', send_time=?, retry=retry+1 where id in ${LIST}`
    await this.write(connection, update, [Date.now(), JSON.stringify(ids)])
    const onOwnStream = `select other.id from sync_list join sync_list as other on other.stream_key=sync_list.record_key
      and other.module=sync_list.module and other.record_type=sync_list.record_type
      and other.record_key=sync_list.record_key and other.status='init' and other.data=sync_list.data
      where sync_list.id in ${LIST} and sync_list.record_type='member'`
    await this.write(connection, `update sync_list set status='sent' where id in (${onOwnStream})`, [
      JSON.stringify(ids),
    ])
  }

  removeSignedInWith(connection: SqlConnection, streamKey: string): Promise<void> {
    return this.write(connection, "delete from sync_list where stream_key=? and status='signedIn'", [streamKey])
  }

  async removeRowsOf(connection: SqlConnection, streamKey: string, names: readonly RecordName[]): Promise<void> {
    const wanted = mayBeQueued(names, await this.readWithin(connection, FIRST_KEYS, [streamKey]))
    if (wanted.length)
      await this.write(connection, `delete from sync_list where ${OF_RECORDS}`, [streamKey, toList(wanted)])
  }

  /**
   * Call this at a change of user. The rows of a user who is not current wait under stream keys that end in "/" and her
   * id, because another user of the phone may follow the same stream.
   */
  async changeUser(connection: SqlConnection, from: number, to: number): Promise<void> {
    const setAside = `update sync_list set stream_key=stream_key || ? where instr(stream_key, '/')=0`
    await this.write(connection, setAside, [`/${from}`])
    const takeBack = `update sync_list set stream_key=substr(stream_key, 1, instr(stream_key, '/')-1) where ${OF_USER}`
    await this.write(connection, takeBack, [`%/${to}`])
  }

  /** The rows of one record of a user who is not current. */
  removeRowsOfRecord(connection: SqlConnection, userId: number, recordKey: string): Promise<void> {
    return this.write(connection, `delete from sync_list where ${OF_USER} and record_key=?`, [`%/${userId}`, recordKey])
  }

  /** The rows of a user who is no longer current. */
  removeRowsOfUser(connection: SqlConnection, userId: number): Promise<void> {
    return this.write(connection, `delete from sync_list where ${OF_USER}`, [`%/${userId}`])
  }

  /** Removes the rows of the member herself, of her records, and all others that hold her key, on every stream. */
  removeRowsNaming(connection: SqlConnection, memberKey: string): Promise<void> {
    return this.write(connection, 'delete from sync_list where instr(data, ?)', [JSON.stringify(memberKey)])
  }
}
