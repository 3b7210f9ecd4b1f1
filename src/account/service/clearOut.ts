import { DefaultUserId } from '@/framework/constants'
import type { ModuleManager } from '@/framework/modules/ModuleManager'
import type { SqlConnection } from '@/platform/sqlite/types'

import { moveRecords } from '../switch/moveRecords'

/**
 * Nobody can sign in to that account any more. Records that have not moved into the next account now belong to no
 * account.
 */
export async function clearOut(app: ModuleManager, connection: SqlConnection, endedId: number, hasMoved: boolean) {
  if (!hasMoved) await moveToNobody(app, connection, endedId)
  // Unreadable records have stayed behind, and must not be lost.
  if (!app.store.getUnreadable().length) await app.removeAllRows(connection, endedId)
}

/**
 * Whoever signs out sees these records, so their lock goes along, and with it the sign-ins that may open it. A lock that
 * stands there already stays as it is: the ended account may be a stranger's, whose pattern must not replace hers.
 */
async function moveToNobody(app: ModuleManager, connection: SqlConnection, endedId: number) {
  const { SettingService: settings, LoginService: login } = app.services
  const standing = await settings.fetchSettingValue(DefaultUserId, 'passLock', connection)
  const arriving = settings.getSetting('passLock')
  await moveRecords(app, connection, endedId, DefaultUserId)
  await settings.writeSettingRow(connection, DefaultUserId, 'passLock', standing?.on ? standing : arriving)
  if (!standing?.on) {
    await settings.writeSettingRow(connection, DefaultUserId, 'formerSignIns', arriving.on ? login.listOwners() : [])
  }
}
