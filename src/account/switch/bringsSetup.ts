import type { RecordFieldKey } from '@/framework/catalogue'
import { DefaultUserId } from '@/framework/constants'
import type { ModuleManager } from '@/framework/modules/ModuleManager'
import { log } from '@/framework/util/log'
import { withDeadline } from '@/framework/util/withDeadline'

import type { Account } from '../service/loginRecords'

/** She waits for her sign-in meanwhile. */
const PATIENCE_MS = 10_000

/**
 * For a phone without records. Her answers in the setup, her lock and her other settings move, without a question, into
 * an account that has no records either. One that has them stays as it is, and so does what another account has set up
 * here.
 */
export async function bringsSetup(app: ModuleManager, account: Account): Promise<boolean> {
  // Settings that cannot be read cannot be moved.
  if (app.bindUser().userId !== DefaultUserId || app.store.isUnreadable('settings')) return false
  return !(await hasRecordsHere(app, account.userId)) && !(await hasRecordsOnServer(app, account))
}

/** The account may have been on this phone before, with records that never reached the server. */
async function hasRecordsHere(app: ModuleManager, userId: number): Promise<boolean> {
  const lists = ['periods', 'events', 'phases'] satisfies RecordFieldKey[]
  const owners = await Promise.all(lists.map((key) => app.getTable(key).getUserIds()))
  return owners.flat().includes(userId)
}

/**
 * If the server cannot tell, her answers go along: otherwise a newcomer would lose them. Where she has answered nothing,
 * the account's own values stay in any case.
 */
function hasRecordsOnServer(app: ModuleManager, account: Account): Promise<boolean> {
  return withDeadline(app.services.SyncService.hasRecordsOnServer(account), PATIENCE_MS).catch((error: unknown) => {
    log.error('could not learn whether the account has records', error)
    return false
  })
}
