/*
 * Keeps one row for each sharer of a member and moves it from joined to quit or removed, and back
 * by a new join. Joining starts with a code from `InviteCodes`. The ways to end a share meet in
 * `end`, which stores the farewell and clears the sharer's own member from the stream; where the
 * stored record may still name her, the caller then announces one without her relation. Access
 * rests on these rows, while the relations inside the record only show who shares.
 */
import type { Endpoints } from '../../api.ts'
import { type Params, readInteger, readText } from '../../params.ts'
import { refuse } from '../../Refusal.ts'
import { Area, type Ground } from '../Area.ts'
import { isPrivateStream, type Item, ownerOf } from '../sync/items.ts'
import type { Records } from '../sync/Records.ts'
import { InviteCodes } from './InviteCodes.ts'
import { findRelation, withoutSharer } from './relations.ts'

// A share stays after its owner's account has ended, because the sharer's phone must still learn of the end.
const TABLES = `
  create table if not exists shares (
    memberKey text not null,
    userId integer not null references accounts on delete cascade,
    state text not null,
    farewell text,
    primary key (memberKey, userId)
  )`

/**
 * No row at all means never joined. An ended share keeps its row, so "has ended" and "was never
 * there" can be told apart.
 */
type ShareState = 'joined' | 'quit' | 'removed'

interface Share {
  memberKey: string
  userId: number
  state: ShareState
  /** The member's record as it was at the end, without her relation. */
  farewell: string | null
}

/** Who has joined which member, from the invitation to the end. */
export class Shares extends Area {
  private readonly records: Records
  private readonly codes: InviteCodes

  constructor(ground: Ground, records: Records) {
    super(ground, TABLES)
    this.records = records
    this.codes = new InviteCodes(ground)
    // This has to run while the account's rows still exist: they go with the account, and `quit`
    // would then find no share to end.
    this.accounts.beforeDelete((userId) => this.endAllOf(userId))
  }

  readonly endpoints: Endpoints = {
    fetchInviteCode: {
      signed: true,
      answer: (params) => ({ inviteCode: this.codes.issue(this.readOwnMemberKey(params)) }),
    },
    searchMemberInvite: {
      signed: true,
      answer: (params) => {
        // The token is optional here. Without one, wrong codes count against all such callers
        // together; with one, only against her account.
        const userId = params.accessToken === undefined ? undefined : this.accounts.authenticate(params)
        return { memberKey: this.findInvited(params, userId) }
      },
    },
    joinMemberInvite: {
      signed: true,
      answer: (params) => {
        const userId = this.accounts.authenticate(params)
        const memberKey = this.findInvited(params, userId)
        // An unknown, expired or deleted member gives an empty key, which skips the join and is
        // answered as it is, without an error.
        if (memberKey) this.join(memberKey, userId)
        return { memberKey }
      },
    },
    quitMemberInvite: {
      signed: true,
      answer: (params) => {
        const userId = this.accounts.authenticate(params)
        const memberKey = readText(params, 'memberKey')
        // Only a share that never was is refused. A phone may repeat its quit after the end and
        // still gets a good answer.
        if (!this.stateOf(memberKey, userId)) refuse(403, 'memberKey was never joined')
        this.quit(memberKey, userId)
        return { res: true }
      },
    },
    removeMemberInvite: {
      signed: true,
      answer: (params) => {
        const memberKey = this.readOwnMemberKey(params)
        const memberId = readInteger(params, 'memberId', 1)
        if (memberId === ownerOf(memberKey)) refuse(400, 'memberId is the owner')
        this.remove(memberKey, memberId)
        return { res: true }
      },
    },
  }

  stateOf(memberKey: string, userId: number): ShareState | undefined {
    return this.find(memberKey, userId)?.state
  }

  farewellOf(memberKey: string, userId: number): Item | undefined {
    // A missing row and an empty farewell both become the text "null", and so undefined.
    return JSON.parse(this.find(memberKey, userId)?.farewell ?? 'null') ?? undefined
  }

  joinedBy(userId: number): string[] {
    return this.joined('userId = ?', userId).map(({ memberKey }) => memberKey)
  }

  /** The member's record on her own stream. */
  memberOf(memberKey: string): Item | undefined {
    return this.records.find(memberKey, { module: 'app', recordType: 'member', recordKey: memberKey })
  }

  /**
   * Ends the shares whose relation has gone since `before`. A friend who has only just joined has no relation yet, and
   * stays.
   */
  endDropped(before: Item): void {
    // Reads the record as it is now, so the new one must be stored before this is called, and
    // `before` must be the one it replaced.
    const member = this.memberOf(before.recordKey)!
    for (const { memberKey, userId } of this.joined('memberKey = ?', before.recordKey)) {
      if (!findRelation(before, userId) || findRelation(member, userId)) continue
      // Takes `before` for the farewell, so she does not see what the owner changed in the push
      // that dropped her. Nothing is announced, as the pushed record already lacks the relation.
      this.end(memberKey, userId, 'removed', before)
      this.codes.withdraw(memberKey)
    }
  }

  private readOwnMemberKey(params: Params): string {
    const userId = this.accounts.authenticate(params)
    const memberKey = readText(params, 'memberKey')
    if (isPrivateStream(memberKey)) refuse(400, 'invalid memberKey')
    return ownerOf(memberKey) === userId ? memberKey : refuse(403, 'memberKey of another account')
  }

  private findInvited(params: Params, userId: number | undefined): string {
    const memberKey = this.codes.lookUp(params, userId)
    // Status 0 marks a deleted member. Its code may still be in the table, but leads nowhere.
    const isDeleted = memberKey !== undefined && this.memberOf(memberKey)?.record.status === 0
    return isDeleted ? '' : (memberKey ?? '')
  }

  private join(memberKey: string, userId: number): void {
    const state = this.stateOf(memberKey, userId)
    // A repeated join must not replace the row, and an owner needs no share of her own member.
    if (state === 'joined' || ownerOf(memberKey) === userId) return
    // Replacing the row also clears the old farewell.
    this.database.run("insert or replace into shares values (?, ?, 'joined', null)", memberKey, userId)
    // One of her phones may not know that the share had ended. It must see that the relation has to be added again.
    const member = this.memberOf(memberKey)
    // Only a return has a `state` here. A first join changes nothing on the stream.
    if (state && member) this.records.announce(memberKey, withoutSharer(member, userId))
  }

  /** Her phone no longer sends the change, so the owner learns of it from here. */
  private quit(memberKey: string, userId: number): void {
    const member = this.memberOf(memberKey)
    // Without this, a late quit would turn "removed" into "quit" and announce the record again.
    if (this.stateOf(memberKey, userId) !== 'joined') return
    this.end(memberKey, userId, 'quit', member)
    if (member) this.records.announce(memberKey, withoutSharer(member, userId))
  }

  private remove(memberKey: string, userId: number): void {
    const member = this.memberOf(memberKey)
    // Only the first removal ends the code. If the request is repeated, a code that the owner has
    // fetched since then stays good.
    if (this.stateOf(memberKey, userId) !== 'removed') this.codes.withdraw(memberKey)
    this.end(memberKey, userId, 'removed', member)
    if (member && findRelation(member, userId)) this.records.announce(memberKey, withoutSharer(member, userId))
  }

  private endAllOf(leaverId: number): void {
    for (const memberKey of this.joinedBy(leaverId)) this.quit(memberKey, leaverId)
    // The "@" in the pattern keeps account 5 from matching the members of account 15.
    for (const { memberKey, userId } of this.joined('memberKey like ?', `%@${leaverId}`)) {
      this.end(memberKey, userId, 'removed', this.memberOf(memberKey))
    }
  }

  /** The farewell is written once, so that ending a share again shows her nothing newer. */
  private end(memberKey: string, userId: number, state: ShareState, member: Item | undefined): void {
    const farewell = member ? JSON.stringify(withoutSharer(member, userId)) : null
    // The `state` inside `iif` is the one before the update. A removal after a quit therefore
    // changes the state and leaves the farewell alone.
    const sql = `update shares set state = ?, farewell = iif(state = 'joined', ?, farewell) where memberKey = ? and userId = ?`
    this.database.run(sql, state, farewell, memberKey, userId)
    this.records.removeMembersOf(memberKey, userId)
  }

  private find(memberKey: string, userId: number): Share | undefined {
    return this.database.get('select * from shares where memberKey = ? and userId = ?', memberKey, userId)
  }

  /**
   * The condition becomes part of the SQL text, so its type admits just these three literals. The
   * value is bound.
   */
  private joined(condition: 'userId = ?' | 'memberKey = ?' | 'memberKey like ?', value: string | number): Share[] {
    return this.database.all(`select * from shares where state = 'joined' and ${condition} order by rowid`, value)
  }
}
