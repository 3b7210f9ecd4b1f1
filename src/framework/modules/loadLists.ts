import type { BaseRecord } from '../catalogue'
import type { StoreAction } from '../store/state'
import { log } from '../util/log'
import { isSoundRecord, type ModuleFields } from './fields'

/** Reads a user's every list for one action, so the screens draw once. An unreadable table does not stop the others. */
export async function loadLists(modules: readonly ModuleFields[], userId: number): Promise<StoreAction> {
  const data: Record<string, Record<string, BaseRecord[]>> = {}
  const unreadable: string[] = []
  const fields = modules.flatMap(({ name, recordFields }) => recordFields.map((field) => ({ name, field })))
  await Promise.all(
    fields.map(async ({ name, field }) => {
      try {
        const records: BaseRecord[] = await field.dao.getAllRecords(userId)
        const sound = records.every(field.isSound) ? records : records.filter((record) => isSoundRecord(field, record))
        data[name] = { ...data[name], [field.key]: sound }
      } catch (error) {
        log.error(`could not read the table of ${field.key}`, error)
        unreadable.push(field.key)
      }
    }),
  )
  return { type: 'LoadAllData', userId, data, unreadable }
}
