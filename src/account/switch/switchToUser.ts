import { hasAnyRecords } from '@/engine/members/ownRecords'
import { GlobalUserId } from '@/framework/constants'
import type { ModuleManager } from '@/framework/modules/ModuleManager'
import type { SqlConnection } from '@/platform/sqlite/types'
import { isDamage } from '@/storage/database/damage'
import { emptyOldTables } from '@/storage/previousTables'

import { moveRecords } from './moveRecords'

export interface UserSwitch {
  to: number
  /** What becomes of the records of the user who is current now. The default is "keep". "eraseAll" takes everybody's. */
  records?: 'keep' | 'move' | 'erase' | 'eraseAll'
  /** Writes further rows in the same transaction. */
  also?: (connection: SqlConnection) => Promise<unknown>
}

/** After a sign-in, a sign-out or a deletion that has failed. Where the file is damaged, `StartOverQuestion` asks her. */
export function noteFileInTheWay({ services }: ModuleManager, error: unknown): void {
  if (isDamage(error)) services.SettingService.updateRunningState('isFileInTheWay', true)
}

/**
 * Makes another user current and loads her records. It is one transaction: after a failure or a kill, all is as before.
 */
export async function switchToUser(app: ModuleManager, { to, records, also }: UserSwitch): Promise<void> {
  const { SettingService: settings, NotifyService: reminders } = app.services
  const from = app.bindUser().userId
  const erases = records === 'erase' || records === 'eraseAll'

  async function write(connection: SqlConnection) {
    await app.services.SyncService.changeUserWithin(connection, from, to)
    if (records === 'move') await moveRecords(app, connection, from, to)
    await settings.writeSettingRow(connection, GlobalUserId, 'userId', to)
    await settings.writeSettingRow(connection, GlobalUserId, 'avatarLocalUri', null)
    if (erases) {
      const users = records === 'eraseAll' ? await app.listUsers(connection) : [from]
      for (const userId of users) await app.removeAllRows(connection, userId)
      await emptyOldTables(connection)
    }
    await also?.(connection)
  }

  await reminders.withoutReminders(async () => {
    const change = records === 'eraseAll' ? replaceAll(app, write) : app.replaceData(write)
    await change.catch((error: unknown) => {
      // If only the merge is refused, she can still sign in without it, and keeps what she has recorded.
      if (records !== 'move' || !hasAnyRecords(app)) noteFileInTheWay(app, error)
      throw error
    })
    settings.updateRunningState('typedNotes', {})
  })
  if (erases) await app.compactDatabase()
}

/** No record is to stay. So a damaged file goes as a whole: emptying its tables would not mend them. */
async function replaceAll(app: ModuleManager, write: (connection: SqlConnection) => Promise<void>): Promise<void> {
  if (!app.store.getUnreadable().length && !app.store.countLeftOut()) {
    try {
      return await app.replaceData(write)
    } catch (error) {
      // Some damage shows only now.
      if (!isDamage(error)) throw error
    }
  }
  const settings = app.services.SettingService.getRecords('settings', true)
  const ofDevice = settings.filter(({ userId }) => userId === GlobalUserId)
  await app.getDatabase().beginAnew()
  // Before anything else can fail: the old file may hold the last free space, and nobody would look for it later.
  await app.compactDatabase()
  await app.replaceData(async (connection) => {
    await app.getTable('settings').within(connection).setPatch(GlobalUserId, ofDevice)
    await write(connection)
  })
}
