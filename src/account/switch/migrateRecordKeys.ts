import type { MemberRecord } from '@/domain/records'
import { CreationClock, toRecordKey } from '@/engine/CreationClock'
import { isMeOf, listUneditedMe } from '@/engine/members/ownMember'
import { settleMember } from '@/engine/members/settingRules'
import { mergeRecords } from '@/engine/versions/mergeRecords'
import type { BaseRecord, RecordFieldKey, RecordTypes, SettingRecord } from '@/framework/catalogue'
import type { KeyMap } from '@/framework/modules/fields'

/** All lists but that of the reminders, which belong to this phone's calendar. */
type MovingLists = Exclude<RecordFieldKey, 'notifyRecords'>
export type MigrationGroups = { [K in MovingLists]: readonly RecordTypes[K][] }

/**
 * Answers the records with the keys that they get in the account. Each still has the id of its old row. Her own member
 * is merged with the account's own member.
 */
export function migrateRecordKeys(
  moving: MigrationGroups,
  userId: number,
  accountMe: MemberRecord | undefined,
  rekey: (row: SettingRecord, keys: KeyMap) => SettingRecord,
): { groups: MigrationGroups; memberKeys: KeyMap } {
  const members = adopt(moving.members, userId)
  const me = members.find((member) => isMeOf(userId, member))
  if (me && accountMe && me.recordKey !== accountMe.recordKey) {
    const { id, userId } = me
    const own = { ...me, recordKey: accountMe.recordKey }
    Object.assign(me, mergeRecords(listUneditedMe(own, accountMe), own, accountMe, settleMember), { id, userId })
  }
  const memberKeys = new Map(moving.members.map(({ recordKey }, place) => [recordKey, members[place]!.recordKey]))

  function adoptWithMember<T extends BaseRecord & { memberKey: string }>(records: readonly T[]): T[] {
    const adopted = adopt(records, userId)
    for (const record of adopted) record.memberKey = memberKeys.get(record.memberKey) ?? ''
    return adopted
  }

  const phases = adoptWithMember(moving.phases.filter(({ memberKey }) => memberKeys.has(memberKey)))
  const groups = {
    settings: moving.settings.map((row) => ({ ...rekey(row, memberKeys), userId, ownerId: userId })),
    periods: adoptWithMember(moving.periods),
    events: adoptWithMember(moving.events),
    members,
    phases: phases.map((phase) => ({ ...phase, recordKey: `${phase.phaseType}_${phase.recordKey}` })),
  }
  return { groups, memberKeys }
}

/**
 * Copies with the account's keys. Each gets another creation time: it makes the key, and two equal keys would be one
 * record.
 */
function adopt<T extends BaseRecord>(records: readonly T[], userId: number): T[] {
  const clock = new CreationClock()
  return records.map((record) => {
    const createTime = clock.take(record.createTime, () => false)
    return { ...record, userId, ownerId: userId, createTime, recordKey: toRecordKey(createTime, userId) }
  })
}
