import type { BaseRecord } from '../catalogue'
import { RecordStatus } from '../constants'
import type { EarlierList, StoreAction } from '../store/state'
import { log } from '../util/log'
import { isSoundRecord, type ModuleFields, type RecordFieldInfo } from './fields'

type Modules = readonly ModuleFields[]

interface Reading {
  records: BaseRecord[]
  /** How many of hers are too damaged to be shown. */
  leftOut: number
}

/**
 * Reads a user's every list for one action, so the screens draw once. An unreadable table does not stop the others.
 * With a date, `loadEarlier` reads what is older.
 */
export async function loadLists(modules: Modules, userId: number, from?: string): Promise<StoreAction> {
  const data: Record<string, Record<string, BaseRecord[]>> = {}
  const unreadable: string[] = []
  let leftOut = 0
  await Promise.all(
    listFields(modules).map(async ({ module, field }) => {
      const { dao, key } = field
      let reading = await readSound(field, () => (from ? dao.getRecordsFrom(userId, from) : dao.getAllRecords(userId)))
      if (!reading) {
        unreadable.push(key)
        // Nothing may be written to it, but she goes on seeing the rows that a damaged block does not hide.
        if (await dao.isDisordered()) reading = await readSound(field, () => dao.getRecordsFrom(userId, ''))
      }
      if (!reading) return
      data[module] = { ...data[module], [key]: reading.records }
      leftOut += reading.leftOut
    }),
  )
  return { type: 'LoadAllData', userId, data, unreadable, leftOut, loaded: from ? 'latest' : 'all' }
}

export async function loadEarlier(modules: Modules, userId: number, before: string): Promise<StoreAction> {
  const fields = listFields(modules)
  const lists = fields.map(async ({ module, field }): Promise<EarlierList[]> => {
    const reading = await readSound(field, () => field.dao.getRecordsBefore(userId, before))
    const isEmpty = reading && !reading.records.length && !reading.leftOut
    return isEmpty ? [] : [{ module, fieldKey: field.key, leftOut: 0, ...reading }]
  })
  const disordered = await Promise.all(fields.map(({ field }) => field.dao.isDisordered()))
  // Some of the latest may be missing too.
  if (disordered.includes(true)) return loadLists(modules, userId)
  return { type: 'AddEarlier', lists: (await Promise.all(lists)).flat() }
}

const listFields = (modules: Modules) =>
  modules.flatMap(({ name, recordFields }) => recordFields.map((field) => ({ module: name, field })))

async function readSound(field: RecordFieldInfo, read: () => Promise<BaseRecord[]>): Promise<Reading | undefined> {
  try {
    const all = await read()
    if (all.every(field.isSound)) return { records: all, leftOut: 0 }
    const records = all.filter((record) => isSoundRecord(field, record))
    const isMissed = (record: BaseRecord) => record.status !== RecordStatus.Deleted && !field.isSound(record)
    // What never leaves this phone was made by the application itself, which can make it again.
    return { records, leftOut: field.needSync ? all.filter(isMissed).length : 0 }
  } catch (error) {
    log.error(`could not read the table of ${field.key}`, error)
    return undefined
  }
}
