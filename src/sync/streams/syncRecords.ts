/** Reads records from the form in which they travel. */
import type { BaseRecord } from '@/framework/catalogue'
import { isSoundRecord, type ModuleFields, type RecordFieldInfo } from '@/framework/modules/fields'
import type { SyncData } from '@/framework/server/wire'
import { log } from '@/framework/util/log'
import { parseJson } from '@/framework/util/parseJson'
import { isNumber, isObject, isText, toObject } from '@/framework/util/shapes'

const MAX_DEPTH = 50
/** Half of what a server takes: the phone may have to send the record back, with something added. */
const MAX_LENGTH = 512 * 1024

/** A record together with the list that it belongs in. */
export interface SyncRecord {
  module: string
  recordType: string
  record: BaseRecord
  /**
   * Of a pulled one: the `updateTime` of the version on which the other phone has made its changes, if that is known.
   */
  basedOn?: number
}

export type RecordName = Pick<SyncData, 'module' | 'recordType' | 'recordKey'>
export type PulledItem = SyncData & { createTime?: number }

export const nameOf = ({ module, recordType, record }: SyncRecord): RecordName => ({
  module,
  recordType,
  recordKey: record.recordKey,
})

export const getSyncRecordKey = ({ module, recordType, recordKey }: RecordName): string =>
  `${module}-${recordType}-${recordKey}`

/** Answers nothing for a kind of record that this version does not know. */
export function findField(
  modules: readonly ModuleFields[],
  { module, recordType }: Omit<RecordName, 'recordKey'>,
): RecordFieldInfo | undefined {
  return modules.find(({ name }) => name === module)?.recordFields.find((field) => field.recordType === recordType)
}

/** The entries of a pull's answer, without those that name no record. */
export function readPulledItems(records: unknown): PulledItem[] {
  if (records === null || records === undefined) return []
  if (!Array.isArray(records)) throw new Error('get response error')
  return records.flatMap((item: unknown) => {
    const { module, recordType, recordKey, appVer, data, createTime } = toObject(item)
    if (!isText(module) || !isText(recordType) || !isText(recordKey)) {
      log.error('pulled item without a name', isText(recordKey) && recordKey)
      return []
    }
    return {
      module,
      recordType,
      recordKey,
      appVer: isText(appVer) ? appVer : '',
      data: isText(data) ? data : '{}',
      createTime: isNumber(createTime) ? createTime : undefined,
    }
  })
}

/** Answers nothing for a list that is not synced, a record of the wrong shape or name, or one that no account owns. */
export function toSyncRecord(modules: readonly ModuleFields[], item: SyncData): SyncRecord | undefined {
  const field = findField(modules, item)
  if (!field?.needSync) return undefined
  const parsed = item.data.length <= MAX_LENGTH && parseRecord(item)
  if (!parsed) return undefined
  // To delete it would make all that follows slower.
  const { basedOn, ...fields } = parsed
  // Counting brackets is quicker than a walk through the values, and few texts have so many.
  const brackets = count('{', item.data) + count('[', item.data)
  if (brackets > MAX_DEPTH && isTooDeep(fields)) {
    log.error('pulled record is nested too deep', item.recordKey)
    return undefined
  }
  // Its own clock would give each phone another time. The key of a record begins with the time when it was made.
  fields.createTime ||= Number(/(\d+)@/.exec(item.recordKey)?.[1]) || 1
  fields.updateTime ||= fields.createTime
  const record = field.dao.complete(fields)
  if (!isSoundRecord(field, record) || !isNumber(record.ownerId) || record.ownerId <= 0) return undefined
  if (record.recordKey !== item.recordKey) {
    log.error('pulled record under the name of another', item.recordKey)
    return undefined
  }
  const { module, recordType } = item
  return { module, recordType, record, basedOn: isNumber(basedOn) ? basedOn : undefined }
}

function count(character: string, text: string): number {
  let times = 0
  for (let at = text.indexOf(character); at >= 0; at = text.indexOf(character, at + 1)) times++
  return times
}

/** Comparing such a record would fail at every round, and its page could never be stored. */
function isTooDeep(value: unknown, depth = MAX_DEPTH): boolean {
  if (typeof value !== 'object' || value === null) return false
  return depth === 0 || Object.values(value).some((each) => isTooDeep(each, depth - 1))
}

export function parseRecord({ data, recordKey }: SyncData): Record<string, unknown> | undefined {
  const record = parseJson(data)
  if (isObject(record)) return record
  log.error('unreadable record', recordKey)
  return undefined
}
