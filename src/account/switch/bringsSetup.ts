import { getDefaultMemberSetting } from '@/domain/members/MemberSetting'
import { listMeNames } from '@/engine/members/memberName'
import type { RecordFieldKey } from '@/framework/catalogue'
import { DefaultUserId } from '@/framework/constants'
import type { ModuleManager } from '@/framework/modules/ModuleManager'
import { Utils } from '@/framework/util/Utils'

import type { Account } from '../service/loginRecords'

/**
 * For a phone without records. Her answers in the setup, her lock and her other settings move, without a question, into
 * an account that has no records either. One that has them stays as it is, and so does what another account has set up
 * here. If the server cannot tell, this fails: either guess would lose what she has set up, here or there.
 */
export async function bringsSetup(app: ModuleManager, account: Account): Promise<boolean> {
  // Settings that cannot be read cannot be moved.
  if (app.bindUser().userId !== DefaultUserId || app.store.isUnreadable('settings') || !hasSetUp(app)) return false
  return !(await hasRecordsHere(app, account.userId)) && !(await app.services.SyncService.hasRecordsOnServer(account))
}

/** Where she has left all as it was, nothing can get lost, and the sign-in does not depend on the server's word. */
function hasSetUp({ services: { MemberService: members, SettingService: settings } }: ModuleManager): boolean {
  const { name, avatarKey, avatarUri, setting } = members.getMe()
  const unchanged = { ...getDefaultMemberSetting(), upgradeEventSortTime: setting.upgradeEventSortTime }
  if (avatarKey || avatarUri || !listMeNames().includes(name) || !Utils.deepEqual(setting, unchanged)) return true
  return settings.getRecords('settings', true).some((row) => {
    // It names her alone, as long as there are no records.
    if (row.fieldKey === 'curMemberKey' || !settings.isSettingNeedSync(row.module, row.fieldKey)) return false
    return !Utils.deepEqual(row.value, settings.withDefault(row).value)
  })
}

/** The account may have been on this phone before, with records that never reached the server. */
async function hasRecordsHere(app: ModuleManager, userId: number): Promise<boolean> {
  const lists = ['periods', 'events', 'phases'] satisfies RecordFieldKey[]
  const owners = await Promise.all(lists.map((key) => app.getTable(key).getUserIds()))
  return owners.flat().includes(userId)
}
