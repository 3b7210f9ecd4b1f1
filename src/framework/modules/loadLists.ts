import type { BaseRecord } from '../catalogue'
import type { EarlierList, StoreAction } from '../store/state'
import { log } from '../util/log'
import { isSoundRecord, type ModuleFields, type RecordFieldInfo } from './fields'

type Modules = readonly ModuleFields[]

/**
 * Reads a user's every list for one action, so the screens draw once. An unreadable table does not stop the others.
 * With a date, `loadEarlier` reads what is older.
 */
export async function loadLists(modules: Modules, userId: number, from?: string): Promise<StoreAction> {
  const data: Record<string, Record<string, BaseRecord[]>> = {}
  const unreadable: string[] = []
  await Promise.all(
    listFields(modules).map(async ({ module, field }) => {
      const { dao, key } = field
      const records = await readSound(field, () =>
        from ? dao.getRecordsFrom(userId, from) : dao.getAllRecords(userId),
      )
      if (records) data[module] = { ...data[module], [key]: records }
      else unreadable.push(key)
    }),
  )
  return { type: 'LoadAllData', userId, data, unreadable, loaded: from ? 'latest' : 'all' }
}

export async function loadEarlier(modules: Modules, userId: number, before: string): Promise<StoreAction> {
  const lists = listFields(modules).map(async ({ module, field }): Promise<EarlierList[]> => {
    const records = await readSound(field, () => field.dao.getRecordsBefore(userId, before))
    return records?.length === 0 ? [] : [{ module, fieldKey: field.key, records }]
  })
  return { type: 'AddEarlier', lists: (await Promise.all(lists)).flat() }
}

const listFields = (modules: Modules) =>
  modules.flatMap(({ name, recordFields }) => recordFields.map((field) => ({ module: name, field })))

async function readSound(field: RecordFieldInfo, read: () => Promise<BaseRecord[]>): Promise<BaseRecord[] | undefined> {
  try {
    const records = await read()
    return records.every(field.isSound) ? records : records.filter((record) => isSoundRecord(field, record))
  } catch (error) {
    log.error(`could not read the table of ${field.key}`, error)
    return undefined
  }
}
