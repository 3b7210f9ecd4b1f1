import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { log } from '@/framework/util/log'
import { parseJson } from '@/framework/util/parseJson'
import { isNumber, isObject, isText, toObject } from '@/framework/util/shapes'
import { t } from '@/texts/AppI18n'

/** One row of the backup list. */
export interface BackupInfo {
  id: number
  createTime: number
  dateStr: string
  device: string
  /** How many periods and events it holds. */
  details: string[]
  /** The same in one line. */
  detail: string
}

const COUNTED = [
  ['periods', 'backup.unitPeriod', 'backup.periodRecord'],
  ['events', 'backup.unitEvent', 'backup.eventRecord'],
] as const

/** The server's entries, newest first, without those that name no backup. */
export function readBackupInfos(entries: unknown): BackupInfo[] {
  if (!Array.isArray(entries)) throw new Error('get response error')
  return entries
    .filter(isObject)
    .flatMap(({ id, createTime: time, device, digest }) => {
      const createTime = isNumber(time) ? time : 0
      const dateStr = DateTimeUtil.getDateTimeStr(createTime)
      return isNumber(id) && id > 0
        ? { id, createTime, dateStr, device: isText(device) ? device : '', ...describe(digest) }
        : []
    })
    .sort((a, b) => b.createTime - a.createTime)
}

function describe(digest: unknown): Pick<BackupInfo, 'details' | 'detail'> {
  const details = describeCounts(parseDigest(digest))
  return { details, detail: details.join(' / ') || t('backup.noData') }
}

/** One line for each kind whose number is known. */
export function describeCounts(counts: Record<string, unknown>): string[] {
  return COUNTED.flatMap(([key, unit, name]) => {
    const count = counts[key]
    return isNumber(count) && count >= 0 ? `${count}${t(unit)}${t(name)}` : []
  })
}

function parseDigest(digest: unknown): Record<string, unknown> {
  const counts = parseJson(digest)
  if (counts === undefined) log.error('unreadable digest of a backup')
  return toObject(counts)
}
