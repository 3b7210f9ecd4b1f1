/*
 * Translates between the parameters of the sync calls and the items and digests that the server
 * works with. Reading is all or nothing: one bad entry refuses the whole list, and the message
 * gives its index.
 */
import { checkText, type JsonObject, type Params, parseObject, readList } from '../../params.ts'
import { refuse } from '../../Refusal.ts'

const MAX_ITEMS = 5000
/**
 * Compared with the length of the JSON text as a JavaScript string, so it counts UTF-16 units and
 * not bytes.
 */
export const MAX_RECORD_LENGTH = 1024 * 1024

export interface ItemName {
  module: string
  recordType: string
  recordKey: string
}

/** One record on a stream. The server looks into it only as far as times and rights require. */
export interface Item extends ItemName {
  appVer: string
  record: JsonObject
}

export interface Digest extends ItemName {
  updateTime: number
}

/** The user id that ends the key of a stream or a record. */
export function ownerOf(key: unknown): number | undefined {
  // The key private@12 gives 12, while private@012 and private@ give undefined, as the number must
  // start with 1 to 9 and end the key.
  const digits = typeof key === 'string' ? /@([1-9]\d*)$/.exec(key)?.[1] : undefined
  return digits === undefined ? undefined : Number(digits)
}

export const isPrivateStream = (streamKey: string) => streamKey.startsWith('private@')

export const updateTimeOf = ({ updateTime }: JsonObject) => (typeof updateTime === 'number' ? updateTime : 0)

export function readItems(params: Params): Item[] {
  return readList(params, 'records', MAX_ITEMS).map((row, index) => ({
    module: checkText(row.module, `records[${index}].module`),
    recordType: checkText(row.recordType, `records[${index}].recordType`),
    recordKey: checkText(row.recordKey, `records[${index}].recordKey`),
    appVer: row.appVer ? checkText(row.appVer, `records[${index}].appVer`) : '',
    record: parseObject(row.data, `records[${index}].data`, MAX_RECORD_LENGTH),
  }))
}

export function readDigests(params: Params): Digest[] {
  return readList(params, 'digests', MAX_ITEMS).map((row, index) => ({
    module: checkText(row.mod, `digests[${index}].mod`),
    recordType: checkText(row.type, `digests[${index}].type`),
    recordKey: checkText(row.key, `digests[${index}].key`),
    updateTime: typeof row.time === 'number' ? row.time : refuse(400, `invalid digests[${index}].time`),
  }))
}

/**
 * The record goes out as JSON text inside the answer, the form in which readItems takes it. Other
 * fields on the item, such as the time from newerThan, are left out.
 */
export function toWire(streamKey: string, { module, recordType, recordKey, appVer, record }: Item) {
  return { streamKey, module, recordType, recordKey, appVer, data: JSON.stringify(record) }
}
