import type { BaseRecord } from '../catalogue'
import type { ModuleFields, RecordDraft, RecordTable, SaveMode } from '../modules/fields'
import { log } from '../util/log'
import type { FieldAddress } from './state'
import type { Store } from './Store'

/** One user's list of one field: where it lies in the store, and its table. */
export interface RecordTarget<T extends BaseRecord = BaseRecord> extends FieldAddress {
  store: Store
  table: RecordTable<T>
  userId: number
}

/** The one road of records into the store: the table answers first, and a failed write dispatches nothing. */
export const RecordActions = {
  async saveRecord<T extends BaseRecord>(
    target: RecordTarget<T>,
    record: RecordDraft<T>,
    needSync: boolean,
  ): Promise<T> {
    const { store, table, userId, module, fieldKey } = target
    const stored = await table.saveRecord(userId, record)
    store.dispatch({ type: 'SaveRecord', module, fieldKey, records: [stored], earlierId: record.id, needSync })
    return stored
  },

  async batchSaveRecords<T extends BaseRecord>(
    { store, table, userId, module, fieldKey }: RecordTarget<T>,
    drafts: readonly RecordDraft<T>[],
    mode: SaveMode,
    needSync: boolean,
  ): Promise<T[]> {
    const records = await table.saveRecords(userId, drafts, mode)
    store.dispatch({ type: 'BatchSaveRecords', module, fieldKey, records, needSync })
    return records
  },

  async removeRecords({ store, table, module, fieldKey }: RecordTarget, recordIds: readonly number[]): Promise<void> {
    await table.removeRecords(recordIds)
    store.dispatch({ type: 'RemoveRecords', module, fieldKey, recordIds })
  },

  async loadRecords<T extends BaseRecord>({ store, table, userId, module, fieldKey }: RecordTarget<T>): Promise<T[]> {
    const records = await table.getAllRecords(userId)
    store.dispatch({ type: 'LoadRecords', module, fieldKey, records })
    return records
  },

  /** One action carries every list, so the screens draw once. A table that cannot be read does not stop the others. */
  async loadAllData(store: Store, userId: number, modules: readonly ModuleFields[]): Promise<void> {
    const data: Record<string, Record<string, BaseRecord[]>> = {}
    const unreadable = await forEveryTable(modules, 'read', async (table, { module, fieldKey }) => {
      const records = await table.getAllRecords(userId)
      data[module] = { ...data[module], [fieldKey]: records }
    })
    store.dispatch({ type: 'LoadAllData', data, unreadable })
  },

  /** Tries every table, and answers the field keys of those that could not be emptied. */
  async clearAllData(
    store: Store,
    userId: number,
    modules: readonly ModuleFields[],
    notify: boolean,
  ): Promise<string[]> {
    const failed = await forEveryTable(modules, 'empty', (table) => table.removeAllRecords(userId))
    if (notify) store.dispatch({ type: 'ClearAllData' })
    return failed
  },
}

async function forEveryTable(
  modules: readonly ModuleFields[],
  verb: string,
  work: (table: RecordTable, address: FieldAddress) => Promise<unknown>,
): Promise<string[]> {
  const failed: string[] = []
  await Promise.all(
    modules.flatMap((module) =>
      module.recordFields.map(({ key, dao }) =>
        work(dao, { module: module.name, fieldKey: key }).catch((error: unknown) => {
          log.error(`could not ${verb} the table of ${key}`, error)
          failed.push(key)
        }),
      ),
    ),
  )
  return failed
}
