import { GlobalUserId } from '@/framework/constants'
import type { ModuleManager } from '@/framework/modules/ModuleManager'
import type { SqlConnection } from '@/platform/sqlite/types'
import { emptyOldTables } from '@/storage/previousTables'

import { moveRecords } from './moveRecords'

export interface UserSwitch {
  to: number
  /** What becomes of the records of the user who is current now. The default is "keep". */
  records?: 'keep' | 'move' | 'erase'
  /** Writes further rows in the same transaction. */
  also?: (connection: SqlConnection) => Promise<unknown>
}

/**
 * Makes another user current and loads her records. It is one transaction: after a failure or a kill, all is as before.
 */
export async function switchToUser(app: ModuleManager, { to, records, also }: UserSwitch): Promise<void> {
  const { SettingService: settings, NotifyService: reminders } = app.services
  const from = app.bindUser().userId

  async function write(connection: SqlConnection) {
    await app.services.SyncService.changeUserWithin(connection, from, to)
    if (records === 'move') await moveRecords(app, connection, from, to)
    await settings.writeSettingRow(connection, GlobalUserId, 'userId', to)
    await settings.writeSettingRow(connection, GlobalUserId, 'avatarLocalUri', null)
    if (records === 'erase') {
      await app.removeAllRows(connection, from)
      await emptyOldTables(connection)
    }
    await also?.(connection)
  }

  await reminders.withoutReminders(async () => {
    await app.replaceData(write)
    settings.updateRunningState('typedNotes', {})
  })
  if (records === 'erase') await app.compactDatabase()
}
