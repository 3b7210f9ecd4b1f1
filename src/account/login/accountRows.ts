/** What becomes of the rows of accounts that have ended, or that she has signed out of. */
import { DefaultUserId } from '@/framework/constants'
import type { ModuleManager } from '@/framework/modules/ModuleManager'
import type { SqlConnection } from '@/platform/sqlite/types'

import { moveRecords } from '../switch/moveRecords'

/** For "delete all": no screen would show her that such rows are still there. */
export async function eraseRows(app: ModuleManager, connection: SqlConnection, isMeant: (userId: number) => boolean) {
  for (const userId of await app.listUsers(connection)) {
    if (isMeant(userId)) await app.removeAllRows(connection, userId)
  }
}

/** Nobody can sign in to that account any more. What has not moved into the next one belongs to no account from now on. */
export async function clearOut(app: ModuleManager, connection: SqlConnection, endedId: number, hasMoved: boolean) {
  // What cannot be read cannot be moved, and must not go.
  if (app.store.getUnreadable().length) return
  if (!hasMoved) await moveRecords(app, connection, endedId, DefaultUserId)
  await app.removeAllRows(connection, endedId)
}
