import type { Database } from '@/framework/modules/fields'
import type { SyncData } from '@/framework/server/wire'
import type { SqlConnection } from '@/platform/sqlite/types'

import type { PulledItem } from '../streams/syncRecords'
import { SyncTable } from './SyncTable'

const DEFINITION = `CREATE TABLE IF not exists pending_records (id Integer primary key AUTOINCREMENT, \
stream_key varchar(64) not null, module varchar(64) not null, record_type varchar(64) not null, \
record_key varchar(64) not null, app_ver varchar(32) not null, data text not null, create_time BIGINT not null);
CREATE UNIQUE INDEX if not exists pending_records_idx on pending_records (stream_key, module, record_type, record_key);`

const INSERT = `insert or replace into pending_records
  (stream_key, module, record_type, record_key, app_ver, data, create_time)`

/** "pending_records" holds pulled records of a kind that this version does not know. A later version stores them. */
export class PendingRecordDao extends SyncTable {
  constructor(database: Database) {
    super(database, 'pending_records', DEFINITION)
  }

  addRecords(connection: SqlConnection, streamKey: string, items: readonly PulledItem[]): Promise<void> {
    return this.insert(connection, INSERT, items, ({ module, recordType, recordKey, appVer, data, createTime }) => {
      return [streamKey, module, recordType, recordKey, appVer, data, createTime ?? Date.now()]
    })
  }

  getAllRecords(streamKey: string): Promise<(SyncData & { id: number })[]> {
    const columns = 'id, module, record_type as recordType, record_key as recordKey, app_ver as appVer, data'
    return this.read(`select ${columns} from pending_records where stream_key=? order by id`, [streamKey])
  }
}
