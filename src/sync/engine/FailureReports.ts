import type { SyncRetryState } from '@/domain/account/syncState'
import { HOUR_MS, MINUTE_MS } from '@/framework/dates/DateTimeUtil'
import type { BaseService } from '@/framework/modules/BaseService'
import type { UserActionName } from '@/framework/server/wire'
import { isObject } from '@/framework/util/shapes'
import { Utils } from '@/framework/util/Utils'

import type { SyncListRecord } from '../queue/SyncListDao'
import { parseRecord } from '../streams/syncRecords'

const STREAM_ERROR_EVERY_MS = 10 * MINUTE_MS
const MAX_RETRY = 50

/** Reports failures to the server, each kind seldom. Nobody waits for a report, and a report never fails. */
export class FailureReports {
  private streamErrorTime = 0
  /** By row id, which is never used twice. */
  private readonly stuckRowTimes = new Map<number, number>()

  constructor(private readonly app: BaseService) {}

  onPassFailed(error: unknown): void {
    if (Date.now() - this.streamErrorTime <= STREAM_ERROR_EVERY_MS) return
    this.streamErrorTime = Date.now()
    this.send('SyncStreamError', { exception: String(error), error: Utils.getErrorMsg(error, 1000) })
  }

  onLastingFailure(retryState: SyncRetryState): void {
    this.send('SyncStreamFailed', { streamKey: retryState.streamKey, retryState })
  }

  onPush(rows: readonly SyncListRecord[]): void {
    for (const row of rows) {
      if (row.retry <= MAX_RETRY || Date.now() - (this.stuckRowTimes.get(row.id) ?? 0) <= HOUR_MS) continue
      this.stuckRowTimes.set(row.id, Date.now())
      const { streamKey, recordType } = row
      this.send('PushRecordError', { streamKey, recordType, record: withoutDigest(row), error: 'retry > maxRetry' })
    }
  }

  private send(action: UserActionName, details: object): void {
    void this.app.getService('ServerService').saveUserAction(action, details)
  }
}

/** The lock's pattern can be guessed from its digest. */
function withoutDigest(row: SyncListRecord): string {
  const record = parseRecord(row)
  if (record && record.fieldKey !== 'passLock') return row.data
  return JSON.stringify({ ...record, value: isObject(record?.value) ? { ...record.value, password: null } : null })
}
