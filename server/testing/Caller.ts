import type { Backend } from '../backend.ts'
import type { JsonObject } from '../params.ts'
import { call, openSession } from './testServer.ts'

export interface Row {
  recordType: string
  record: JsonObject & { recordKey: string }
}

interface StreamAnswer {
  lastSyncTime: number
  needPull: boolean
}

/** An account that makes its requests by hand, and remembers each stream's time as a phone does. */
export class Caller {
  readonly userId: number
  readonly accessToken: string

  private readonly server: Backend
  private readonly times = new Map<string, number>()

  constructor(server: Backend, name: string) {
    const { userId, accessToken } = openSession(server, name)
    this.server = server
    this.userId = userId
    this.accessToken = accessToken
  }

  call<Data = JsonObject>(endpoint: string, params: object = {}): Promise<Data> {
    return call(this.server, endpoint, { accessToken: this.accessToken, ...params })
  }

  key(createTime: number): string {
    return `${createTime}@${this.userId}`
  }

  async pull(streamKey: string, lastSyncTime = this.times.get(streamKey) ?? -1) {
    type Answer = StreamAnswer & { records: { streamKey: string; recordType: string; data: string }[] }
    const answer = await this.call<Answer>('pullSyncRecords', { streamKey, lastSyncTime })
    this.times.set(streamKey, Math.max(answer.lastSyncTime, this.times.get(streamKey) ?? -1))
    const rows = answer.records.map(({ recordType, data }): Row => ({ recordType, record: JSON.parse(data) }))
    return { ...answer, rows, keys: rows.map(({ record }) => record.recordKey) }
  }

  async push(streamKey: string, ...rows: Row[]): Promise<StreamAnswer> {
    const records = rows.map(({ recordType, record }) => ({
      module: 'app',
      recordType,
      appVer: '5.5.0',
      recordKey: record.recordKey,
      data: JSON.stringify(record),
    }))
    const lastSyncTime = this.times.get(streamKey) ?? -1
    const answer = await this.call<StreamAnswer>('pushSyncRecords', { streamKey, lastSyncTime, records })
    if (!answer.needPull) this.times.set(streamKey, answer.lastSyncTime)
    return answer
  }

  /** The keys of those rows that the server asks for. */
  async audit(streamKey: string, ...rows: Row[]): Promise<string[]> {
    const digests = rows.map(({ recordType: type, record }) => ({
      mod: 'app',
      type,
      key: record.recordKey,
      time: record.updateTime,
    }))
    const answer = await this.call<{ needRecords: { key: string }[] }>('auditSyncRecords', { streamKey, digests })
    return answer.needRecords.map(({ key }) => key)
  }

  async streams(): Promise<string[]> {
    const answer = await this.call<{ streamSyncTimes: { streamKey: string }[] }>('querySyncStreams')
    return answer.streamSyncTimes.map(({ streamKey }) => streamKey)
  }
}

export function row(recordType: string, recordKey: string, fields: JsonObject = {}): Row {
  return { recordType, record: { recordKey, updateTime: 1, ...fields } }
}
