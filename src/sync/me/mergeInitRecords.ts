/** Makes one person of two "me": the one that was made on this phone, and the account's own. */
import { rekeyDrafts } from '@/domain/members/rekey'
import { isMeOf } from '@/engine/members/ownMember'
import type { BaseRecord, RecordFieldKey, RecordTypes, Services } from '@/framework/catalogue'
import { RecordStatus } from '@/framework/constants'
import { timeAfter } from '@/framework/dates/endOfTime'
import type { PulledRecord } from '@/framework/modules/BaseModule'
import type { Change } from '@/framework/modules/Change'
import { log } from '@/framework/util/log'

/** The lists whose records name a member. */
type MemberList = {
  [K in RecordFieldKey]: RecordTypes[K] extends { memberKey: string } ? K : never
}[RecordFieldKey]

const memberLists: Record<MemberList, true> = { periods: true, events: true, phases: true }

/**
 * Call this before pulled records are stored. If the account's own member is among them, the "me" of this phone gets
 * her key, and all its records follow. Then the merge overwrites it. Nothing of this is queued for the server.
 */
export function checkAndMergeInitRecords(app: Services, change: Change, items: readonly PulledRecord[]): void {
  const { MemberService: members } = app
  const own = members.getLocalMembers().filter((member) => members.isMe(member))
  const pulled = items.filter(({ recordType }) => recordType === 'member').map(({ record }) => record)
  const accountMe = pulled.find((record) => isMeOf(change.userId, record))
  if (own[0] && accountMe && !members.getMember(accountMe.recordKey)) {
    putHandOver(app, change, own[0].recordKey, accountMe.recordKey)
    change.save('members', { ...own[0], recordKey: accountMe.recordKey, updateTime: Date.now() }, false)
    return
  }

  // There were two, and another phone has retired one. The records of that one go to the other.
  const deleted = pulled.filter(({ status }) => status !== RecordStatus.Normal)
  const findDeletion = ({ recordKey }: BaseRecord) => deleted.find((record) => record.recordKey === recordKey)
  const retired = own.find(findDeletion)
  const heir = own.find((member) => !findDeletion(member))
  if (!retired || !heir) return
  // One who was made after the deletion has nothing to do with it: she had deleted herself, with all her records.
  const hasBegunAnew = heir.createTime >= findDeletion(retired)!.updateTime
  if (!hasBegunAnew) putHandOver(app, change, retired.recordKey, heir.recordKey)
}

/** Everything that names the old key names the new one afterwards. */
function putHandOver(app: Services, change: Change, oldKey: string, newKey: string): void {
  const { MemberService: members } = app
  const keys = new Map(members.getRecords('members', true).map(({ recordKey }) => [recordKey, recordKey]))
  keys.set(oldKey, newKey)

  for (const list of Object.keys(memberLists) as MemberList[]) {
    // A list that could not be read looks empty. Its records would lose their member.
    if (members.hasLoadFailed(list)) throw new Error(`${list} not loaded`)
    const hers = members.getRecords(list, true).filter(({ memberKey }) => memberKey === oldKey)
    // One millisecond later: newer than the copy with the old key, and older than any edit since.
    const rekeyed = hers.map((record) => ({ ...record, memberKey: newKey, updateTime: timeAfter(record.updateTime) }))
    change.saveAll(list, rekeyed, false)
    log.debug('own member re-keyed', list, hers.length)
  }

  const naming = members.getRecords('settings').filter(({ value }) => JSON.stringify(value)?.includes(oldKey))
  const rows = naming.map((row) => app.SettingService.rekey(row, keys))
  change.saveAll('settings', rows, false)
  change.afterCommit(() =>
    members.updateRunningState('typedNotes', rekeyDrafts(members.getRunningState('typedNotes'), keys)),
  )
}
