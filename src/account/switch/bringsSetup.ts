import type { RecordFieldKey } from '@/framework/catalogue'
import { DefaultUserId } from '@/framework/constants'
import type { ModuleManager } from '@/framework/modules/ModuleManager'

import type { Account } from '../service/loginRecords'

/**
 * For a phone without records. Her answers in the setup, her lock and her other settings move, without a question, into
 * an account that has no records either. One that has them stays as it is, and so does what another account has set up
 * here. If the server cannot tell, this fails: either guess would lose what she has set up, here or there.
 */
export async function bringsSetup(app: ModuleManager, account: Account): Promise<boolean> {
  // Settings that cannot be read cannot be moved.
  if (app.bindUser().userId !== DefaultUserId || app.store.isUnreadable('settings')) return false
  return !(await hasRecordsHere(app, account.userId)) && !(await app.services.SyncService.hasRecordsOnServer(account))
}

/** The account may have been on this phone before, with records that never reached the server. */
async function hasRecordsHere(app: ModuleManager, userId: number): Promise<boolean> {
  const lists = ['periods', 'events', 'phases'] satisfies RecordFieldKey[]
  const owners = await Promise.all(lists.map((key) => app.getTable(key).getUserIds()))
  return owners.flat().includes(userId)
}
