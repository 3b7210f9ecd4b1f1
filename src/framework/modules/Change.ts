import type { SqlConnection } from '@/platform/sqlite/types'

import type { BaseRecord, RecordFieldKey, RecordTypes, SettingKey, SettingValues } from '../catalogue'
import { timeAfter } from '../dates/endOfTime'
import type { FieldAddress } from '../store/state'
import type { RecordDraft, RecordTable } from './fields'
import type { ModuleManager } from './ModuleManager'

type Write = (connection: SqlConnection) => Promise<unknown>

/** Until its row is written, a new record has an id from here upwards. So it counts as stored, and as the latest. */
const FIRST_PROVISIONAL_ID = 2 ** 52

const identify = ({ userId, recordKey }: BaseRecord) => `${userId}/${recordKey}`

/** Phones' clocks differ, but a version that was made from another one must have the later time. */
function putAfter(former: BaseRecord, record: BaseRecord): void {
  record.updateTime = Math.max(record.updateTime, timeAfter(former.updateTime))
}

/**
 * What one command changes. The command itself reads each step at once. Everybody else sees all steps together, once
 * they are on disk. An operation whose first argument is a `Change` is a step that any command can include.
 */
export class Change {
  readonly writes: Write[] = []
  readonly followUps: (() => unknown)[] = []
  private readonly outgoing = new Map<RecordFieldKey, Map<string, BaseRecord>>()
  private readonly rowIds = new Map<number, number>()
  private nextProvisionalId = FIRST_PROVISIONAL_ID

  constructor(
    readonly manager: ModuleManager,
    readonly userId: number,
  ) {}

  /** A record with an id replaces the stored one; one without is new. `needSync` is false for what the server has. */
  save<K extends RecordFieldKey>(fieldKey: K, draft: RecordDraft<RecordTypes[K]>, needSync = true): RecordTypes[K] {
    const { table, address } = this.open(fieldKey)
    const record = table.stamp(this.userId, { ...draft, id: draft.id || this.nextProvisionalId++ })
    this.manager.store.stage({
      type: 'SaveRecords',
      ...address,
      records: [record],
      replacedIds: draft.id ? [draft.id] : [],
    })
    this.execute(async (connection) => {
      const stored = await table.within(connection).saveRecord(this.userId, this.withRowId(record))
      this.noteRowId(record, stored.id)
    })
    if (needSync) this.sendOut(fieldKey, [record])
    return record
  }

  /** Each replaces the stored record with its key, whatever id it has. Of two with the same key, the last counts. */
  saveAll<K extends RecordFieldKey>(
    fieldKey: K,
    drafts: readonly RecordDraft<RecordTypes[K]>[],
    needSync = true,
  ): RecordTypes[K][] {
    if (!drafts.length) return []
    const { table, address } = this.open(fieldKey)
    const { store } = this.manager
    const byKey = new Map<string, RecordTypes[K]>()
    for (const draft of drafts) {
      const record = table.stamp(this.userId, draft)
      record.id = 0
      byKey.set(record.recordKey, record)
    }
    const replacedIds: number[] = []
    for (const stored of store.findRecords(address.module, fieldKey, new Set(byKey.keys()))) {
      const record = byKey.get(stored.recordKey)
      if (record?.userId === stored.userId) replacedIds.push((record.id = stored.id))
    }
    const records = [...byKey.values()]
    for (const record of records) record.id ||= this.nextProvisionalId++

    store.stage({ type: 'SaveRecords', ...address, records, replacedIds })
    this.execute(async (connection) => {
      const rows = records.map((record) => this.withRowId(record))
      await table.within(connection).saveRecords(rows, 'replace')
      rows.forEach(({ id }, place) => this.noteRowId(records[place]!, id))
    })
    if (needSync) this.sendOut(fieldKey, records)
    return records
  }

  /** Removes rows outright. What she deletes is saved with the status Deleted instead, so that sync can pass it on. */
  remove(fieldKey: RecordFieldKey, ids: readonly number[]): void {
    if (!ids.length) return
    const { table, address } = this.open(fieldKey)
    this.manager.store.stage({ type: 'SaveRecords', ...address, records: [], replacedIds: ids })
    this.execute((connection) => table.within(connection).removeRecords(ids.map((id) => this.toRowId(id))))
  }

  saveSetting<K extends SettingKey>(key: K, value: SettingValues[K]): void {
    this.manager.services.SettingService.putSetting(this, key, value)
  }

  /** Further statements for the same transaction. By then the records saved before have their row ids. */
  execute(write: Write): void {
    this.writes.push(write)
  }

  /**
   * Runs once the command is on disk and in the store. The caller of the command waits for it, the next command does not.
   * If it fails, that is logged, and the command still counts as done.
   */
  afterCommit(followUp: () => unknown): void {
    this.followUps.push(followUp)
  }

  /** The command's last step: sync adds its rows, so that no record is ever stored without them. */
  queueForSync(): void {
    const { store, services } = this.manager
    for (const [fieldKey, latest] of this.outgoing) {
      const { module, field } = this.manager.getRecordField(fieldKey)
      if (!field.needSync) continue
      const records = [...latest.values()]
      const recordKeys = new Set(records.map(({ recordKey }) => recordKey))
      const replaced = store
        .beforeDraft(() => store.findRecords(module, fieldKey, recordKeys))
        .filter((record) => latest.has(identify(record)))
      for (const former of replaced) putAfter(former, latest.get(identify(former))!)
      services.SyncService.queueRecords(this, module, fieldKey, records, replaced)
    }
  }

  private open<K extends RecordFieldKey>(fieldKey: K): { table: RecordTable<RecordTypes[K]>; address: FieldAddress } {
    // An unreadable list only looks empty: a record that is saved as new may be in it already.
    if (this.manager.store.isUnreadable(fieldKey)) throw new Error(`${fieldKey} not loaded`)
    const { module } = this.manager.getRecordField(fieldKey)
    return { table: this.manager.getTable(fieldKey), address: { module, fieldKey } }
  }

  private sendOut(fieldKey: RecordFieldKey, records: readonly BaseRecord[]): void {
    const latest = this.outgoing.get(fieldKey) ?? new Map<string, BaseRecord>()
    for (const record of records) latest.set(identify(record), record)
    this.outgoing.set(fieldKey, latest)
  }

  private toRowId(id: number): number {
    return this.rowIds.get(id) ?? (id >= FIRST_PROVISIONAL_ID ? 0 : id)
  }

  private withRowId<T extends BaseRecord>(record: T): T {
    return { ...record, id: this.toRowId(record.id) }
  }

  /** The record is still the command's own, so this is the one moment at which it may be changed. */
  private noteRowId(record: BaseRecord, rowId: number): void {
    this.rowIds.set(record.id, rowId)
    record.id = rowId
  }
}
