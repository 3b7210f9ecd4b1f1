import { rekeyDrafts } from '@/domain/members/rekey'
import { isMeOf } from '@/engine/members/ownMember'
import { isHers } from '@/engine/members/ownRecords'
import { mergeRecords } from '@/engine/versions/mergeRecords'
import type { BaseRecord, RecordFieldKey, SettingRecord } from '@/framework/catalogue'
import { DefaultUserId } from '@/framework/constants'
import type { PulledRecord } from '@/framework/modules/BaseModule'
import type { RecordTable } from '@/framework/modules/fields'
import type { ModuleManager } from '@/framework/modules/ModuleManager'
import { Refusal } from '@/framework/util/Refusal'
import type { SqlConnection } from '@/platform/sqlite/types'
import { t } from '@/texts/AppI18n'

import { migrateRecordKeys, type MigrationGroups } from './migrateRecordKeys'

/**
 * Moves the current user's records to another user, within a transaction. Members whom others share with her stay
 * behind, and so does a table that cannot be read.
 */
export async function moveRecords(app: ModuleManager, connection: SqlConnection, from: number, to: number) {
  const { SettingService: settings, MemberService: members } = app.services
  const tableOf = (key: RecordFieldKey): RecordTable => app.getRecordField(key).field.dao.within(connection)

  const canRead = (key: RecordFieldKey) =>
    tableOf(key)
      .getAllRecords(from)
      .then(
        () => true,
        () => false,
      )

  async function collect<K extends RecordFieldKey>(key: K) {
    if (settings.hasLoadFailed(key)) {
      // If that has passed, the records would stay behind without their member.
      if (await canRead(key)) throw new Error(`${key} not loaded`)
      // An account takes no records of members whom it does not know.
      if (key === 'members' && to !== DefaultUserId) throw new Refusal(t('app.damagedMessage'))
      return []
    }
    return settings.getRecords(key, true).filter((record) => record.userId === from && isHers(members, record))
  }

  function isMoving({ module, fieldKey }: SettingRecord): boolean {
    const field = app.modules.find(({ name }) => name === module)?.settingFields.find(({ key }) => key === fieldKey)
    return !field || (field.needMerge && !field.isGlobal)
  }

  const moving = {
    settings: (await collect('settings')).filter(isMoving),
    periods: await collect('periods'),
    events: await collect('events'),
    members: (await collect('members')).map((member) => ({ ...member, members: [], networkInfo: {} })),
    phases: await collect('phases'),
  }
  const known = moving.members.length ? await tableOf('members').getAllRecords(to) : []
  const accountMe = known.find((member) => isMeOf(to, member))
  const { groups, memberKeys } = migrateRecordKeys(moving, to, accountMe, (...row) => settings.rekey(...row))
  const replaced = await mergeSettings(app, connection, groups, to)
  if (accountMe) replaced.push({ recordType: 'member', record: accountMe })
  // The anonymous user does not sync, so she needs no versions to compare with.
  if (to !== DefaultUserId) await app.services.SyncService.keepReplacedWithin(connection, to, replaced)

  // The groups are named by their lists.
  for (const [key, records] of Object.entries(groups) as [RecordFieldKey, readonly BaseRecord[]][]) {
    if (!records.length) continue
    // Removing first makes room in the file for the new rows.
    await tableOf(key).removeRecords(records.map(({ id }) => id))
    await tableOf(key).setPatch(to, records, 'replace')
  }

  const drafts = settings.getSetting('noteDrafts')
  if (Object.keys(drafts).length) {
    const own = await settings.fetchSettingValue(to, 'noteDrafts', connection)
    await settings.writeSettingRow(connection, to, 'noteDrafts', { ...own, ...rekeyDrafts(drafts, memberKeys) })
    await settings.writeSettingRow(connection, from, 'noteDrafts', {})
  }
}

/**
 * Merges the settings that she has chosen without an account into those of the account. Answers the account's settings
 * as they were: sync compares with them to find her changes.
 */
async function mergeSettings(app: ModuleManager, connection: SqlConnection, groups: MigrationGroups, to: number) {
  const { SettingService: settings } = app.services
  const present = new Map(
    (await app.getTable('settings').within(connection).getAllRecords(to)).map((row) => [row.recordKey, row]),
  )
  const replaced: PulledRecord[] = []
  groups.settings = groups.settings.map((moving) => {
    const unchanged = settings.withDefault(moving)
    const own = present.get(moving.recordKey)
    replaced.push({ recordType: 'setting', record: own ?? unchanged })
    // She stays with the person whom she was recording for.
    if (!own || (moving.fieldKey === 'curMemberKey' && moving.value)) return moving
    return { ...mergeRecords([unchanged], moving, own, (merged) => settings.settle(merged, own)), id: moving.id }
  })
  return replaced
}
