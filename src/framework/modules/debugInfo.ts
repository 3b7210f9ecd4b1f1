/*
 * Reads the tables of all modules one after another into a plain object, leaving out the rows of
 * settings that the modules declare as credentials.
 */
import type { Device } from '@/platform/device/types'

import type { BaseRecord } from '../catalogue'
import { AppManifest } from '../config'
import { log } from '../util/log'
import type { ModuleFields } from './fields'

/** Every row of every user, without credentials, for a debug upload that she asks for. */
export async function collectDebugInfo(modules: readonly ModuleFields[], device: Device) {
  const settings = modules.flatMap(({ settingFields }) => settingFields)
  // Typed as unknown, so that a row's `fieldKey` can be looked up without a cast.
  const credentials = new Set<unknown>(settings.filter(({ isCredential }) => isCredential).map(({ key }) => key))
  const records: Record<string, Record<string, BaseRecord[]>> = {}
  for (const { name, recordFields } of modules) {
    for (const { key, dao } of recordFields) {
      // Caught per table: an unreadable one is logged and absent, and the next is still read.
      try {
        // Without a user id, rows of every user come back.
        const rows: BaseRecord[] = await dao.getAllRecords()
        records[name] = {
          ...records[name],
          [key]: rows.filter((row) => !('fieldKey' in row && credentials.has(row.fieldKey))),
        }
      } catch (error) {
        log.error(`could not read the table of ${key}`, error)
      }
    }
  }
  return {
    createTime: Date.now(),
    appVer: AppManifest.version,
    platform: device.os,
    device: `${device.brand}-${device.model}`,
    sysInfo: { name: device.systemName, ver: device.systemVersion },
    records,
  }
}
