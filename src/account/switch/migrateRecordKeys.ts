import type { MemberRecord } from '@/domain/records'
import { CreationClock, toRecordKey } from '@/engine/CreationClock'
import { isMeOf, listUneditedMe } from '@/engine/members/ownMember'
import { settleMember } from '@/engine/members/settingRules'
import { mergeRecords } from '@/engine/versions/mergeRecords'
import type { BaseRecord, RecordFieldKey, RecordTypes, SettingRecord } from '@/framework/catalogue'
import type { KeyMap } from '@/framework/modules/fields'
import { isObject, isText } from '@/framework/util/shapes'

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
  const entries = [...moving.periods, ...moving.events, ...moving.phases]
  // Members who cannot be read stay behind. Their records go on naming them as before.
  const keptKeys = members.length ? [] : entries.map(({ memberKey }) => [memberKey, memberKey] as const)
  const memberKeys = new Map([...pairKeys(moving.members, members), ...keptKeys])

  function adoptWithMember<T extends BaseRecord & { memberKey: string }>(records: readonly T[]): T[] {
    const adopted = adopt(records, userId)
    for (const record of adopted) record.memberKey = memberKeys.get(record.memberKey) ?? ''
    return adopted
  }

  const oldPhases = moving.phases.filter(({ memberKey }) => memberKeys.has(memberKey))
  const phases = adoptWithMember(oldPhases).map((phase) => ({
    ...phase,
    recordKey: `${phase.phaseType}_${phase.recordKey}`,
  }))
  const periods = adoptWithMember(moving.periods)
  const entryKeys = new Map([...pairKeys(moving.periods, periods), ...pairKeys(oldPhases, phases)])
  const groups = {
    settings: moving.settings.map((row) => ({ ...rekey(row, memberKeys), userId, ownerId: userId })),
    periods: periods.map((period) => ({ ...period, extra: renameKeys(period.extra, entryKeys) })),
    events: adoptWithMember(moving.events),
    members,
    phases: phases.map((phase) => ({ ...phase, extra: renameKeys(phase.extra, entryKeys) })),
  }
  return { groups, memberKeys }
}

const pairKeys = (old: readonly BaseRecord[], adopted: readonly BaseRecord[]) =>
  old.map(({ recordKey }, place) => [recordKey, adopted[place]!.recordKey] as const)

/**
 * A period or phase notes which other one it has made room for, to get its days back. No other text looks like a key, so
 * this finds it wherever it stands.
 */
function renameKeys<T>(value: T, keys: KeyMap): T {
  const rename = (part: unknown): unknown => {
    if (isText(part)) return keys.get(part) ?? part
    if (Array.isArray(part)) return part.map(rename)
    return isObject(part) ? Object.fromEntries(Object.entries(part).map(([name, each]) => [name, rename(each)])) : part
  }
  // A text stays a text, and everything else as it was.
  return rename(value) as T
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
