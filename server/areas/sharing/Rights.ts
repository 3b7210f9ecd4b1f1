import { isDeepStrictEqual } from 'node:util'

import { isObject } from '../../params.ts'
import { Area, type Ground } from '../Area.ts'
import { isPrivateStream, type Item, type ItemName, MAX_RECORD_LENGTH, ownerOf, updateTimeOf } from '../sync/items.ts'
import type { Records } from '../sync/Records.ts'
import { findRelation, relationsOf, sharerOf, withFields, withOwnRelation } from './relations.ts'
import type { Shares } from './Shares.ts'

const HEALTH_RECORDS = ['period', 'event', 'phase']

/**
 * Decides what is taken from the push of a stream's owner or sharer. The rest is dropped without an error, because an
 * honest phone sends back all that it has pulled. Phones believe the keys inside a record, so these are checked too.
 */
export class Rights extends Area {
  private readonly records: Records
  private readonly shares: Shares

  constructor(ground: Ground, records: Records, shares: Shares) {
    super(ground)
    this.records = records
    this.shares = shares
  }

  /** Judges by the record's name alone; `take` also checks the content. */
  mayWrite(streamKey: string, userId: number, name: ItemName): boolean {
    if (isMember(name) && name.recordKey !== streamKey) return ownerOf(name.recordKey) === userId
    if (ownerOf(streamKey) === userId) return true
    if (!this.isWriter(streamKey, userId)) return false
    // With the key of another member's record, she would overwrite that record on the owner's phone.
    return isMember(name) || (isHealthRecord(name) && !this.records.belongsElsewhere(streamKey, name))
  }

  /** What to store for a pushed item, if anything. */
  take(streamKey: string, userId: number, item: Item): Item | undefined {
    const isOwner = ownerOf(streamKey) === userId
    if (!isOwner && isMember(item) && item.recordKey === streamKey) return this.takeIntoMember(item, userId)
    if (!this.mayWrite(streamKey, userId, item)) return undefined

    if (!isMember(item)) {
      const { recordKey, memberKey } = item.record
      return isOwner || (recordKey === item.recordKey && memberKey === streamKey) ? item : undefined
    }
    if (!isMemberOf(item, userId) || !(isOwner || isMeOf(item, userId))) return undefined
    return item.recordKey === streamKey || isPrivateStream(streamKey) ? item : this.withRealSharers(item)
  }

  /** Only the owner can change `writable`, so the stored value is hers. */
  private isWriter(streamKey: string, userId: number): boolean {
    const member = this.shares.memberOf(streamKey)
    return member !== undefined && findRelation(member, userId)?.writable === true
  }

  private takeIntoMember(pushed: Item, userId: number): Item | undefined {
    const stored = this.shares.memberOf(pushed.recordKey)
    if (!stored) return undefined
    const { setting } = pushed.record
    const related = withOwnRelation(stored, pushed, userId)
    const changed =
      isObject(setting) && this.isWriter(pushed.recordKey, userId) ? withFields(related, { setting }) : related
    if (isDeepStrictEqual(changed, stored)) return undefined
    // The owner's phone sends the whole record back with each change of hers. If that were too large, her sync would end.
    if (JSON.stringify(changed.record).length > MAX_RECORD_LENGTH / 2) return undefined
    // A time in the future would win over all that the owner changes until then.
    const updateTime = Math.max(updateTimeOf(stored.record), Math.min(updateTimeOf(pushed.record), this.clock.now()))
    return withFields(changed, { updateTime })
  }

  /** Removes the sharers who never joined. Their phones would follow the member's stream, and be refused for ever. */
  private withRealSharers(member: Item): Item {
    if (!Array.isArray(member.record.members)) return member
    const members = relationsOf(member).filter((relation) => {
      const sharer = sharerOf(relation)
      const byKey = ownerOf(relation.recordKey) ?? sharer
      return (
        typeof sharer === 'number' && sharer === byKey && this.shares.stateOf(member.recordKey, sharer) === 'joined'
      )
    })
    return withFields(member, { members })
  }
}

const isMember = ({ module, recordType }: ItemName) => module === 'app' && recordType === 'member'
const isHealthRecord = ({ module, recordType }: ItemName) => module === 'app' && HEALTH_RECORDS.includes(recordType)

/** Whether the content names no other record and no other account. */
function isMemberOf({ recordKey, record }: Item, userId: number): boolean {
  return (record.recordKey ?? recordKey) === recordKey && (record.ownerId ?? userId) === userId
}

/** The owner's phone removes a friend by the id in `networkInfo`, so it must be the sharer's own. */
function isMeOf({ record: { extra, networkInfo } }: Item, userId: number): boolean {
  const faceId = isObject(networkInfo) ? networkInfo.userId : undefined
  return isObject(extra) && extra.initKey === 'me' && (!faceId || faceId === userId)
}
